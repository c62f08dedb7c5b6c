/*
 * Declares two separate settings screens. The in-game one has a view with toggles, sliders and
 * labels, and a controller that keeps the live settings, the services and the controls in step and
 * saves on closing. The one for the menu's scene covers music, sound effects and vibration, and
 * has no save step, since its services take each change directly. Both controllers hold their
 * subscriptions in a group, and each has a window that adds it.
 */
#pragma once

#include "core/db/services/in_game_settings.h"
#include "core/signals/analytics_attributes.h"
#include "engine/canvas/widgets.h"
#include "presentation/ui_sounds.h"
#include "ui/ui_initializable.h"
#include "windows/window.h"

class GameContext;
namespace Game::Models::Graphics {
struct IGraphicsService;
}
namespace Game::Models::Settings {
struct IInGameSettingsService;
}
namespace MvUtils::MvAudio {
struct IMvAudio;
struct IMvAudioSettings;
}  // namespace MvUtils::MvAudio
namespace MvUtils::Vibration {
struct IVibrationService;
}

namespace Game::Ui {

// --- in the game

// The toggles share a group.
struct AntiAliasingToggles {
  // Every handle must be set: Of dereferences the one it is asked for, and FollowControls asks for
  // all four.
  engine::Handle<engine::Toggle> antiAliasingOff;
  engine::Handle<engine::Toggle> antiAliasing2X;
  engine::Handle<engine::Toggle> antiAliasing4X;
  engine::Handle<engine::Toggle> antiAliasing8X;
  ::Db::InGameSettings::EAntiAliasingType CurrentAntiAliasingType{};

  // Null for a number that is no level.
  engine::Toggle* Of(::Db::InGameSettings::EAntiAliasingType level) const;

  // CurrentAntiAliasingType is left out: it is no part of the layout but a value set at run time
  // by SwitchAntiAliasing.
  RECORD(AntiAliasingToggles, (antiAliasingOff), (antiAliasing2X), (antiAliasing4X), (antiAliasing8X))
};

// Holds the controls and no logic. The view is also where the chosen anti-aliasing level is kept
// until SaveAndClose reads it.
class InGameSettingsView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Toggle> ToggleMusic;
  engine::Handle<engine::Toggle> SoundFxToggle;
  engine::Handle<engine::Toggle> ShadowToggle;
  Ui::AntiAliasingToggles AntiAliasingToggles;
  // Both volumes are shares that the labels show times a hundred, so 0.5 reads as 50.
  engine::Handle<engine::Slider> SliderMusicVolume;
  engine::Handle<engine::Slider> SliderSoundVolume;
  // Shown in its label as the number itself, not as a percentage.
  engine::Handle<engine::Slider> SliderCameraFarDistance;
  engine::Handle<engine::Slider> SliderCameraSensitivity;
  // The one way out that the controller listens to; a click saves and then closes.
  engine::Handle<engine::Button> CloseArea;
  // Does nothing: closing saves.
  engine::Handle<engine::Button> ButtonSave;
  engine::Handle<engine::Text> CameraFarDistanceValueText;
  engine::Handle<engine::Text> MusicLoudValueText;
  engine::Handle<engine::Text> SoundFxLoudValueText;

  RECORD(InGameSettingsView, (ToggleMusic), (SoundFxToggle), (ShadowToggle), (AntiAliasingToggles),
         (SliderMusicVolume), (SliderSoundVolume), (SliderCameraFarDistance), (SliderCameraSensitivity),
         (CloseArea), (ButtonSave), (CameraFarDistanceValueText), (MusicLoudValueText),
         (SoundFxLoudValueText))
};

