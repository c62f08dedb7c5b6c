/*
 * Plays clips of chosen lengths and steps a device by seconds, to see when sounds end, what the
 * listener's pause holds back and what the listener remembers. Each test makes its Device before
 * the sources that play on it.
 */
#include <gtest/gtest.h>

#include "engine/audio/audio_listener.h"
#include "engine/audio/audio_source.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

namespace engine {
namespace {

std::shared_ptr<AudioClip> Clip(float length) {
  auto clip = std::make_shared<AudioClip>();
  clip->length = length;
  return clip;
}

AudioSource& Source() { return SceneObject::Create()->Add<AudioSource>(); }

TEST(AudioTest, SoundsEndByTheirLengthOrWhenReplaced) {
  Device device;
  // The sounds below must run out even though game time stands still.
  device.clock().timeScale(0);
  AudioSource& source = Source();
  source.clip(Clip(1));
  source.PlayOneShot(Clip(3));
  source.PlayOneShot(Clip(1));
  device.Step(1.5);
  EXPECT_TRUE(source.IsPlaying());
  source.Play();
  // Play has cut off the one-shot of 3 seconds, which would otherwise sound for 0.5 seconds after
  // this step.
  device.Step(1);
  EXPECT_FALSE(source.IsPlaying());

  source.loops(true);
  source.Play();
  device.Step(100);
  EXPECT_TRUE(source.IsPlaying());
  source.object().SetActive(false);
  source.Play();
  EXPECT_FALSE(source.IsPlaying());
}

TEST(AudioTest, ThePauseHoldsBackAllButExemptSources) {
  Device device;
  AudioSource& music = Source();
  AudioSource& clicks = Source();
  clicks.ignoresListenerPause(true);
  music.PlayOneShot(Clip(2));
  clicks.PlayOneShot(Clip(2));
  device.Step(1);
  AudioListener::Current().paused(true);
  device.Step(5);
  EXPECT_FALSE(clicks.IsPlaying());
  AudioListener::Current().paused(false);
  // One of the two seconds was heard before the pause, so the music ends after 0.9 + 0.1 more.
  device.Step(0.9);
  EXPECT_TRUE(music.IsPlaying());
  device.Step(0.1);
  EXPECT_FALSE(music.IsPlaying());
}

TEST(AudioTest, TheListenerRemembersTheLastSounds) {
  Device device;
  AudioSource& source = Source();
  source.volume(0.5f);
  for (int i = 1; i <= 100; ++i) source.PlayOneShot(Clip(static_cast<float>(i)), 0.5f);
  // A missing clip leaves no entry: the last one stays the clip of 100, at 0.5 * 0.5 = 0.25.
  source.PlayOneShot(nullptr);
  const std::vector<PlayedSound> sounds = AudioListener::Current().LastPlayed();
  ASSERT_EQ(sounds.size(), AudioListener::Remembered);
  EXPECT_EQ(sounds.front().clip->length, 101 - AudioListener::Remembered);
  EXPECT_EQ(sounds.back().clip->length, 100);
  EXPECT_EQ(sounds.back().volume, 0.25f);
  EXPECT_EQ(sounds.back().source, source.object().InstanceId());
}

}  // namespace
}  // namespace engine
