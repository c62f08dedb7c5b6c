// Music, effects and clicks, and the player's switches for them.

#include <map>
#include <optional>

#include "core/utils/random/random.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/audio/audio_listener.h"
#include "engine/audio/audio_source.h"
#include "engine/canvas/widgets.h"
#include "engine/content/marked_fields.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/objects/messages.h"
#include "engine/objects/required_component.h"
#include "game_model/generated/game_context.h"
#include "inject/scene_objects.h"
#include "presentation/audio/audio_installer.h"
#include "presentation/audio/footsteps.h"
#include "presentation/audio/registration.h"
#include "presentation/audio/sound_fx_helper.h"
#include "presentation/mv_audio.h"
#include "presentation/ui_sounds.h"
#include "world/in_game_settings_service.h"

using Clip = std::shared_ptr<engine::AudioClip>;

namespace MvUtils::MvAudio {
namespace {

using PlayerPrefs::IPlayerPrefsManager;
using PlayerPrefs::PlayerPrefsKeys;

// The scene's two sources: one for music alone, one shared by clicks and effects, so that stopping
// either leaves the other sounding.
struct IMvAudioSources {
  virtual ~IMvAudioSources() = default;
  virtual engine::AudioSource& MusicAudioSource() const = 0;
  virtual engine::AudioSource& UiAndFxAudioSource() const = 0;
};

class MvAudioSources final : public Extends<engine::Component, IMvAudioSources> {
 public:
  engine::AudioSource& MusicAudioSource() const override { return *musicAudioSource_; }
  engine::AudioSource& UiAndFxAudioSource() const override { return *uiAndFxAudioSource_; }

  void OnCreated() override {
    if (dontDestroyOnLoad_) engine::Device::Current().scenes().Keep(object());
  }

  RECORD(MvAudioSources, (musicAudioSource_), (uiAndFxAudioSource_), (dontDestroyOnLoad_))

 private:
  engine::Handle<engine::AudioSource> musicAudioSource_;
  engine::Handle<engine::AudioSource> uiAndFxAudioSource_;
  bool dontDestroyOnLoad_ = false;
};

// On unless the prefs say otherwise, which are asked once.
class StoredSwitch {
 public:
  StoredSwitch(IPlayerPrefsManager& prefs, PlayerPrefsKeys key)
      : prefs_(prefs), key_(PlayerPrefs::Value(key)) {}

  // Only the first call reads the prefs; a value written there later by any route but Set goes
  // unnoticed.
  bool IsOn() {
    if (!isOn_) isOn_ = prefs_.GetValue(key_, true);
    return *isOn_;
  }
  void Set(bool on) {
    prefs_.SetValue(key_, on);
    isOn_ = on;
  }

 private:
  IPlayerPrefsManager& prefs_;
  std::string key_;
  std::optional<bool> isOn_;
};

// The clips of one folder of the content, each loaded once.
class ClipFolder {
 public:
  explicit ClipFolder(std::string path) : path_(std::move(path)) {}

  // In the folder "Sound/Ui" the name "Tap" loads "Sound/Ui/Tap". A missing clip throws before
  // anything is stored, so the next call tries the load again. The reference returned stays good
  // as long as the folder does, because a std::map never moves its nodes and nothing is erased.
  const Clip& Get(std::string_view name) {
    if (const auto found = clips_.find(name); found != clips_.end()) return found->second;
    const std::string key(name);
    Clip clip = engine::Device::Current().resources().Load<engine::AudioClip>(path_ + "/" + key);
    if (!clip)
      throw types::ArgumentError("Ui clip with name " + key + " in path " + path_ + " does not exist");
    return clips_.emplace(key, std::move(clip)).first->second;
  }

 private:
  std::string path_;
  std::map<std::string, Clip, std::less<>> clips_;
};

struct MusicTracks {
  std::vector<Clip> clips;
};

// Music plays on a source of its own and heeds the music switch; clicks and effects share the
// other source and the sound effects switch. Pausing, muting and the effects volume go through the
// one global listener, and Initialize sets which source is exempt from which.
class MvAudio final : public Implements<IMvAudio, IMvAudioSettings, inject::IInitializable> {
 public:
  INJECT(MvAudio(IPlayerPrefsManager& prefs, IMvAudioSources& sources, MusicTracks tracks,
                 RandomProvider::IRandomProvider& random))
      : sources_(sources),
        tracks_(std::move(tracks.clips)),
        random_(random),
        music_(prefs, PlayerPrefsKeys::MusicOn),
        soundFx_(prefs, PlayerPrefsKeys::SoundFxOn) {}

