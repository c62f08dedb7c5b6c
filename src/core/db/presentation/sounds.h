#pragma once

#include <memory>
#include <vector>

#include "core/values/enemies.h"
#include "core/values/presentation.h"
#include "engine/content/assets.h"

// Which clips belong to what can be heard. Several for one sound take turns by chance.
namespace Db::Sound {

using Clips = std::vector<std::shared_ptr<engine::AudioClip>>;

// A group of clips that play equally loud.
struct ClipsWithVolume {
  // From 0 to 1.
  float volume = 0;
  Clips value;

  RECORD(ClipsWithVolume, (volume), (value))
  RECORD_ATTRIBUTES(types::Required{})
};

// A clip and how loud it plays; null and 0 where there is none.
struct ClipWithVolume {
  std::shared_ptr<engine::AudioClip> clip;
  float volume = 0;
};

namespace AudioClipsUtils {

// Null when there is none.
std::shared_ptr<engine::AudioClip> GetRandomClip(const Clips& clips);
ClipWithVolume GetRandomClip(const ClipsWithVolume& clips);

}  // namespace AudioClipsUtils

struct Footstep {
  ESurfaceType surfaceType{};
  Clips clips;

  RECORD(Footstep, (surfaceType), (clips))
  RECORD_ATTRIBUTES(types::Required{})
};

struct InteractSound {
  ESoundFxType soundFxType = ESoundFxType::None;
  Clips clips;

  RECORD(InteractSound, (soundFxType), (clips))
  RECORD_ATTRIBUTES(types::Required{})
};

struct LandSound {
  ESurfaceType surfaceType{};
  Clips clips;

  RECORD(LandSound, (surfaceType), (clips))
  RECORD_ATTRIBUTES(types::Required{})
};

struct PlayerSound {
  Clips jumpClips;
  std::vector<LandSound> landSounds;

  RECORD(PlayerSound, (jumpClips), (landSounds))
  RECORD_ATTRIBUTES(types::Required{})
};

struct ZombieSound {
  Ai::EEnemyType enemyType{};
  ClipsWithVolume calm;
  ClipsWithVolume aggression;
  ClipsWithVolume impact;
  ClipsWithVolume death;
  ClipsWithVolume firstAttack;
  ClipsWithVolume secondAttack;

  RECORD(ZombieSound, (enemyType), (calm), (aggression), (impact), (death), (firstAttack), (secondAttack))
  RECORD_ATTRIBUTES(types::Required{})
};

// A sound without clips is null in all of these.
struct IFootstepSoundBase {
  virtual ~IFootstepSoundBase() = default;
  virtual std::shared_ptr<engine::AudioClip> GetRandomPlayerStepClip(ESurfaceType surface) = 0;
  virtual std::shared_ptr<engine::AudioClip> GetRandomZombieStepClip(ESurfaceType surface) = 0;
};

struct IInteractSoundBase {
  virtual ~IInteractSoundBase() = default;
  virtual std::shared_ptr<engine::AudioClip> GetRandomClip(ESoundFxType sound) const = 0;
};

struct IPlayerSoundBase {
  virtual ~IPlayerSoundBase() = default;
  virtual std::shared_ptr<engine::AudioClip> GetRandomJump() const = 0;
  virtual std::shared_ptr<engine::AudioClip> GetRandomLand(ESurfaceType surface) const = 0;
};

struct IZombieSoundBase {
  virtual ~IZombieSoundBase() = default;
  virtual ClipWithVolume GetRandomCalm(Ai::EEnemyType enemy) const = 0;
  virtual ClipWithVolume GetRandomAggression(Ai::EEnemyType enemy) const = 0;
  virtual ClipWithVolume GetRandomImpact(Ai::EEnemyType enemy) const = 0;
  virtual ClipWithVolume GetRandomDeath(Ai::EEnemyType enemy) const = 0;
  virtual ClipWithVolume GetRandomFirstAttack(Ai::EEnemyType enemy) const = 0;
  virtual ClipWithVolume GetRandomSecondAttack(Ai::EEnemyType enemy) const = 0;
};

}  // namespace Db::Sound
