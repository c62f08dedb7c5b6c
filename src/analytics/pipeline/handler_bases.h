#pragma once

#include <optional>
#include <string>

#include "analytics/pipeline/handler.h"
#include "rx/subscription.h"
#include "types/value_map.h"

namespace Libs::AdWrapper {
enum class EAdState;
}
namespace SimpleUi {
inline namespace Interfaces {
struct IWindowsController;
}
}  // namespace SimpleUi

// Handlers that take care of one kind of happening each, and leave the sending to a back end.
namespace Libs::Analytics {

// Hears the buttons and toggles that carry a UiEventAttribute; a toggle tells its state at once. An
// ArgumentError when such a field holds neither.
class AbstractUiEventHandler : public IAnalyticHandler {
 public:
  static constexpr int PublishEventDelayFrames = 3;

  void HandleAnalyticables(std::span<IAnalyticable* const> analyticables) override;

 protected:
  explicit AbstractUiEventHandler(SimpleUi::IWindowsController& windowController)
      : windowController_(windowController) {}

  virtual void SendButtonClickEvent(const std::string& key, bool applyPreviousWindowsNames) = 0;
  virtual void SendChangeToggleEvent(const std::string& key, bool isOn, bool applyPreviousWindowsNames) = 0;

  // ":Bottom:Top"
  std::string GetWindowNamesInQueue() const;

 private:
  SimpleUi::IWindowsController& windowController_;
  rx::SubscriptionGroup subscriptions_;
};

// Describes each state of an ad in one segment, and publishes that in both ways, one after the other.
class AbstractAdHandler : public IAnalyticHandler {
 public:
  void HandleSignal(const Payload& payload) override;

 protected:
  // The duration is in seconds.
  virtual void PublishEvent(types::ValueMap& /*segment*/, bool /*useNumberInSameSession*/,
                            std::optional<double> /*duration*/) {}
  virtual void PublishEvent(AdWrapper::EAdState /*state*/, types::ValueMap& /*segment*/,
                            std::optional<double> /*duration*/) {}

  static bool IsCompletedVideo(const types::ValueMap& segment);
};

// Hears the toggles and sliders that carry a SettingsAttribute, which tell their value at once. An
// ArgumentError when such a field holds neither.
class AbstractSaveSettingsHandler : public IAnalyticHandler {
 public:
  void HandleAnalyticables(std::span<IAnalyticable* const> analyticables) override;

 protected:
  // A toggle is 1 or 0.
  virtual void PublishEvent(const std::string& parameter, float value) = 0;

 private:
  rx::SubscriptionGroup subscriptions_;
};

// Hears the operations that carry an UpdateUsernameAttribute.
class AbstractUpdateUsernameHandler : public IAnalyticHandler {
 public:
  void HandleSignalProxyAfter(const Proxifier::IReturnMessage& message) override;

 protected:
  virtual void PublishChangeUsername(const std::string& username) = 0;
};

// Hears windows become the top one and close, where the back end asks for their signals.
class AbstractViewHandler : public IAnalyticHandler {
 public:
  void HandleSignal(const Payload& payload) override;

 protected:
  virtual void PublishOpenView(const std::string& name) = 0;
  virtual void PublishCloseView(const std::string& name) = 0;
};

}  // namespace Libs::Analytics
