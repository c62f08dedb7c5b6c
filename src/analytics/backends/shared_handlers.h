#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>

#include "analytics/pipeline/handler_bases.h"

// What the handlers of several back ends do alike. A tag is what stands in brackets before their log lines.
namespace Libs::Analytics {

// Passes an event on to a kit or a client.
using EventSink = std::function<void(const std::string& name, std::optional<types::ValueMap> parameters)>;

// "ad" with the segment and the duration; before it "ad.impression.vast" for a video seen to its end.
class AKitAdHandler : public AbstractAdHandler {
 protected:
  explicit AKitAdHandler(EventSink send) : send_(std::move(send)) {}
  using AbstractAdHandler::PublishEvent;
  void PublishEvent(types::ValueMap& segment, bool useNumberInSameSession,
                    std::optional<double> duration) override;

 private:
  EventSink send_;
};

// "openview" and "closeview".
class AKitViewHandler : public AbstractViewHandler {
 protected:
  AKitViewHandler(std::string tag, EventSink send) : tag_(std::move(tag)), send_(std::move(send)) {}
  void PublishOpenView(const std::string& name) override;
  void PublishCloseView(const std::string& name) override;

 private:
  std::string tag_;
  EventSink send_;
};

// "ui", with the open windows where they are asked for.
class AUiSender : public AbstractUiEventHandler {
 protected:
  AUiSender(SimpleUi::IWindowsController& windowController, EventSink send)
      : AbstractUiEventHandler(windowController), send_(std::move(send)) {}
  void Send(types::ValueMap parameters, bool applyPreviousWindowsNames) const;

 private:
  EventSink send_;
};

// The control's key stands under "button" or "toggle".
class AKitUiHandler : public AUiSender {
 protected:
  AKitUiHandler(std::string tag, SimpleUi::IWindowsController& windowController, EventSink send)
      : AUiSender(windowController, std::move(send)), tag_(std::move(tag)) {}
  void SendButtonClickEvent(const std::string& key, bool applyPreviousWindowsNames) override;
  void SendChangeToggleEvent(const std::string& key, bool isOn, bool applyPreviousWindowsNames) override;

 private:
  std::string tag_;
};

// The control's key stands under "key", and its kind under "type".
class ASegmentUiHandler : public AUiSender {
 protected:
  ASegmentUiHandler(std::string buttonTag, std::string toggleTag,
                    SimpleUi::IWindowsController& windowController, EventSink send)
      : AUiSender(windowController, std::move(send)),
        buttonTag_(std::move(buttonTag)),
        toggleTag_(std::move(toggleTag)) {}
  void SendButtonClickEvent(const std::string& key, bool applyPreviousWindowsNames) override;
  void SendChangeToggleEvent(const std::string& key, bool isOn, bool applyPreviousWindowsNames) override;

 private:
  std::string buttonTag_;
  std::string toggleTag_;
};

// "settings".
class ASettingsSender : public AbstractSaveSettingsHandler {
 protected:
  ASettingsSender(std::string tag, EventSink send) : tag_(std::move(tag)), send_(std::move(send)) {}
  void PublishEvent(const std::string& parameter, float value) override;

 private:
  std::string tag_;
  EventSink send_;
};

}  // namespace Libs::Analytics
