// How a blow and a shot begin, and what they strike.

#include "actions/attack/attack_strategy.h"
#include "actions/attack/refill.h"
#include "actions/attack/registration.h"
#include "actions/attack/weapon_service.h"
#include "actions/player_attack_service.h"
#include "core/db/items/weapons.h"
#include "core/utils/scene/layers.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/weapon_component.h"
#include "game_model/generated/weapon_shot_infos_component.h"
#include "inject/container.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"

namespace {

using namespace Game::Services::Attack;
using Db::Weapons::EWeaponAttackType;
using Db::Weapons::WeaponVo;
using Ecs::Game::Components::Weapon::WeaponShotInfosComponent;
using Ecs::Utils::ShotInfo;
using Game::Services::Weapon::IWeaponService;
using Shots = std::vector<ShotInfo>;

// No further attack begins while the countdown runs.
void Reload(GameEntity& weapon) { weapon.ReplaceCountdown(weapon.weapon().Value->ReloadTimeSec); }

// Starts a blow: the countdown begins and the player is marked as attacking. Nothing is struck
// here; that is left to the executing strategy, which runs when the blow lands.
class MeleeBeginAttackStrategy final : public Implements<IBeginAttackStrategy> {
 public:
  INJECT(MeleeBeginAttackStrategy(GameContext& game)) : game_(game) {}

  EWeaponAttackType AttackType() const override { return EWeaponAttackType::Melee; }
  void BeginAttack(GameEntity& weapon) override {
    Reload(weapon);
    // The countdown has already started by now, so the weapon reloads even when there is no player
    // to mark.
    if (GameEntity* player = game_.playerEntity()) player->isMeleeAttacking(true);
  }

 private:
  const GameContext& game_;
};

class RangeBeginAttackStrategy final : public Implements<IBeginAttackStrategy> {
 public:
  EWeaponAttackType AttackType() const override { return EWeaponAttackType::Range; }
  void BeginAttack(GameEntity& weapon) override { Reload(weapon); }
};

// Holds the steps that both kinds of attack share, while the derived classes decide their order
// and what wears the weapon. CastShots has to come first, since the hit is worked out from the
// list it returns.
class AExecuteAttackStrategy : public Implements<IExecuteAttackStrategy> {
 protected:
  AExecuteAttackStrategy(ContainerActionContext& requests, IPlayerAttackService& attacks,
                         IWeaponService& weapons, int layerMask)
      : attacks_(attacks), requests_(requests), weapons_(weapons), layerMask_(layerMask) {}

  // The weapon keeps them, for its effects and its crosshair.
  const Shots& CastShots(GameEntity& weapon) {
    // This refers to the service's own list, which the next call overwrites. Callers may use it
    // until their attack is done but must not keep it; the weapon gets a copy for that reason.
    const Shots& shots = weapons_.CreateShotInfos(*weapon.weapon().Value, layerMask_);
    // Replacing the component, even with equal shots, is what wakes the systems that react to
    // WeaponShotInfos.
    Refill<WeaponShotInfosComponent>(weapon, GameComponentsLookup::WeaponShotInfos,
                                     [&](WeaponShotInfosComponent& kept) { kept.Value = shots; });
    return shots;
  }

  // Empty in two cases: the shot struck nothing, or what it struck is no target for the attack
  // service.
  std::optional<StruckTarget> TargetOf(const ShotInfo& shot) {
    return shot.InteractedInfo ? attacks_.TryGetTargetFromInfo(*shot.InteractedInfo) : std::nullopt;
  }

  void Wear(const GameEntity& weapon) { ChangeItemDurability(requests_, weapon.uid().Value, -1); }

  // Call it only with a target set, because the pointer is followed without a check. The target
  // gets all the shots of the attack, also those that missed it.
  void Deal(const GameEntity& weapon, const SuccessfulHit& hit, const Shots& shots) {
    attacks_.InteractTarget(*hit.Target, shots);
    attacks_.ApplyDamage(weapon, hit);
  }

  IPlayerAttackService& attacks_;

 private:
  ContainerActionContext& requests_;
  IWeaponService& weapons_;
  int layerMask_;
};

// A blow stops at an enemy's body as a whole. One into the air costs nothing.
class MeleeExecuteAttackStrategy final : public AExecuteAttackStrategy {
 public:
  INJECT(MeleeExecuteAttackStrategy(ContainerActionContext& requests, IPlayerAttackService& attacks,
                                    IWeaponService& weapons))
      : AExecuteAttackStrategy(requests, attacks, weapons, Utils::LayerMasks::InteractableAndAi()) {}

