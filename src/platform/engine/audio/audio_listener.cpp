/*
 * Measures listening time without a running counter, from a stored sum and the moment of the last
 * switch, and remembers recent sounds in a ring.
 */
#include "engine/audio/audio_listener.h"

#include <algorithm>

#include "engine/device/device.h"

namespace engine {

AudioListener::AudioListener(Device& device) : clock_(device.clock()) {}

AudioListener& AudioListener::Current() { return Device::Current().Part<AudioListener>(); }

void AudioListener::paused(bool paused) {
  // Must come first, as it still needs the old switch time and pause state.
  listenedBefore_ = TimeListened();
  switchedAt_ = clock_.unscaledTime();
  paused_ = paused;
}

std::vector<PlayedSound> AudioListener::LastPlayed() const {
  std::vector<PlayedSound> sounds;
  // After 70 sounds this runs from 6 to 69, starting at slot 6.
  for (std::size_t i = playedCount_ - std::min(playedCount_, Remembered); i < playedCount_; ++i)
    sounds.push_back(played_[i % Remembered]);
  return sounds;
}

void AudioListener::Hear(PlayedSound sound) { played_[playedCount_++ % Remembered] = std::move(sound); }

double AudioListener::TimeListened() const {
  return listenedBefore_ + (paused_ ? 0 : clock_.unscaledTime() - switchedAt_);
}

}  // namespace engine
