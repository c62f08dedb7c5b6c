/*
 * Wires the buttons of the in-game menu to the window signals, the cloud save, the mail service
 * and the scene loader. Initialize subscribes the handlers; after that OnShow and OnHide send the
 * pause signal on and off, and a watch on the project layer sends it on again when a window there
 * closes.
 */
#include "ui/menu/in_game_menu.h"

#include "core/scenes/scene_loading_manager.h"
#include "core/signals/game.h"
#include "core/utils/time/date_time_service.h"
#include "engine/device/device.h"
#include "monetization/mail_service.h"
#include "monetization/support_mail.h"
#include "persistence/cloud_persistence_service.h"
#include "quests/mission_entities.h"
#include "rx/scheduler.h"
#include "ui/alerts.h"
#include "ui/menu/registration.h"
#include "ui/menu/settings.h"
#include "windows/binding.h"

namespace Game::Ui {

using SimpleUi::EWindowLayer;

void InGameMenuViewController::Initialize() {
  OnClick(*View().CloseArea, [this] { SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Local); });
  OnClick(*View().ButtonInGameSettings,
          [this] { SimpleUi::OpenWindow<InGameSettingsWindow>(signalBus_, EWindowLayer::Local); });
  OnClick(*View().ButtonSaveInCloud, [this] { SaveInCloud(); });
  OnClick(*View().ButtonToMenu, [this] {
    // The menu scene is loaded at the end of the frame, not inside the click, so the click's
    // handling ends before this scene is left. leaving_ holds the waiting call, and a second click
    // puts a new one in its place.
    leaving_.Set(engine::Device::Current().scheduler().AtFrameEnd(
        [this] { sceneLoadingManager_.LoadMenuFromGame(); }));
  });
  OnClick(*View().ButtonSupport,
          [this] { mailService_.Open(SupportMailUtil::GenerateMail(dateTimeService_.UtcNow())); });
  OnClick(*View().ButtonExitGame, [] { engine::Device::Current().Quit(); });

  // The load window ends the pause as it hides, whoever else wants it.
  projectWindows_.Set(signalBus_.Subscribe<SimpleUi::SignalCloseWindow>(
      [this] {
        // This handler outlives the showing of the menu, so without the check a project window
        // closed during play would pause the game.
        if (IsActive()) signalBus_.TryFire(Signals::SignalPause{true});
      },
      EWindowLayer::Project));
}

void InGameMenuViewController::SaveInCloud() {
  // Tested before the sign-in, so that a refused player sees the alert alone.
  if (::Ecs::Mission::TutorialRunning)
    return ShowAlert(signalBus_, "You cannot save game in cloud during tutorial.");
  // Captures the service and not the controller, as the answer may come late.
  WhenAuthenticated(cloud_, [&cloud = cloud_] { cloud.SaveGame(); });
}

void InGameMenuViewController::OnShow() { signalBus_.TryFire(Signals::SignalPause{true}); }

void InGameMenuViewController::OnHide() { signalBus_.TryFire(Signals::SignalPause{false}); }

}  // namespace Game::Ui

void Modules::Ui::Menu::RegisterInGameMenuView() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<InGameMenuViewController, InGameMenuView>();
}
