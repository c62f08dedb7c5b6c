/*
 * Declares the in-game menu in three parts: a view that holds the buttons, a controller that acts
 * on them and a window that joins the controller to the window system. The controller reaches the
 * rest of the game through injected services and the signal bus, and keeps two subscriptions of
 * its own.
 */
#pragma once

#include "engine/canvas/widgets.h"
#include "windows/window.h"

struct ISceneLoadingManager;
namespace Game::Models::CloudPersistenceService {
struct ICloudPersistenceService;
}
namespace MvUtils::DateTimeService {
struct IDateTimeService;
}
namespace MvUtils::MailService {
struct IMailService;
}

namespace Game::Ui {

class InGameMenuView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Button> CloseArea;
  engine::Handle<engine::Button> ButtonInGameSettings;
  engine::Handle<engine::Button> ButtonSaveInCloud;
  engine::Handle<engine::Button> ButtonToMenu;
  engine::Handle<engine::Button> ButtonSupport;
  engine::Handle<engine::Button> ButtonExitGame;

  RECORD(InGameMenuView, (CloseArea), (ButtonInGameSettings), (ButtonSaveInCloud), (ButtonToMenu),
         (ButtonSupport), (ButtonExitGame))
};

// The game is paused while it is shown.
class InGameMenuViewController final
    : public Extends<SimpleUi::UiController<InGameMenuView>, inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(InGameMenuViewController(inject::SignalBus& signalBus, ISceneLoadingManager& sceneLoadingManager,
                                  MvUtils::MailService::IMailService& mailService,
                                  MvUtils::DateTimeService::IDateTimeService& dateTimeService,
                                  Models::CloudPersistenceService::ICloudPersistenceService& cloud))
      : signalBus_(signalBus),
        sceneLoadingManager_(sceneLoadingManager),
        mailService_(mailService),
        dateTimeService_(dateTimeService),
        cloud_(cloud) {}

  void Initialize() override;
  // The handler on project windows captures this, so it has to end with the controller.
  void Dispose() override { projectWindows_.Dispose(); }

 private:
  void OnShow() override;
  void OnHide() override;
  // Refuses during the tutorial; otherwise saves once the player is authenticated.
  void SaveInCloud();

  // The five references are handed in and not owned, so what they refer to must outlive the
  // controller.
  inject::SignalBus& signalBus_;
  ISceneLoadingManager& sceneLoadingManager_;
  MvUtils::MailService::IMailService& mailService_;
  MvUtils::DateTimeService::IDateTimeService& dateTimeService_;
  Models::CloudPersistenceService::ICloudPersistenceService& cloud_;
  // The pending return to the menu scene, held from the click to the end of the frame.
  rx::SerialSubscription leaving_;
  // The watch that pauses the game again after a project window closes over the shown menu.
  rx::SerialSubscription projectWindows_;
};

class InGameMenuWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "InGameMenu"; }

 protected:
  void AddControllers() override { AddController<InGameMenuViewController>(); }
};

}  // namespace Game::Ui
