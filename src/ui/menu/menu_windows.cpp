/*
 * Turns clicks in the main menu and its submenu into a match start, a restore from the cloud, a
 * support mail or a change of window. Both controllers subscribe in Initialize and keep no state
 * beyond their services.
 */
#include "ui/menu/menu_windows.h"

#include "monetization/support_mail.h"
#include "persistence/cloud_persistence_service.h"
#include "types/log.h"

using Core::Models::MatchMode::EMatchMode;
using SimpleUi::EWindowLayer;

void MainMenuViewController::Initialize() {
  OnClick(*View().buttonRegularPlay, [this] {
    types::Log::Info("[MainMenuViewController] OnRegularPlay");
    Play(EMatchMode::Regular);
  });
  OnClick(*View().buttonSandbox, [this] { Play(EMatchMode::Sandbox); });
  OnClick(*View().buttonSubmenu,
          [this] { SimpleUi::OpenWindow<SubmenuWindow>(signalBus_, EWindowLayer::Local); });
}

void MainMenuViewController::OnShow() { View().sandboxPlay->SetActive(true); }

void MainMenuViewController::Play(EMatchMode mode) {
  // The mode is set before the load, because windows of the game scene may choose their
  // controllers by the current mode.
  matchModeService_.SetMode(mode);
  sceneLoadingManager_.LoadGameFromMenu();
}

void MainSubmenuViewController::Initialize() {
  OnClick(*View().buttonRestoreSavingsFromFile, [&cloud = cloud_] {
    // Three steps, each begun by the one before: authenticate, check the saved games, then
    // restore. The callbacks hold the service itself and not this controller.
    WhenAuthenticated(cloud,
                      [&cloud] { cloud.CheckSavedGames([&cloud] { cloud.RestoreSavingsFromFile(); }); });
  });
  OnClick(*View().buttonSupport,
          [this] { mailService_.Open(SupportMailUtil::GenerateMail(dateTimeService_.UtcNow())); });
  OnClick(*View().buttonBack, [this] { SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Local); });
}

void MainSubmenuViewController::DeleteSaveFile() {
  // The answer may come after the menu has gone.
  cloud_.DeleteSaveFile([button = View().buttonRestoreSavingsFromFile] {
    if (button) button->object().SetActive(false);
  });
}