// Puts the player's settings in force when the game starts and at each change, and keeps them when the screen
// is closed. The game is paused while it is shown.
class InGameSettingsViewController final
    : public Extends<SimpleUi::UiController<InGameSettingsView>, MvUtils::Interfaces::IUiInitializable> {
 public:
  // Stores references alone. Nothing touches the view or the services before InitializeUi.
  INJECT(InGameSettingsViewController(inject::SignalBus& signalBus, GameContext& game,
                                      Models::Settings::IInGameSettingsService& settingsService,
                                      MvUtils::MvAudio::IMvAudio& audio,
                                      MvUtils::MvAudio::IMvAudioSettings& audioSettings,
                                      Models::Graphics::IGraphicsService& graphics))
      : signalBus_(signalBus),
        game_(game),
        settingsService_(settingsService),
        audio_(audio),
        audioSettings_(audioSettings),
        graphics_(graphics) {}

  // May run more than once, as it clears the old subscriptions first. It puts the settings in
  // force without the window having been opened.
  void InitializeUi() override;

 private:
  void OnShow() override;
  void OnHide() override;

  // Writes the stored settings into the controls and makes the sound entity; FollowControls needs
  // both done.
  void FillControls();
  // Subscribes to the controls, which also applies their present values. Call it after
  // FillControls.
  void FollowControls();
  // Sets one level in the settings, the view, the graphics service and the toggles, with 2X in
  // place of an unknown level.
  void SwitchAntiAliasing(::Db::InGameSettings::EAntiAliasingType level);
  // Hands the service a fresh set of values built from the controls, then closes the window.
  void SaveAndClose();
  ::Db::InGameSettings::InGameSettingsVo& Settings() const;

  inject::SignalBus& signalBus_;
  // Holds the sound effects entity, which carries the volume and the on flag for the game's side.
  GameContext& game_;
  // Gives out the live settings by reference and takes the finished set when the screen closes.
  Models::Settings::IInGameSettingsService& settingsService_;
  // Takes the volumes, while audioSettings_ takes the on and off switches, so muting leaves the
  // slider's value alone.
  MvUtils::MvAudio::IMvAudio& audio_;
  MvUtils::MvAudio::IMvAudioSettings& audioSettings_;
  Models::Graphics::IGraphicsService& graphics_;
  // Handlers in this group capture this, so they must not outlive the controller. The click on
  // CloseArea is here too, and is renewed with the rest.
  rx::SubscriptionGroup controls_;
};

class InGameSettingsWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "InGameSettings"; }

 protected:
  void AddControllers() override { AddController<InGameSettingsViewController>(); }
};

// --- for the menu's scene, which does not bind it

class SettingsView final
    : public Extends<SimpleUi::UiView, Libs::Analytics::IAnalyticable, MvUtils::MvAudio::IMvUiSoundPlayable> {
 public:
  engine::Handle<engine::Button> CloseButton;
  engine::Handle<engine::Toggle> MusicToggle;
  engine::Handle<engine::Toggle> SoundFxToggle;
  engine::Handle<engine::Toggle> VibrationToggle;
  // The controller does not touch the texts from here down; they are just named in the record.
  engine::Handle<engine::Text> TextAds;
  engine::Handle<engine::Text> TextRemoveAds;
  engine::Handle<engine::Text> TextSettings;
  engine::Handle<engine::Text> TextSoundFx;
  engine::Handle<engine::Text> TextMusic;
  engine::Handle<engine::Text> TextVibration;

  RECORD(SettingsView, (CloseButton, MvUtils::MvAudio::UiSoundAttribute{"Click"}),
         (MusicToggle, MvUtils::MvAudio::UiSoundAttribute{"Click"},
          Libs::Analytics::SettingsAttribute{"music"}, Libs::Analytics::UiEventAttribute{"music"}),
         (SoundFxToggle, MvUtils::MvAudio::UiSoundAttribute{"Click"},
          Libs::Analytics::SettingsAttribute{"soundFx"}, Libs::Analytics::UiEventAttribute{"soundFx"}),
         (VibrationToggle, MvUtils::MvAudio::UiSoundAttribute{"Click"},
          Libs::Analytics::SettingsAttribute{"vibration"}, Libs::Analytics::UiEventAttribute{"vibration"}),
         (TextAds), (TextRemoveAds), (TextSettings), (TextSoundFx), (TextMusic), (TextVibration))
};

// Keeps no copy of the settings. The services hold the state, and the toggles show it and pass
// changes on.
class SettingsController final
    : public Extends<SimpleUi::UiController<SettingsView>, inject::IInitializable> {
 public:
  INJECT(SettingsController(inject::SignalBus& signalBus, MvUtils::MvAudio::IMvAudioSettings& audioSettings,
                            MvUtils::Vibration::IVibrationService& vibration))
      : signalBus_(signalBus), audioSettings_(audioSettings), vibration_(vibration) {}

  // Meant to run once: unlike InitializeUi it does not clear its group, so a second run would add
  // the handlers again.
  void Initialize() override;

 private:
  // Joins one toggle to one setter, with a log line before the setter runs.
  void Follow(engine::Toggle& toggle, const char* label, std::function<void(bool)> apply);

  inject::SignalBus& signalBus_;
  MvUtils::MvAudio::IMvAudioSettings& audioSettings_;
  MvUtils::Vibration::IVibrationService& vibration_;
  // Owns the three toggle subscriptions, whose handlers call back into this controller.
  rx::SubscriptionGroup toggles_;
};

// Adds SettingsController, not the in-game one, and so does not pause the game.
class SettingsWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "Settings"; }

 protected:
  void AddControllers() override { AddController<SettingsController>(); }
};

}  // namespace Game::Ui