  void Initialize() override {
    // Clicks and effects must still sound while PauseMusic holds the listener paused.
    sources_.UiAndFxAudioSource().ignoresListenerPause(true);
    // SetFxAndUiVolume works through the listener, so without this it would turn the music down
    // too.
    sources_.MusicAudioSource().ignoresListenerVolume(true);
  }

  // Set comes before PlayMusic, which asks the switch and would return at once if it were still
  // off. Enabling what is already on draws a track anew.
  void MusicEnabled(bool enabled) override {
    music_.Set(enabled);
    enabled ? PlayMusic() : StopMusic();
  }
  bool MusicEnabled() override { return music_.IsOn(); }
  // The switch is asked only when a sound starts, so the listener is muted as well.
  void SoundFxEnabled(bool enabled) override {
    soundFx_.Set(enabled);
    engine::AudioListener::Current().muted(!enabled);
  }
  bool SoundFxEnabled() override { return soundFx_.IsOn(); }

  void PlayMusic() override {
    if (!MusicEnabled()) return;
    engine::AudioSource& source = sources_.MusicAudioSource();
    // The index must stay below the size, so this counts on Range leaving out its upper bound:
    // three tracks give 0, 1 or 2. With no tracks at() would throw; the installer's record demands
    // at least one.
    source.clip(tracks_.at(random_.Range(0, static_cast<int>(tracks_.size()))));
    source.Play();
  }
  void StopMusic() override { sources_.MusicAudioSource().Stop(); }
  // Pauses the listener, not the source, so whatever does not ignore that pause falls silent too.
  // PlayMusic and StopMusic do not lift it.
  void PauseMusic() override { engine::AudioListener::Current().paused(true); }
  void UnpauseMusic() override { engine::AudioListener::Current().paused(false); }

  // Asking the switch before Get spares the load while effects are off; a wrong name therefore
  // throws only while they are on.
  void PlayFx(std::string_view clipName, float volumeScale) override {
    if (SoundFxEnabled()) PlayFx(fxClips_.Get(clipName), volumeScale);
  }
  void PlayFx(const Clip& clip, float volumeScale) override {
    if (SoundFxEnabled()) sources_.UiAndFxAudioSource().PlayOneShot(clip, volumeScale);
  }
  // The click goes on through the effects overload, so it obeys the same switch, and StopFxAndUi
  // cuts it off too.
  void PlayUi(std::string_view clipName, float volumeScale) override {
    if (SoundFxEnabled()) PlayFx(uiClips_.Get(clipName), volumeScale);
  }
  void StopFxAndUi() override { sources_.UiAndFxAudioSource().Stop(); }

  void SetMusicVolume(float volume) override { sources_.MusicAudioSource().volume(volume); }
  void SetFxAndUiVolume(float volume) override { engine::AudioListener::Current().volume(volume); }

 private:
  IMvAudioSources& sources_;
  std::vector<Clip> tracks_;
  RandomProvider::IRandomProvider& random_;
  StoredSwitch music_;
  StoredSwitch soundFx_;
  ClipFolder fxClips_{"Sound/Fx"};
  ClipFolder uiClips_{"Sound/Ui"};
};

// Lets the controls that bear a UiSoundAttribute click. Those of the project's windows outlive the scene, so
// the subscriptions end with it.
class MvAudioUiPlayables final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(MvAudioUiPlayables(std::vector<IMvUiSoundPlayable*> playables, IMvAudio& audio))
      : playables_(std::move(playables)), audio_(audio) {}

  void Initialize() override {
    for (IMvUiSoundPlayable* playable : playables_) Subscribe(dynamic_cast<engine::Component&>(*playable));
  }
  void Dispose() override { subscriptions_.Dispose(); }

 private:
  void Subscribe(engine::Component& view) {
    for (const auto& field : engine::MarkedFields<UiSoundAttribute>(view)) {
      // A null field also ends in the throw below, as dynamic_cast turns null into null.
      auto* const control = dynamic_cast<engine::Selectable*>(field.object);
      if (!control) {
        throw types::ArgumentError(
            "Ui sound attribute can be applied only to UI.Button, UI.Toggle, sound playable: " +
            view.Class().type.Name());
      }
      // The handler keeps this and a reference to the attribute, so both must outlive the
      // subscription, which Dispose ends.
      subscriptions_.Add(engine::EventsOf<engine::PointerClickTrigger>(*control).Subscribe(
          [this, &sound = field.attribute](const engine::PointerEvent&) { audio_.PlayUi(sound.Clip, 1); }));
    }
  }

  std::vector<IMvUiSoundPlayable*> playables_;
  IMvAudio& audio_;
  rx::SubscriptionGroup subscriptions_;
};

}  // namespace

