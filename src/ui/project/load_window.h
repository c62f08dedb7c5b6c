#pragma once

#include "windows/window.h"

// Covers the screen and pauses the game while an ad or the saved game in the cloud is waited for.
namespace Game::Ui::LoadAd {

class LoadView final : public SimpleUi::UiView {};

class LoadController final : public SimpleUi::UiController<LoadView> {
 public:
  INJECT(LoadController(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  // These open and close the window.
  void Show();
  void Close();
  void ShowAdAlert();

 protected:
  void OnShow() override;
  void OnHide() override;

 private:
  inject::SignalBus& signalBus_;
};

class LoadWindow final : public Extends<SimpleUi::WindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "Load"; }

 protected:
  void AddControllers() override { AddController<LoadController>(); }
};

}  // namespace Game::Ui::LoadAd
