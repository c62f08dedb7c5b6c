#pragma once

#include <optional>
#include <vector>

#include "actions/hits.h"
#include "core/values/enemies.h"

class GameEntity;

namespace Db::Weapons {
struct WeaponVo;
}

namespace Game::Services::Attack {

// What an attack does, and to whom.
struct SuccessfulHit {
  GameEntity* Target = nullptr;
  // Not yet rounded.
  float Damage = 0;
};

// Whom a struck collider belongs to.
struct StruckTarget {
  GameEntity* Entity = nullptr;
  // The collider is one of a body part, not the view's own.
  bool ThroughHitbox = false;
};

// The rules of the damage that the player deals.
struct IPlayerAttackService {
  virtual ~IPlayerAttackService() = default;
  // What a shot at that part of an enemy deals. One at a leg takes as much from the legs' health.
  virtual float HandleRangedDamage(float damage, const ::Db::Weapons::WeaponVo& weapon,
                                   const GameEntity& target, ::Db::Ai::EHitboxHitInfo hitbox) = 0;
  // What a blow deals: more when the player sneaks up on an enemy that is after nobody.
  virtual float HandleMeleeDamage(float damage, const GameEntity& target) = 0;
  // Nothing when the collider belongs to no entity, or to one that is not Aimable.
  virtual std::optional<StruckTarget> TryGetTargetFromInfo(const ::Ecs::Utils::InteractedInfo& info) = 0;
  // None for a layer that is no body part's.
  virtual ::Db::Ai::EHitboxHitInfo HitboxInfoByLayer(int layer) = 0;
  // Asks for the change of health and tells the screens, in the name of the weapon's owner.
  virtual void ApplyDamage(const GameEntity& weapon, const SuccessfulHit& hit) = 0;
  // Marks the target as Interacted for this frame, with the places that all shots struck.
  virtual void InteractTarget(GameEntity& target, const std::vector<::Ecs::Utils::ShotInfo>& shots) = 0;
};

}  // namespace Game::Services::Attack
