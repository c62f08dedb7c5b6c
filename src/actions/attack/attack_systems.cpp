// Leads the player's attack through the frame, shows it, and keeps his weapon at hand.

#include "actions/attack/attack_strategy.h"
#include "actions/attack/registration.h"
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/attack_component.h"
#include "actions/interact_parameters.h"
#include "actions/player_state.h"
#include "core/binding/system_registry.h"
#include "core/db/items/weapons.h"
#include "core/systems/request_system.h"
#include "engine/device/device.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/interact_info_component.h"
#include "game_model/generated/weapon_component.h"
#include "game_model/generated/weapon_shot_infos_component.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/stacks.h"
#include "presentation/camera_holders.h"
#include "presentation/effects/fx_view.h"
#include "presentation/linked_entity_repository.h"
#include "ui/weapon_crosshair_handler.h"

namespace {

using namespace Ecs::Utils;
using namespace Game::Services::Attack;
using Db::Fx::Impl::FxType;
using Db::Weapons::EWeaponAttackType;
using Game::Models::Camera::IPlayerCameraHolder;
using Game::Ui::Interact::IWeaponCrosshairHandler;
using Game::Utils::Pools::IFxRepository;

bool IsRanged(const GameEntity& weapon) {
  return weapon.weapon().Value->AttackType == EWeaponAttackType::Range;
}

template <class Strategy>
Strategy& StrategyFor(const std::vector<Strategy*>& sorted, const GameEntity& weapon) {
  // The place in the list stands for the type only while there are no gaps or duplicates and the
  // numbers start at 0. Were the strategy for type 0 missing, the one for type 1 would move to
  // place 0, and at(1) would throw.
  return *sorted.at(static_cast<std::size_t>(weapon.weapon().Value->AttackType));
}

// --- the weapon at hand

// Offers the weapon, or nothing. The interacting filters come later, and put the object in sight in its
// place.
class PlayerWeaponInteractSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(PlayerWeaponInteractSystem(GameContext& game)) : game_(game) {}

  void Execute() override {
    const GameEntity* weapon = FindHeldWeapon(game_);
    // The offer is replaced by an empty one rather than removed. EquipWeaponIfNoInteractSystem
    // reacts to this component and looks for just such an empty value.
    if (!weapon) return game_.ReplaceInteractInfo(std::nullopt);
    const WeaponInteractParameters state(ReloadShare(*weapon), weapon->weapon().Value->type,
                                         DurabilityShare(*weapon));
    game_.ReplaceInteractInfo(InfoOf(Db::Icons::InteractType::Weapon, state));
  }

 private:
  static float ReloadShare(const GameEntity& weapon) {
    // BeginAttack sets the countdown to the full reload time, so the share starts at 1. With 0.5
    // seconds left of 2 it is 0.25, and without a countdown it is 0.
    return weapon.hasCountdown() ? weapon.countdown().CurrentTimeS / weapon.weapon().Value->ReloadTimeSec : 0;
  }

  GameContext& game_;
};

// The equipped weapon takes the place of a tool as soon as nothing is on offer.
class EquipWeaponIfNoInteractSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(EquipWeaponIfNoInteractSystem(GameContext& game, ContainerContext& containers,
                                       ContainerItemContext& items, ActionContext& actions))
      : AAddedSystem(game, GameMatcher::InteractInfo()),
        game_(game),
        containers_(containers),
        items_(items),
        actions_(actions) {}

 private:
  void OnAdded(GameEntity& offer) override {
    const GameEntity* player = game_.playerEntity();
    // Replacing the offer wakes this system whatever the new value is, so offers that hold
    // something are turned away here.
    if (offer.interactInfo().Value || !player) return;
    const auto* weapon = FindEquippedItem(containers_, items_, Db::Objects::EEquipmentType::Weapon);
    // Without the check of his hands, an empty offer would ask again for a weapon that the player
    // is already holding.
    if (weapon && !Game::Models::Container::IsInHands(*player, *weapon)) {
      // Only a request is made here, and the weapon is not yet in his hands when this returns.
      actions_.CreateEntity()->AddEquipItem(weapon->uid().Value);
    }
  }

  const GameContext& game_;
  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  ActionContext& actions_;
};

