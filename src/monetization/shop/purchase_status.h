#pragma once

#include "engine/canvas/widgets.h"
#include "inject/signal_bus.h"
#include "monetization/purchase_signals.h"
#include "presentation/ui_sounds.h"
#include "ui/mode_window.h"

// The panel that covers all scenes while the store is at work, and tells why a purchase failed.
namespace Game::Ui::Shop {

class IapPurchaseStatusView final : public Extends<SimpleUi::UiView, MvUtils::MvAudio::IMvUiSoundPlayable> {
 public:
  // All that can be seen or touched lies below it: without it the view lets fingers through.
  engine::Handle<engine::SceneObject> Root;
  engine::Handle<engine::SceneObject> AlertElements;
  engine::Handle<engine::Button> CloseArea;
  engine::Handle<engine::Button> CloseButton;
  engine::Handle<engine::Text> ErrorCode;
  engine::Handle<engine::Text> TextClose;
  engine::Handle<engine::Text> IapStatus;
  engine::Handle<engine::SceneObject> IndicatorLoad;

  RECORD(IapPurchaseStatusView, (Root), (AlertElements), (CloseArea),
         (CloseButton, MvUtils::MvAudio::UiSoundAttribute{"Click"}), (ErrorCode), (TextClose), (IapStatus),
         (IndicatorLoad))
};

class IapPurchaseStatusViewController final
    : public Extends<SimpleUi::UiController<IapPurchaseStatusView>, inject::IInitializable> {
 public:
  INJECT(IapPurchaseStatusViewController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;

 private:
  void Open(const Purchase::Services::SignalInAppPurchase& signal);

  inject::SignalBus& signalBus_;
  rx::SerialSubscription purchases_;
  bool hasFailed_ = false;
};

class IapPurchaseStatusWindow final : public Extends<MatchModeRelatedWindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "IapPurchaseStatus"; }

 protected:
  void AddControllers() override { AddController<IapPurchaseStatusViewController>(); }
};

// A popup of the game that shows the panel along with its own controllers. The panel belongs to the project:
// it takes no place among the views of the game's canvas, and is let go when the game ends.
class APurchaseWindow : public Extends<MatchModeRelatedWindowBase, SimpleUi::IPopUp, inject::IDisposable> {
 public:
  void Inject(inject::Container& container) override;
  void Dispose() override;
  void SetState(const SimpleUi::UiWindowState& state) override;
  void Back() override;

 private:
  void TakeStateBack();

  IapPurchaseStatusViewController* status_ = nullptr;
  // How many of the panel's states are this window's.
  int statesGiven_ = 0;
};

}  // namespace Game::Ui::Shop
