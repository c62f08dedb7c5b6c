/*
 * Declares the windows of the menu scene: the main menu, from which a match is started, and the
 * submenu with restore and support. MenuWindowManager opens the main menu when it is initialized,
 * and the main menu opens the submenu in the same local layer. Each window adds one controller,
 * which works on its own view through injected services. The views also carry the sound and
 * analytics marks of their buttons.
 */
#pragma once

#include "core/models/match_mode.h"
#include "core/scenes/scene_loading_manager.h"
#include "core/signals/analytics_attributes.h"
#include "core/utils/time/date_time_service.h"
#include "engine/canvas/widgets.h"
#include "monetization/mail_service.h"
#include "presentation/ui_sounds.h"
#include "windows/window.h"
#include "windows/window_signals.h"

namespace Game::Models::CloudPersistenceService {
struct ICloudPersistenceService;
}

// The main menu, between matches.

class MainMenuView final
    : public Extends<SimpleUi::UiView, Libs::Analytics::IAnalyticable, MvUtils::MvAudio::IMvUiSoundPlayable> {
 public:
  engine::Handle<engine::Button> buttonRegularPlay;
  engine::Handle<engine::Button> buttonSandbox;
  engine::Handle<engine::Button> buttonSubmenu;
  // An object apart from buttonSandbox, switched on whenever the menu is shown.
  engine::Handle<engine::SceneObject> sandboxPlay;

  // Marks stand beside the field they belong to. The sandbox button has an analytics event but no
  // click sound, the submenu button the reverse.
  RECORD(MainMenuView,
         (buttonRegularPlay, MvUtils::MvAudio::UiSoundAttribute{"Click"},
          Libs::Analytics::UiEventAttribute{"play_regular"}),
         (buttonSandbox, Libs::Analytics::UiEventAttribute{"play_sandbox"}),
         (buttonSubmenu, MvUtils::MvAudio::UiSoundAttribute{"Click"}), (sandboxPlay))
};

// Starts a match in one of two modes or opens the submenu. It has no Dispose, since it keeps no
// subscription in a field.
class MainMenuViewController final
    : public Extends<SimpleUi::UiController<MainMenuView>, inject::IInitializable> {
 public:
  INJECT(MainMenuViewController(inject::SignalBus& signalBus,
                                Core::Models::MatchMode::IMatchModeService& matchModeService,
                                ISceneLoadingManager& sceneLoadingManager))
      : signalBus_(signalBus),
        matchModeService_(matchModeService),
        sceneLoadingManager_(sceneLoadingManager) {}

  void Initialize() override;

 protected:
  void OnShow() override;

 private:
  // Both play buttons end here, so the mode and the scene load stay together and in order.
  void Play(Core::Models::MatchMode::EMatchMode mode);

  inject::SignalBus& signalBus_;
  // Carries the chosen mode out of the menu; LoadGameFromMenu is given no argument for it.
  Core::Models::MatchMode::IMatchModeService& matchModeService_;
  ISceneLoadingManager& sceneLoadingManager_;
};

// Opened by MenuWindowManager through its type, not through its name.
class MenuWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "Menu"; }

 protected:
  void AddControllers() override { AddController<MainMenuViewController>(); }
};

class MainSubmenuView final : public Extends<SimpleUi::UiView, Libs::Analytics::IAnalyticable> {
 public:
  engine::Handle<engine::Button> buttonRestoreSavingsFromFile;
  engine::Handle<engine::Button> buttonSupport;
  // Closes the submenu's window; it opens nothing itself.
  engine::Handle<engine::Button> buttonBack;

  RECORD(MainSubmenuView,
         (buttonRestoreSavingsFromFile, MvUtils::MvAudio::UiSoundAttribute{"Click"},
          Libs::Analytics::UiEventAttribute{"play_regular"}),
         (buttonSupport, MvUtils::MvAudio::UiSoundAttribute{"Click"},
          Libs::Analytics::UiEventAttribute{"support"}),
         (buttonBack))
};

// Serves restore, support and back. Its cloud calls may answer late, so their callbacks capture
// the service or a button handle in place of this.
class MainSubmenuViewController final
    : public Extends<SimpleUi::UiController<MainSubmenuView>, inject::IInitializable> {
 public:
  INJECT(MainSubmenuViewController(inject::SignalBus& signalBus,
                                   MvUtils::MailService::IMailService& mailService,
                                   MvUtils::DateTimeService::IDateTimeService& dateTimeService,
                                   Game::Models::CloudPersistenceService::ICloudPersistenceService& cloud))
      : signalBus_(signalBus), mailService_(mailService), dateTimeService_(dateTimeService), cloud_(cloud) {}

  // Subscribes the three buttons; nothing is asked of the cloud until a click.
  void Initialize() override;
  // No button calls it.
  void DeleteSaveFile();

 private:
  inject::SignalBus& signalBus_;
  MvUtils::MailService::IMailService& mailService_;
  MvUtils::DateTimeService::IDateTimeService& dateTimeService_;
  // Not owned. Callbacks given to it hold this same reference, so the service must live until they
  // have run.
  Game::Models::CloudPersistenceService::ICloudPersistenceService& cloud_;
};

// Opened from the main menu's submenu button.
class SubmenuWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "Submenu"; }

 protected:
  void AddControllers() override { AddController<MainSubmenuViewController>(); }
};

// Opens the menu when its scene begins.
class MenuWindowManager final : public Implements<inject::IInitializable> {
 public:
  // Only the signal bus is needed, as the window is opened by a signal and not by a direct call.
  INJECT(MenuWindowManager(inject::SignalBus& signalBus)) : signalBus_(signalBus) {}

  // The window and the bus must be bound in the container by the time this runs.
  void Initialize() override { SimpleUi::OpenWindow<MenuWindow>(signalBus_, SimpleUi::EWindowLayer::Local); }

 private:
  inject::SignalBus& signalBus_;
};
