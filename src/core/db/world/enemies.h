#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/utils/random/random.h"
#include "core/values/enemies.h"
#include "engine/animation/human_bone.h"
#include "engine/content/assets.h"
#include "types/field_limits.h"
#include "types/maths.h"
#include "types/record.h"

class GameEntity;

namespace Db::Ai::Attack {

struct AiAttackData {
  // Says which of the two cooldowns it uses.
  EAttackType attackType{};
  float MaxDistance = 0;
  // How far the target may be off the enemy's facing when it begins to attack, and when the blow lands.
  float AttackAngle = 0;
  float AttackHitAngle = 0;
  float ConstructionMultiplier = 0;
  float CriticalDamageMultiplier = 0;
  float AttackCooldown = 0;
  // Both from 0 to 1.
  float CriticalStrikeProbability = 0;
  // The game itself does not read this.
  float DebuffProbability = 0;
  MvUtils::Range Damage;

  RECORD(AiAttackData, (attackType, types::Required{}), (MaxDistance), (AttackAngle), (AttackHitAngle),
         (ConstructionMultiplier), (CriticalDamageMultiplier), (AttackCooldown), (CriticalStrikeProbability),
         (DebuffProbability), (Damage))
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

// What a type of enemy notices, stands and does.
class ZombieSettingsVo {
 public:
  EEnemyType EnemyType() const { return enemyType_; }
  const std::string& Name() const { return enemyName_; }
  // The game itself does not read these two.
  float AppearNoise() const { return appearNoise_; }
  float WaitTargetAvailableTime() const { return waitTargetAvailableTime_; }
  float Armor() const { return armor_; }
  float TorsoDamageMultiplier() const { return torsoDamageMultiplier_; }
  float HeadDamageMultiplier() const { return headDamageMultiplier_; }
  float HandsDamageMultiplier() const { return handsDamageMultiplier_; }
  float LegsDamageMultiplier() const { return legsDamageMultiplier_; }
  float LegsMaxHealth() const { return legsMaxHealth_; }
  float LookHeight() const { return lookHeight_; }
  float PassiveDetectionRadius() const { return passiveDetectionRadius_; }
  float AggressiveDetectionRadius() const { return aggressiveDetectionRadius_; }
  // In degrees. The game itself does not read this: its trees lack the task that does.
  float LookAngle() const { return lookAngle_; }
  // From 0 to 1. The game itself does not read this: its trees lack the task that does.
  float IdleChance() const { return idleChance_; }
  float LegsRecoveryTimeS() const { return legsRecoveryTimeS_; }
  // The game itself does not read these two.
  bool CanRun() const { return canRun_; }
  bool CanScream() const { return canScream_; }
  // The game itself does not read this: its trees lack the task that does.
  MvUtils::Range WanderRange() const { return wanderRange_; }
  // In seconds. The game itself does not read this: its trees lack the task that does.
  MvUtils::Range IdleRange() const { return idleRange_; }
  // One for each life. An enemy takes on its next phase when it falls, before it counts as risen, so its
  // lives go by the first phase, the first again, the second and so on: the last only adds a life.
  const std::vector<AiPhaseSettingsVo>& PhaseSettings() const { return phaseSettings_; }

  // How often it can rise again.
  float MaxWakeCount() const { return static_cast<float>(phaseSettings_.size()) - 1; }
  // By how often the enemy has risen; an error when that is more than it can.
  const AiPhaseSettingsVo& GetCurrentPhaseSettings(const GameEntity& enemy) const;
  float GetDamageMultiplier(EHitboxHitInfo hit) const;

 private:
  EEnemyType enemyType_{};
  std::string enemyName_;
  float appearNoise_ = 0;
  float waitTargetAvailableTime_ = 0;
  float armor_ = 0;
  float torsoDamageMultiplier_ = 0;
  float headDamageMultiplier_ = 0;
  float handsDamageMultiplier_ = 0;
  float legsDamageMultiplier_ = 0;
  float legsMaxHealth_ = 0;
  float lookHeight_ = 0;
  float passiveDetectionRadius_ = 0;
  float aggressiveDetectionRadius_ = 0;
  float lookAngle_ = 0;
  float idleChance_ = 0;
  float legsRecoveryTimeS_ = 0;
  bool canRun_ = false;
  bool canScream_ = false;
  MvUtils::Range wanderRange_;
  MvUtils::Range idleRange_;
  std::vector<AiPhaseSettingsVo> phaseSettings_;

  RECORD(ZombieSettingsVo, (enemyType_, types::Required{}), (enemyName_), (appearNoise_),
         (waitTargetAvailableTime_), (armor_), (torsoDamageMultiplier_), (headDamageMultiplier_),
         (handsDamageMultiplier_), (legsDamageMultiplier_), (legsMaxHealth_), (lookHeight_),
         (passiveDetectionRadius_), (aggressiveDetectionRadius_), (lookAngle_), (idleChance_),
         (legsRecoveryTimeS_), (canRun_), (canScream_), (wanderRange_), (idleRange_),
         (phaseSettings_, types::Required{}))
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

  RECORD(ModelViews, (enemyType, types::Required{}), (views, types::NotEmpty{}))
};

struct IEnemyModelViewBase {
  virtual ~IEnemyModelViewBase() = default;
  virtual const std::vector<Ai::ModelViews>& ModelViews() const = 0;
};

}  // namespace Db::Ai
