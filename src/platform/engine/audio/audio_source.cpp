/*
 * Tracks all its sounds by one end time and reports each start to the listener. Time is read from
 * the unscaled clock or from the listener's, which stands still in a pause.
 */
#include "engine/audio/audio_source.h"

#include <algorithm>
#include <limits>

#include "engine/audio/audio_listener.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

namespace engine {

void AudioSource::volume(float volume) { volume_ = types::Clamp01(volume); }

float AudioSource::Loudness() const {
  if (ignoresListenerVolume_) return volume_;
  const AudioListener& listener = AudioListener::Current();
  return listener.muted() ? 0 : volume_ * listener.volume();
}

void AudioSource::ignoresListenerPause(bool ignores) {
  // The two clocks differ by the pauses, so the time left is carried over: an end at 13 read at 10
  // becomes 7 when the other clock shows 4.
  const double left = endsAt_ - Now();
  ignoresListenerPause_ = ignores;
  endsAt_ = Now() + left;
}

void AudioSource::Play() {
  Stop();
  Sound(clip_, 1, loops_);
}

void AudioSource::PlayOneShot(const std::shared_ptr<AudioClip>& clip, float volumeScale) {
  Sound(clip, volumeScale, false);
}

bool AudioSource::IsPlaying() const { return !IsDestroyed() && Now() + Clock::Rounding < endsAt_; }

void AudioSource::Sound(const std::shared_ptr<AudioClip>& clip, float volumeScale, bool loops) {
  if (!clip || IsDestroyed() || !IsActiveAndEnabled()) return;
  // A shorter one-shot never brings the end forward, and a loop's infinite end survives it. Play
  // therefore stops first.
  endsAt_ = loops ? std::numeric_limits<double>::infinity() : std::max(endsAt_, Now() + clip->length);
  AudioListener::Current().Hear({clip, Loudness() * volumeScale, object().InstanceId()});
}

double AudioSource::Now() const {
  if (ignoresListenerPause_) return Device::Current().clock().unscaledTime();
  return AudioListener::Current().TimeListened();
}

}  // namespace engine