  EWeaponAttackType AttackType() const override { return EWeaponAttackType::Melee; }

  void ExecuteAttack(GameEntity& weapon) override {
    const Shots& shots = CastShots(weapon);
    // Checked before front() is read, which an empty list would not allow. The shots are on the
    // weapon by then, so they stay there even when this throws.
    if (shots.size() != 1) throw types::Error("[MeleeExecuteAttackStrategy] melee should have one shot info");
    const SuccessfulHit hit = CalculateHit(shots.front());
    // Leaving before Wear is what makes a miss free, and a blow against something that is no
    // target counts as a miss too.
    if (!hit.Target) return;
    Wear(weapon);
    Deal(weapon, hit, shots);
  }

 private:
  SuccessfulHit CalculateHit(const ShotInfo& shot) {
    const auto target = TargetOf(shot);
    if (!target) return {};
    return {target->Entity, attacks_.HandleMeleeDamage(shot.ShotDamage, *target->Entity)};
  }
};

// A bullet passes through an enemy's body collider and strikes one of his parts.
class RangeExecuteAttackStrategy final : public AExecuteAttackStrategy {
 public:
  INJECT(RangeExecuteAttackStrategy(ContainerActionContext& requests, IPlayerAttackService& attacks,
                                    IWeaponService& weapons))
      : AExecuteAttackStrategy(requests, attacks, weapons, GetLayerMask()) {}

  EWeaponAttackType AttackType() const override { return EWeaponAttackType::Range; }

  void ExecuteAttack(GameEntity& weapon) override {
    const Shots& shots = CastShots(weapon);
    // Comes before the hit is known, so a shot that misses also costs durability. It is one point
    // for the whole shot, however many pellets it has.
    Wear(weapon);
    const SuccessfulHit hit = CalculateHit(shots, *weapon.weapon().Value);
    if (hit.Target) Deal(weapon, hit, shots);
  }

 private:
  static int GetLayerMask() {
    using namespace Utils::Layers;
    // The shifts bind tighter than the bars, so three single bits are joined and then inverted. If
    // the layers were 3, 6 and 2, the bits 8, 64 and 4 would make 76, and the mask would let
    // through all layers except those three.
    return ~(1 << PlayerLayer() | 1 << AiLayer() | 1 << IgnoreRaycastLayer());
  }

  // What all pellets deal, to whomever, goes to the target of the first that found one.
  SuccessfulHit CalculateHit(const Shots& shots, const WeaponVo& weapon) {
    SuccessfulHit hit;
    for (const ShotInfo& shot : shots) {
      const auto target = TargetOf(shot);
      if (!target) continue;
      // If the first of three pellets misses, the second deals 10 to one enemy and the third 15 to
      // another, the result is 25 for the enemy of the second pellet.
      hit.Damage += DamageOf(shot, weapon, *target);
      if (!hit.Target) hit.Target = target->Entity;
    }
    return hit;
  }

  float DamageOf(const ShotInfo& shot, const WeaponVo& weapon, const StruckTarget& target) {
    // A target not struck through a hitbox takes the plain damage of the shot, and the weapon's
    // figures play no part.
    if (!target.ThroughHitbox) return shot.ShotDamage;
    // InteractedInfo can be read unchecked here, because TargetOf gives a target only for a shot
    // that has it.
    const auto hitbox = attacks_.HitboxInfoByLayer(shot.InteractedInfo->Transform->layer());
    return attacks_.HandleRangedDamage(shot.ShotDamage, weapon, *target.Entity, hitbox);
  }
};

}  // namespace

// The attack systems receive these as lists and pick from them by the number of the attack type. A
// new type therefore needs both a beginning and an executing strategy bound here.
void Modules::Actions::Attack::BindStrategies(inject::Container& container) {
  container.BindInterfaces<MeleeBeginAttackStrategy>().Single();
  container.BindInterfaces<RangeBeginAttackStrategy>().Single();
  container.BindInterfaces<MeleeExecuteAttackStrategy>().Single();
  container.BindInterfaces<RangeExecuteAttackStrategy>().Single();
}