void AudioInstaller::InstallBindings(inject::Container& container) {
  const engine::Handle<IMvAudioSources> sources =
      &engine::RequiredComponent<IMvAudioSources>(inject::Instantiate(container, *audioSources));
  // Bound for MvAudio alone, so that others play through IMvAudio, where the switches are asked.
  container.Bind<IMvAudioSources>().FromInstance(sources).WhenInjectedInto<MvAudio>();
  // One object must stand behind all the interfaces: each StoredSwitch keeps its own answer, so a
  // second MvAudio would not notice a switch set on the first.
  container.BindSelfAndInterfaces<MvAudio>().WithArguments(MusicTracks{Tracks}).Single().NonLazy();
  container.BindInterfaces<MvAudioUiPlayables>().Single().NonLazy();
}

}  // namespace MvUtils::MvAudio

using MvUtils::MvAudio::IMvAudio;
using MvUtils::MvAudio::IMvAudioSettings;

namespace Utils {
namespace {

// Begins the game with the sound that the player has chosen.
class MvAudioManager final : public Implements<inject::IInitializable> {
 public:
  INJECT(MvAudioManager(IMvAudio& audio, IMvAudioSettings& switches, GameContext& game,
                        Game::Models::Settings::IInGameSettingsService& settingsService))
      : audio_(audio), switches_(switches), game_(game), settingsService_(settingsService) {}

  // The switches come last, which gives the settings the final word: if the prefs say on and the
  // settings off, PlayMusic starts a track, and MusicEnabled(false) then stops it and stores the
  // new answer.
  void Initialize() override {
    const Db::InGameSettings::InGameSettingsVo& settings = settingsService_.Settings();
    audio_.PlayMusic();
    audio_.SetMusicVolume(settings.MusicVolume);
    audio_.SetFxAndUiVolume(settings.SoundFxVolume);
    // Must precede the use of soundFxEntity() below, which is the entity that carries this
    // component and is dereferenced without a check.
    game_.ReplaceSoundFx(settings.SoundFxVolume);
    switches_.MusicEnabled(settings.MusicEnabled);
    switches_.SoundFxEnabled(settings.SoundFxEnabled);
    game_.soundFxEntity()->isSoundFxEnabled(settings.SoundFxEnabled);
  }

 private:
  IMvAudio& audio_;
  IMvAudioSettings& switches_;
  GameContext& game_;
  Game::Models::Settings::IInGameSettingsService& settingsService_;
};

}  // namespace
}  // namespace Utils

namespace Game::Utils::SoundFx {
namespace {

class SoundFxHelper final : public Implements<ISoundFxHelper> {
 public:
  INJECT(SoundFxHelper(IMvAudioSettings& switches)) : switches_(switches) {}

  bool IsPlaying() const override { return source_ && source_->IsPlaying(); }
  void SetAudioSource(engine::AudioSource* source) override { source_ = source; }

  void Play(const Clip& clip, float volume) override {
    // A refused call returns before the source is touched, so its volume and clip stay as they
    // were.
    if (!CanPlay(clip)) return;
    if (volume >= 0) source_->volume(volume);
    source_->clip(clip);
    source_->Play();
  }
  void PlayOneShot(const Clip& clip, float volume) override {
    if (CanPlay(clip)) source_->PlayOneShot(clip, volume);
  }
  void Stop() override {
    // The switch is not asked here, so a sound begun earlier can still be stopped once effects are
    // off.
    if (source_) source_->Stop();
  }

 private:
  bool CanPlay(const Clip& clip) const { return switches_.SoundFxEnabled() && source_ && clip; }

  IMvAudioSettings& switches_;
  engine::Handle<engine::AudioSource> source_;
};

}  // namespace
}  // namespace Game::Utils::SoundFx

namespace Modules::Presentation::Audio {

void RegisterClasses() {
  engine::RegisterComponent<MvUtils::MvAudio::AudioInstaller>();
  engine::RegisterComponent<MvUtils::MvAudio::MvAudioSources>();

  using namespace Game::Utils::SoundFx;
  engine::RegisterComponent<SurfaceTypeTrigger>();
  engine::RegisterComponent<SurfaceReceiver>();
  engine::RegisterComponent<FootstepHandler>();
  engine::RegisterMessage("PlayFootstep", &FootstepHandler::PlayFootstep);
}

void BindManager(inject::Container& container) {
  container.BindSelfAndInterfaces<Utils::MvAudioManager>().Single().NonLazy();
}

void BindSoundFxHelper(inject::Container& container) {
  // Transient, because each helper remembers one source; with a shared one, SetAudioSource for one
  // character would redirect the sounds of the others.
  container.BindInterfaces<Game::Utils::SoundFx::SoundFxHelper>().Transient();
}

}  // namespace Modules::Presentation::Audio
