/*
 * Carries the settings between the stored values, the controls on screen and the audio, graphics
 * and game services. The in-game controller first fills its controls from the stored settings,
 * then follows them, so a change takes effect at once and closing saves the result. The controller
 * for the menu's scene is simpler: it reads three switches from their services and writes changes
 * straight back. Both rely on a control's stream telling its present value on subscription, so
 * filling must come before following.
 */
#include "ui/menu/settings.h"

#include "core/signals/game.h"
#include "game_model/generated/game_context.h"
#include "monetization/vibration_service.h"
#include "presentation/graphics_service.h"
#include "presentation/mv_audio.h"
#include "types/log.h"
#include "types/text.h"
#include "ui/menu/registration.h"
#include "windows/binding.h"
#include "world/in_game_settings_service.h"

namespace Game::Ui {
namespace {

using ::Db::InGameSettings::EAntiAliasingType;
using ::Db::InGameSettings::InGameSettingsVo;
using SimpleUi::EWindowLayer;
using enum EAntiAliasingType;

// Gives a share as whole percents with the fraction cut off, not rounded: 0.756 becomes 75.6 and
// then "75". No percent sign is added.
std::string PercentText(float share) { return std::to_string(types::Truncate(share * 100)); }

}  // namespace

engine::Toggle* AntiAliasingToggles::Of(EAntiAliasingType level) const {
  switch (level) {
    case AntiAliasingOff:
      return &*antiAliasingOff;
    case AntiAliasing2X:
      return &*antiAliasing2X;
    case AntiAliasing4X:
      return &*antiAliasing4X;
    case AntiAliasing8X:
      return &*antiAliasing8X;
  }
  // Reached when the enum holds a number outside the four cases, as a stored setting may.
  // SwitchAntiAliasing tests for this null before it uses a toggle.
  return nullptr;
}

void InGameSettingsViewController::InitializeUi() {
  // Drops the subscriptions of an earlier run, so that a second one neither doubles the handlers
  // nor lets the old ones answer while the controls are filled.
  controls_.Clear();
  controls_.Add(View().CloseArea->clicked().Subscribe([this] { SaveAndClose(); }));
  // Must come before FollowControls. In the other order the first values told would be those the
  // controls happened to hold, and they would be written over the player's settings.
  FillControls();
  FollowControls();
}

void InGameSettingsViewController::FillControls() {
  // This is the live object of the service and not a copy; the handlers in FollowControls write to
  // the same one.
  const InGameSettingsVo& settings = Settings();
  InGameSettingsView& view = View();
  view.ToggleMusic->isOn(settings.MusicEnabled);
  view.SoundFxToggle->isOn(settings.SoundFxEnabled);
  view.ShadowToggle->isOn(settings.ShadowsEnabled);
  view.SliderMusicVolume->value(settings.MusicVolume);
  view.SliderSoundVolume->value(settings.SoundFxVolume);
  view.SliderCameraFarDistance->value(settings.CameraFarDistance);
  view.SliderCameraSensitivity->value(settings.CameraSensitivity);
  // The switch for sound is a flag on the entity that this makes.
  game_.ReplaceSoundFx(settings.SoundFxVolume);
  // Goes through the switch instead of setting a toggle directly, so an unknown stored level is
  // replaced before the toggles are followed.
  SwitchAntiAliasing(settings.AntiAliasingType);
}

// Each control tells its present value at once, and so puts it in force.
void InGameSettingsViewController::FollowControls() {
  InGameSettingsView& view = View();
  controls_.Add(view.ToggleMusic->States().Subscribe([this](bool isOn) {
    Settings().MusicEnabled = isOn;
    audioSettings_.MusicEnabled(isOn);
  }));
  controls_.Add(view.SoundFxToggle->States().Subscribe([this](bool isOn) {
    Settings().SoundFxEnabled = isOn;
    audioSettings_.SoundFxEnabled(isOn);
    // The entity exists by now, because FillControls has called ReplaceSoundFx. Following the
    // toggle without that step would leave no entity to flag.
    game_.soundFxEntity()->isSoundFxEnabled(isOn);
  }));
  controls_.Add(view.ShadowToggle->States().Subscribe([this](bool isOn) {
    Settings().ShadowsEnabled = isOn;
    graphics_.ShadowEnabled(isOn);
  }));
  controls_.Add(view.SliderMusicVolume->Values().Subscribe([this](float volume) {
    Settings().MusicVolume = volume;
    // The label is written here alone, so it is the value told on subscription that first fills
    // it.
    View().MusicLoudValueText->text(PercentText(volume));
    audio_.SetMusicVolume(volume);
  }));
  controls_.Add(view.SliderSoundVolume->Values().Subscribe([this](float volume) {
    Settings().SoundFxVolume = volume;
    View().SoundFxLoudValueText->text(PercentText(volume));
    // One slider sets the volume of both the effects and the interface sounds.
    audio_.SetFxAndUiVolume(volume);
    // The game context is given the new volume too, beside the audio service.
    game_.ReplaceSoundFx(volume);
  }));
  controls_.Add(view.SliderCameraFarDistance->Values().Subscribe([this](float distance) {
    Settings().CameraFarDistance = distance;
    View().CameraFarDistanceValueText->text(types::NumberText(distance));
    graphics_.ViewDistance(distance);
  }));
  // No service is told: the sensitivity is just kept in the live settings.
  controls_.Add(view.SliderCameraSensitivity->Values().Subscribe(
      [this](float sensitivity) { Settings().CameraSensitivity = sensitivity; }));
  // Of gives a toggle for each of these four levels, so its result needs no null test here.
  for (const EAntiAliasingType level : {AntiAliasingOff, AntiAliasing2X, AntiAliasing4X, AntiAliasing8X}) {
    controls_.Add(view.AntiAliasingToggles.Of(level)->States().Subscribe([this, level](bool isOn) {
      // Choosing one toggle of the group turns another off, and that one reports too. The off
      // report is passed over: going from 2X to 8X runs the switch once for 8X and does nothing
      // for 2X.
      if (isOn) SwitchAntiAliasing(level);
    }));
  }
}

void InGameSettingsViewController::SwitchAntiAliasing(EAntiAliasingType level) {
  AntiAliasingToggles& toggles = View().AntiAliasingToggles;
  // A number that is no level falls back to 2X. The test stands first, so the settings, the view
  // and the graphics service all get the replaced level, and the toggle at the end is not null.
  if (!toggles.Of(level)) level = AntiAliasing2X;
  Settings().AntiAliasingType = level;
  toggles.CurrentAntiAliasingType = level;
  graphics_.AntiAliasing(level);
  // Set last, when the level is already stored and in force. If the call came from this toggle, it
  // is on already; if it came from FillControls, this is what shows the level.
  toggles.Of(level)->isOn(true);
}

void InGameSettingsViewController::SaveAndClose() {
  const InGameSettingsView& view = View();
  // Values are read back from the controls. Anti-aliasing is the exception: four toggles hold no
  // single value, so the level comes from the field that SwitchAntiAliasing keeps up to date.
  settingsService_.SaveSettings({.MusicEnabled = view.ToggleMusic->isOn(),
                                 .SoundFxEnabled = view.SoundFxToggle->isOn(),
                                 .ShadowsEnabled = view.ShadowToggle->isOn(),
                                 .MusicVolume = view.SliderMusicVolume->value(),
                                 .SoundFxVolume = view.SliderSoundVolume->value(),
                                 .CameraFarDistance = view.SliderCameraFarDistance->value(),
                                 .CameraSensitivity = view.SliderCameraSensitivity->value(),
                                 .AntiAliasingType = view.AntiAliasingToggles.CurrentAntiAliasingType});
  // Closes after the save, while the view is still shown.
  SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Local);
}