// --- the two steps; either is dropped when the weapon has left the player's hands meanwhile

class PlayerBeginAttackSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(PlayerBeginAttackSystem(ActionContext& actions, GameContext& game,
                                 std::vector<IBeginAttackStrategy*> strategies))
      : ARequestSystem(actions, ActionMatcher::Attack()),
        game_(game),
        strategies_(SortByAttackType(std::move(strategies))) {}

 private:
  void CarryOut(ActionEntity& command) override {
    GameEntity* weapon = GetEntityWithUid(game_, command.attack().WeaponUid);
    // The uid may belong to an entity that is gone or is no weapon. Both have to be ruled out
    // first, since StrategyFor reads the weapon component to choose the strategy.
    if (weapon && weapon->hasWeapon()) StrategyFor(strategies_, *weapon).BeginAttack(*weapon);
  }

  const GameContext& game_;
  std::vector<IBeginAttackStrategy*> strategies_;
};

// Carries out the attack once the flag appears on the player. Unlike the beginning, which names
// its weapon by uid, this step takes whichever weapon is held at that moment.
class PlayerExecuteAttackSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(PlayerExecuteAttackSystem(GameContext& game, std::vector<IExecuteAttackStrategy*> strategies))
      : AAddedSystem(game, GameMatcher::PlayerExecuteAttack()),
        game_(game),
        strategies_(SortByAttackType(std::move(strategies))) {}

 private:
  void OnAdded(GameEntity& attacker) override {
    if (!attacker.isPlayer()) return;
    // Cleared before anything else can end the method, so the flag is used up even when no weapon
    // is held. If it stayed set, the next attack could not add it again and would go unnoticed.
    attacker.isPlayerExecuteAttack(false);
    if (GameEntity* weapon = FindHeldWeapon(game_)) StrategyFor(strategies_, *weapon).ExecuteAttack(*weapon);
  }

  const GameContext& game_;
  std::vector<IExecuteAttackStrategy*> strategies_;
};

// --- what shows of it

class AWeaponShotsSystem : public AAddedSystem<GameEntity> {
 protected:
  explicit AWeaponShotsSystem(GameContext& game)
      : AAddedSystem(game, GameMatcher::WeaponShotInfos()), game_(game) {}

  // Called only for an entity that has a weapon and while there is a player, so overrides may read
  // both without checking.
  virtual void OnShots(const GameEntity& weapon, const std::vector<ShotInfo>& shots) = 0;

  GameContext& game_;

 private:
  void OnAdded(GameEntity& weapon) final {
    if (weapon.hasWeapon() && game_.playerEntity()) OnShots(weapon, weapon.weaponShotInfos().Value);
  }
};

// Shows a ranged shot in up to three ways: a mark on the player, an impact where a pellet struck,
// and a tracer flying there from the muzzle.
class AttackFxSystem final : public AWeaponShotsSystem {
 public:
  INJECT(AttackFxSystem(GameContext& game, IFxRepository& effects, IPlayerCameraHolder& cameraHolder))
      : AWeaponShotsSystem(game), effects_(effects), cameraHolder_(cameraHolder) {}

 private:
  // In metres per second.
  static constexpr float ProjectileSpeed = 200;
  // In seconds; a shorter flight is not shown.
  static constexpr float MinProjectileLifeTime = 0.1f;

  void OnShots(const GameEntity& weapon, const std::vector<ShotInfo>& shots) override {
    if (!IsRanged(weapon)) return;
    for (const ShotInfo& shot : shots) {
      // Set before the check below, so a shot into the air marks the player as well. Further
      // pellets set the same flag again, which changes nothing, and AttackCleanupSystem takes it
      // back.
      game_.playerEntity()->isPlayerShot(true);
      if (!shot.InteractedInfo) continue;
      ShowImpact(weapon, *shot.InteractedInfo);
      ShowTracer(*shot.InteractedInfo);
    }
  }

