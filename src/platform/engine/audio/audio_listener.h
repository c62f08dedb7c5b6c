#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <vector>

#include "types/numbers.h"

namespace engine {

class AudioClip;
class Clock;
class Device;

struct PlayedSound {
  std::shared_ptr<AudioClip> clip;
  // How loud the source was heard at that moment, times the scale of a one-shot.
  float volume = 0;
  // The instance id of the source's object.
  int source = -1;
};

// The ears of a device.
class AudioListener {
 public:
  static constexpr std::size_t Remembered = 64;

  explicit AudioListener(Device& device);
  static AudioListener& Current();

  // While it is paused the sounds of all sources stand still, but for those that ignore the pause.
  bool paused() const { return paused_; }
  void paused(bool paused);
  // From 0 to 1. All sources follow it, but for those that ignore it.
  float volume() const { return volume_; }
  void volume(float volume) { volume_ = types::Clamp01(volume); }
  // As if the volume were 0, which it keeps.
  bool muted() const { return muted_; }
  void muted(bool muted) { muted_ = muted; }

  // How many sounds were started so far.
  std::size_t PlayedCount() const { return playedCount_; }
  // The last of them, as many as are remembered, the oldest first.
  std::vector<PlayedSound> LastPlayed() const;

 private:
  friend class AudioSource;

  void Hear(PlayedSound sound);
  // Unscaled seconds, without the pauses.
  double TimeListened() const;

  const Clock& clock_;
  float volume_ = 1;
  bool muted_ = false;
  bool paused_ = false;
  // When the last pause began or ended: on the clock, and in time listened.
  double switchedAt_ = 0;
  double listenedBefore_ = 0;
  // A ring.
  std::array<PlayedSound, Remembered> played_;
  std::size_t playedCount_ = 0;
};

}  // namespace engine