InGameSettingsVo& InGameSettingsViewController::Settings() const { return settingsService_.Settings(); }

void InGameSettingsViewController::OnShow() { signalBus_.TryFire(Signals::SignalPause{true}); }

void InGameSettingsViewController::OnHide() { signalBus_.TryFire(Signals::SignalPause{false}); }

void SettingsController::Initialize() {
  SettingsView& view = View();
  // The toggles take the services' values before Follow subscribes; otherwise the first value told
  // would overwrite what the services hold.
  view.MusicToggle->isOn(audioSettings_.MusicEnabled());
  view.SoundFxToggle->isOn(audioSettings_.SoundFxEnabled());
  view.VibrationToggle->isOn(vibration_.Enabled());
  Follow(*view.MusicToggle,
         "[SettingsController] MusicOn: ", [this](bool isOn) { audioSettings_.MusicEnabled(isOn); });
  Follow(*view.SoundFxToggle,
         "[SettingsController] SoundFx: ", [this](bool isOn) { audioSettings_.SoundFxEnabled(isOn); });
  Follow(*view.VibrationToggle,
         "[SettingsController] Vibration: ", [this](bool isOn) { vibration_.Enabled(isOn); });
  OnClick(*view.CloseButton, [this] { SimpleUi::CloseWindow(signalBus_, *this, EWindowLayer::Local); });
}

// Logs and applies the toggle's state, at once and then at each change. The label is kept as a
// bare pointer, so it must live as long as the subscription; the callers pass string literals,
// which do.
void SettingsController::Follow(engine::Toggle& toggle, const char* label, std::function<void(bool)> apply) {
  toggles_.Add(toggle.States().Subscribe([label, apply = std::move(apply)](bool isOn) {
    types::Log::Info(types::Format("{0}{1}", label, isOn));
    apply(isOn);
  }));
}

}  // namespace Game::Ui

void Modules::Ui::Menu::RegisterSettingsViews() {
  using namespace Game::Ui;
  // Both views are registered, whichever of the two windows a scene binds.
  SimpleUi::RegisterView<InGameSettingsViewController, InGameSettingsView>();
  SimpleUi::RegisterView<SettingsController, SettingsView>();
}
