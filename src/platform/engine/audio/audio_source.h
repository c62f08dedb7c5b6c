#pragma once

#include <memory>
#include <utility>

#include "engine/content/assets.h"
#include "engine/objects/component.h"

namespace engine {

// A place in the scene that sounds come from. They last as long as their clips, whatever the time scale. It
// falls silent when it is disabled, and plays nothing until it is enabled again.
class AudioSource final : public Component {
 public:
  // What Play plays.
  const std::shared_ptr<AudioClip>& clip() const { return clip_; }
  void clip(std::shared_ptr<AudioClip> clip) { clip_ = std::move(clip); }
  // Kept within 0 and 1.
  float volume() const { return volume_; }
  void volume(float volume);
  // As it is heard: the volume of the listener counts as well, unless the source ignores it.
  float Loudness() const;
  // Whether Play repeats the clip until it is stopped.
  bool loops() const { return loops_; }
  void loops(bool loops) { loops_ = loops; }
  bool ignoresListenerPause() const { return ignoresListenerPause_; }
  void ignoresListenerPause(bool ignores);
  bool ignoresListenerVolume() const { return ignoresListenerVolume_; }
  void ignoresListenerVolume(bool ignores) { ignoresListenerVolume_ = ignores; }

  // From the start of the clip, in place of all that it plays. Without a clip it only stops.
  void Play();
  // Once, along with what it plays. Without a clip nothing happens.
  void PlayOneShot(const std::shared_ptr<AudioClip>& clip, float volumeScale = 1);
  void Stop() { endsAt_ = 0; }
  // Also while the listener's pause holds its sounds back.
  bool IsPlaying() const;

  void OnDisabled() override { Stop(); }

  RECORD(AudioSource, (clip_), (volume_), (loops_), (ignoresListenerPause_), (ignoresListenerVolume_))

 private:
  void Sound(const std::shared_ptr<AudioClip>& clip, float volumeScale, bool loops);
  double Now() const;

  std::shared_ptr<AudioClip> clip_;
  float volume_ = 1;
  bool loops_ = false;
  bool ignoresListenerPause_ = false;
  bool ignoresListenerVolume_ = false;
  // Of the sound that lasts longest, as Now() counts.
  double endsAt_ = 0;
};

}  // namespace engine
