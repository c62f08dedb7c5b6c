#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/db/enums/enemies.h"
#include "core/utils/random.h"
#include "engine/assets.h"
#include "engine/human_bone.h"
#include "types/maths.h"
#include "types/record.h"

class GameEntity;

namespace Db::Ai::Attack {

struct AiAttackData {
  // Says which of the two cooldowns it uses.
  EAttackType attackType = EAttackType::First;
  float MaxDistance = 0;
  // How far the target may be off the enemy's facing when it begins to attack, and when the blow lands.
  float AttackAngle = 0;
  float AttackHitAngle = 0;
  float ConstructionMultiplier = 0;
  float CriticalDamageMultiplier = 0;
  float AttackCooldown = 0;
  // Both from 0 to 1.
  float CriticalStrikeProbability = 0;
  float DebuffProbability = 0;
  MvUtils::Range Damage;

  RECORD(AiAttackData, (attackType), (MaxDistance), (AttackAngle), (AttackHitAngle), (ConstructionMultiplier),
         (CriticalDamageMultiplier), (AttackCooldown), (CriticalStrikeProbability), (DebuffProbability),
         (Damage))
};

}  // namespace Db::Ai::Attack

namespace Db::Ai {

// What an enemy is capable of in one of its lives.
struct AiPhaseSettingsVo {
  float MaxHealth = 0;
  float Speed = 0;
  float SpeedNearDeath = 0;
  // What crippled legs take off the speed.
  float DamagedLegsSpeedPenalty = 0;
  // Seconds that it lies still before the next life.
  float TimeBeforeWake = 0;
  Attack::AiAttackData FirstAttack;
  Attack::AiAttackData SecondAttack;

  RECORD(AiPhaseSettingsVo, (MaxHealth), (Speed), (SpeedNearDeath), (DamagedLegsSpeedPenalty),
         (TimeBeforeWake), (FirstAttack), (SecondAttack))
};

struct ZombieSettingsVo {
  EEnemyType enemyType{};
  std::string enemyName;
  float appearNoise = 0;
  float waitTargetAvailableTime = 0;
  float armor = 0;
  float torsoDamageMultiplier = 0;
  float headDamageMultiplier = 0;
  float handsDamageMultiplier = 0;
  float legsDamageMultiplier = 0;
  float legsMaxHealth = 0;
  float lookHeight = 0;
  float passiveDetectionRadius = 0;
  float aggressiveDetectionRadius = 0;
  float lookAngle = 0;
  // From 0 to 1.
  float idleChance = 0;
  float legsRecoveryTimeS = 0;
  bool canRun = false;
  bool canScream = false;
  MvUtils::Range wanderRange;
  // In seconds.
  MvUtils::Range idleRange;
  // One for each life, but each life after the first goes by the phase before its own: the first, the first,
  // the second and so on.
  std::vector<AiPhaseSettingsVo> phaseSettings;

  // How often it can rise again.
  float MaxWakeCount() const { return static_cast<float>(phaseSettings.size()) - 1; }
  // By how often the enemy has risen; an error when that is more than it can.
  const AiPhaseSettingsVo& GetCurrentPhaseSettings(const GameEntity& enemy) const;
  float GetDamageMultiplier(EHitboxHitInfo hit) const;

  RECORD(ZombieSettingsVo, (enemyType, types::Required{}), (enemyName), (appearNoise),
         (waitTargetAvailableTime), (armor), (torsoDamageMultiplier), (headDamageMultiplier),
         (handsDamageMultiplier), (legsDamageMultiplier), (legsMaxHealth), (lookHeight),
         (passiveDetectionRadius), (aggressiveDetectionRadius), (lookAngle), (idleChance),
         (legsRecoveryTimeS), (canRun), (canScream), (wanderRange), (idleRange),
         (phaseSettings, types::Required{}))
};

struct IZombieSettingsBase {
  virtual ~IZombieSettingsBase() = default;
  virtual const std::vector<ZombieSettingsVo>& Settings() const = 0;
  // An error for a type without settings.
  virtual const ZombieSettingsVo& Get(EEnemyType type) const = 0;
};

// A sphere and a box in the space of their bone.
struct HeadHitboxData {
  types::Vector3 center;
  float radius = 0;

  RECORD(HeadHitboxData, (center), (radius))
};

struct BodyHitboxData {
  types::Vector3 center;
  types::Vector3 size;

  RECORD(BodyHitboxData, (center), (size))
};

// Where shots can hit enemies. What is missing is an error.
struct IAiHitboxSettingsBase {
  virtual ~IAiHitboxSettingsBase() = default;
  virtual const HeadHitboxData& GetHeadData(EEnemyType type) const = 0;
  // Left and right share their box; the head has none.
  virtual const BodyHitboxData& GetBodyData(EEnemyType type, engine::HumanBone bone) const = 0;
};

// The looks that a type of enemy can have: templates with a model view.
struct ModelViews {
  EEnemyType enemyType{};
  std::vector<std::shared_ptr<engine::Template>> views;

  RECORD(ModelViews, (enemyType, types::Required{}), (views))
};

struct IEnemyModelViewBase {
  virtual ~IEnemyModelViewBase() = default;
  virtual const std::vector<Ai::ModelViews>& ModelViews() const = 0;
};

}  // namespace Db::Ai
