/*
 * Finds the settings of an enemy type and narrows them down: to a phase by how often the enemy has
 * woken, to a damage multiplier by the part that was hit, or to a hitbox by the bone. The switches
 * and the phase lookup throw on a value they have no entry for, so callers get no silent default.
 */
#include "core/db/tables/enemies.h"

#include "core/db/find.h"
#include "game_model/generated/ai_wake_count_component.h"
#include "game_model/generated/game_entity.h"

namespace Db::Ai {

// The wake count is itself the index: with three phases, 0, 1 and 2 are valid and 3 throws.
const AiPhaseSettingsVo& ZombieSettingsVo::GetCurrentPhaseSettings(const GameEntity& enemy) const {
  const int wakeCount = enemy.aiWakeCount().Value;
  // This has to come before the indexing, which does no check of its own. std::ssize is signed, so
  // a negative count is not turned into a large unsigned one.
  if (wakeCount < 0 || wakeCount >= std::ssize(phaseSettings_))
    throw types::Error("[ZombieSettingsBase] no phase settings, index out of range");
  return phaseSettings_[wakeCount];
}

float ZombieSettingsVo::GetDamageMultiplier(EHitboxHitInfo hit) const {
  switch (hit) {
    // A hit on no particular part leaves the damage as it is.
    case EHitboxHitInfo::None:
      return 1;
    case EHitboxHitInfo::Head:
      return headDamageMultiplier_;
    case EHitboxHitInfo::Torso:
      return torsoDamageMultiplier_;
    case EHitboxHitInfo::Leg:
      return legsDamageMultiplier_;
    case EHitboxHitInfo::Hand:
      return handsDamageMultiplier_;
  }
  throw types::Error("No multiplier for " + types::EnumName(hit));
}

namespace Impl {

const ZombieSettingsVo& ZombieSettingsBase::Get(EEnemyType type) const {
  // The qualifier is needed, since the member Get hides the free function of that name.
  return Db::Get(settings, &ZombieSettingsVo::EnemyType, type,
                 "[ZombieSettingsBase] Cannot find settings for enemy type: ");
}

const HeadHitboxData& AiHitboxSettingsBase::GetHeadData(EEnemyType type) const {
  return Get(settings, &HitboxSettingsVo::enemyType, type, "No head data for enemyType ").head;
}

const BodyHitboxData& AiHitboxSettingsBase::GetBodyData(EEnemyType type, engine::HumanBone bone) const {
  const HitboxSettingsVo& found =
      Get(settings, &HitboxSettingsVo::enemyType, type, "No body data for enemyType ");
  switch (bone) {
    using enum engine::HumanBone;
    case Spine:
      return found.spine;
    // Left and right limbs share one entry.
    case LeftUpperArm:
    case RightUpperArm:
      return found.upperArm;
    case LeftLowerArm:
    case RightLowerArm:
      return found.lowerArm;
    case LeftHand:
    case RightHand:
      return found.hand;
    case LeftUpperLeg:
    case RightUpperLeg:
      return found.upperLeg;
    case LeftLowerLeg:
    case RightLowerLeg:
      return found.lowerLeg;
    case LeftFoot:
    case RightFoot:
      return found.foot;
    // The head has data of another type, which GetHeadData returns, so asking for it here ends in
    // the exception below.
    case Head:
      break;
  }
  throw types::Error("No body data for boneType " + types::EnumName(bone));
}

}  // namespace Impl
}  // namespace Db::Ai
