#include "ui/menu/menu_windows.h"

#include "types/log.h"

using Core::Models::MatchMode::EMatchMode;
using SimpleUi::EWindowLayer;

void MainMenuViewController::Initialize() {
  View().buttonRegularPlay->clicked().Subscribe([this] {
    types::Log::Info("[MainMenuViewController] OnRegularPlay");
    Play(EMatchMode::Regular);
  });
  View().buttonSandbox->clicked().Subscribe([this] { Play(EMatchMode::Sandbox); });
  View().buttonSubmenu->clicked().Subscribe(
      [this] { SimpleUi::OpenWindow<SubmenuWindow>(signalBus_, EWindowLayer::Local); });
}

void MainMenuViewController::OnShow() { View().sandboxPlay->SetActive(true); }

void MainMenuViewController::Play(EMatchMode mode) {
  matchModeService_.SetMode(mode);
  sceneLoadingManager_.LoadGameFromMenu();
}

void MainSubmenuViewController::Initialize() {
  View().buttonBack->clicked().Subscribe([this] { SimpleUi::BackWindow(signalBus_, EWindowLayer::Local); });
}
