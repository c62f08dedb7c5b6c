#pragma once

#include "rx/subscription.h"
#include "ui/framework/window.h"
#include "ui/framework/window_signals.h"

// Covers the screen and pauses the game while an ad or the saved game in the cloud is waited for.
namespace Game::Ui::LoadAd {

class LoadView final : public SimpleUi::UiView {};

class LoadController final
    : public Extends<SimpleUi::UiController<LoadView>, inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(LoadController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  void Initialize() override;
  void Dispose() override;

  // Opens the window.
  void Show();
  // Closes it, however often it was opened, and never another window: one that is covered goes as soon as it
  // is uncovered.
  void Close();
  // Open, but hidden by a later window.
  bool IsCovered() const { return timesOpen_ > 0 && !IsActive(); }
  void ShowAdAlert();

 protected:
  void OnShow() override;
  void OnHide() override;

 private:
  template <class Signal>
  void WhenOwnWindow(std::function<void()> action);

  inject::SignalBus& signalBus_;
  rx::SubscriptionGroup subscriptions_;
  // How often the window stands in the project's stack.
  int timesOpen_ = 0;
  bool isDismissed_ = false;
};

class LoadWindow final : public Extends<SimpleUi::WindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "Load"; }

 protected:
  void AddControllers() override { AddController<LoadController>(); }
};

}  // namespace Game::Ui::LoadAd
