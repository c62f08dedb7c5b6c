#pragma once

#include <memory>
#include <string_view>

namespace engine {
class AudioClip;
}

namespace MvUtils::MvAudio {

// The music, and the sounds that come from no particular place. Volumes go from 0 to 1.
struct IMvAudio {
  virtual ~IMvAudio() = default;

  // A track by chance, from its start; nothing while music is switched off.
  virtual void PlayMusic() = 0;
  virtual void StopMusic() = 0;
  // These hold the sounds of the world as well; only effects and interface sounds go on.
  virtual void PauseMusic() = 0;
  virtual void UnpauseMusic() = 0;

  // These three do nothing while sound effects are switched off. Otherwise a name without a clip is an
  // ArgumentError: effects are looked for in "Sound/Fx", interface sounds in "Sound/Ui".
  virtual void PlayFx(std::string_view clipName, float volumeScale) = 0;
  // Null plays nothing.
  virtual void PlayFx(const std::shared_ptr<engine::AudioClip>& clip, float volumeScale) = 0;
  virtual void PlayUi(std::string_view clipName, float volumeScale) = 0;
  virtual void StopFxAndUi() = 0;

  virtual void SetMusicVolume(float volume) = 0;
  // Also of the sounds of the world, and in the scenes that follow.
  virtual void SetFxAndUiVolume(float volume) = 0;
};

// The player's two switches, kept in the prefs. Both are on at first.
struct IMvAudioSettings {
  virtual ~IMvAudioSettings() = default;
  // Also starts a new track, or stops the music.
  virtual void MusicEnabled(bool enabled) = 0;
  virtual bool MusicEnabled() = 0;
  // Also silences what sounds already, such as a fire; it is heard again when they are switched on.
  virtual void SoundFxEnabled(bool enabled) = 0;
  virtual bool SoundFxEnabled() = 0;
};

}  // namespace MvUtils::MvAudio
