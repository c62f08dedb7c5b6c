#pragma once

#include <memory>

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace Game::Utils::SoundFx {

// The voice of one character or object; everybody who asks gets a new one. It plays nothing while sound
// effects are switched off, without a source, or when the clip is null.
struct ISoundFxHelper {
  virtual ~ISoundFxHelper() = default;
  virtual bool IsPlaying() const = 0;
  virtual void SetAudioSource(engine::AudioSource* source) = 0;
  // In place of what the source plays. The source keeps the volume; a negative one leaves it as it is.
  virtual void Play(const std::shared_ptr<engine::AudioClip>& clip, float volume) = 0;
  // Along with what the source plays, at that share of its volume.
  virtual void PlayOneShot(const std::shared_ptr<engine::AudioClip>& clip, float volume) = 0;
  virtual void Stop() = 0;
};

}  // namespace Game::Utils::SoundFx