  void ShowImpact(const GameEntity& weapon, const InteractedInfo& hit) {
    const bool big = weapon.objectType().Value == Db::EObjectType::Ak47;
    engine::SceneObject& impact =
        effects_.GetItem(big ? FxType::AttackImpactBig : FxType::AttackImpactMedium)->object();
    // The effect comes from a repository, so its place and direction are set anew at each impact.
    impact.position(hit.HitPoint);
    impact.forward(hit.HitNormal);
  }

  void ShowTracer(const InteractedInfo& hit) {
    // At 200 metres per second, 10 metres take 0.05 seconds and show no tracer, while 30 metres
    // take 0.15 and do.
    const float lifeTime = hit.Distance / ProjectileSpeed;
    const engine::SceneObject* muzzle = cameraHolder_.GetProjectilePlace();
    // Checked before an effect is taken and an entity made, so nothing has to be given back when
    // there is no tracer.
    if (lifeTime < MinProjectileLifeTime || !muzzle) return;

    const auto view = effects_.GetItem(FxType::ProjectileMedium);
    GameEntity* tracer = game_.CreateEntity();
    tracer->AddProjectile(view);
    view->Link(tracer, game_);
    tracer->AddPosition(muzzle->position());
    // The flight is aimed from the muzzle, where the tracer starts, and not along the ray of the
    // shot, which was cast from the camera.
    tracer->AddRotation(types::Quaternion::LookRotation((hit.HitPoint - muzzle->position()).Normalized()));
    // A moment on the real-time clock, not a span: a flight of 0.15 seconds begun at 100 ends at
    // 100.15. Whatever compares against it has to read the same clock.
    tracer->AddDeathTime(static_cast<float>(engine::Device::Current().clock().realtimeSinceStartup()) +
                         lifeTime);
    tracer->AddSpeed(ProjectileSpeed);
  }

  IFxRepository& effects_;
  const IPlayerCameraHolder& cameraHolder_;
};

class WeaponCrosshairSystem final : public AWeaponShotsSystem {
 public:
  INJECT(WeaponCrosshairSystem(GameContext& game, ILinkedEntityRepository& repository,
                               IWeaponCrosshairHandler& crosshair))
      : AWeaponShotsSystem(game), repository_(repository), crosshair_(crosshair) {}

 private:
  void OnShots(const GameEntity& weapon, const std::vector<ShotInfo>& shots) override {
    // The whole list counts as one hit at most, however many pellets struck something.
    if (std::ranges::any_of(shots, [&](const ShotInfo& shot) { return StruckEnemyOrObject(shot); }))
      crosshair_.OnHit();
    if (IsRanged(weapon)) crosshair_.OnShoot();
  }

  bool StruckEnemyOrObject(const ShotInfo& shot) const {
    // A shot may have struck nothing, or a collider with no linked entity, such as one whose hash
    // is -1. Neither counts as a hit on the crosshair.
    const GameEntity* struck =
        shot.InteractedInfo ? repository_.TryGet(shot.InteractedInfo->ObjectHash) : nullptr;
    return struck && (struck->isAi() || struck->hasObjectType());
  }

  const ILinkedEntityRepository& repository_;
  IWeaponCrosshairHandler& crosshair_;
};

// Ends the mark that AttackFxSystem puts on the player, so that the next shot can raise it afresh.
class AttackCleanupSystem final : public Implements<ecs::ICleanupSystem> {
 public:
  INJECT(AttackCleanupSystem(GameContext& game)) : game_(game) {}

  // On the entity: clearing the flag through the context would destroy the player.
  void Cleanup() override {
    if (GameEntity* shooter = game_.playerShotEntity()) shooter->isPlayerShot(false);
  }

 private:
  const GameContext& game_;
};

}  // namespace

void Modules::Actions::Attack::RegisterSystems(SystemRegistry& registry) {
  // Listed along the path of an attack: the offer and the weapon in hand, the beginning, the
  // execution that fills the shot list, then the effects and crosshair that read it, and last the
  // cleanup.
  registry.Add<PlayerWeaponInteractSystem, EquipWeaponIfNoInteractSystem, PlayerBeginAttackSystem,
               PlayerExecuteAttackSystem, AttackFxSystem, WeaponCrosshairSystem, AttackCleanupSystem>();
}
