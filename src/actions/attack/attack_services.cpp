// The arithmetic of the player's attacks: his shots, whom they strike, and the damage.

#include "actions/attack/refill.h"
#include "actions/attack/registration.h"
#include "actions/attack/weapon_service.h"
#include "actions/player_attack_service.h"
#include "ai/body_parts_requests.h"
#include "ai/generated/body_parts_action_context.h"
#include "core/binding/resource_substitute.h"
#include "core/db/items/weapons.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/ray_casts.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/interacted_info_component.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/stealth_component.h"
#include "game_model/generated/uid_component.h"
#include "presentation/linked_entity_repository.h"
#include "survival/attribute_requests.h"
#include "survival/generated/attribute_action_context.h"
#include "types/numbers.h"
#include "ui/generated/signal_context.h"

namespace {

using namespace Game::Services::Attack;
using Db::Ai::EHitboxHitInfo;
using Db::Ai::IZombieSettingsBase;
using Db::Weapons::WeaponVo;
using Ecs::Game::Components::Interact::InteractedInfoComponent;
using Ecs::Utils::ILinkedEntityRepository;
using Ecs::Utils::InteractedInfo;
using Ecs::Utils::ShotInfo;
using Game::Services::Weapon::IWeaponService;
using Game::Utils::Raycast::IRayCastProvider;
using MvUtils::RandomProvider::IRandomProvider;

class WeaponService final : public Implements<IWeaponService> {
 public:
  INJECT(WeaponService(IRayCastProvider& rayCasts, IRandomProvider& random))
      : rayCasts_(rayCasts), random_(random) {}

  // The result refers to a list that the next call clears and fills again, so a caller who needs
  // it for longer must copy it. There is one entry for each pellet, hit or miss; a Count of 0
  // gives an empty list.
  const std::vector<ShotInfo>& CreateShotInfos(const WeaponVo& weapon, int layerMask) override {
    shots_.clear();
    for (int pellet = 0; pellet < weapon.Count; ++pellet) shots_.push_back(CreateShotInfo(weapon, layerMask));
    return shots_;
  }

  float CalculateCriticalDamage(const WeaponVo& weapon, float damage) override {
    // With a probability of 0.25, about a quarter of the draws fall below it and make the strike
    // critical. At 0, no draw can.
    const bool critical = weapon.CriticalStrikeProbability > random_.Range(0.0f, 1.0f);
    return critical ? damage * weapon.CriticalDamageMultiplier : damage;
  }

 private:
  // A spread of SpreadUnit lets a shot stray by up to UnitVariation metres for each metre that it flies.
  static constexpr float SpreadUnit = 1.5f;
  static constexpr float UnitVariation = 0.01f;

  ShotInfo CreateShotInfo(const WeaponVo& weapon, int layerMask) {
    ShotInfo shot;
    shot.ShotDirection = RandomShotDirection(weapon.Spread);
    shot.ShotDamage = weapon.Damage.Random(random_);
    // A miss within MaxAttackDistance leaves InteractedInfo empty, but the shot keeps its
    // direction and damage. InteractTarget later skips such shots.
    if (const auto struck = rayCasts_.GetHitObject(shot.ShotDirection, layerMask, weapon.MaxAttackDistance)) {
      const engine::RaycastHit& hit = struck->hit;
      shot.InteractedInfo =
          InteractedInfo{hit.point, hit.normal, hit.distance, struck->objectHash, &hit.object()};
    }
    return shot;
  }

  types::Vector3 RandomShotDirection(float spread) {
    // A spread of 3 gives up to 0.01 * 3 / 1.5 = 0.02 to either side, so a shot can be 1 metre off
    // on each axis after 50 metres.
    const auto variation = [&] { return random_.Range(-UnitVariation, UnitVariation) * spread / SpreadUnit; };
    // Two statements fix which draw is x and which is y.
    const float x = variation();
    const float y = variation();
    // The vector is not normalised: with z at 1, its length is a little over 1 as soon as the shot
    // strays.
    return {x, y, 1};
  }

  IRayCastProvider& rayCasts_;
  IRandomProvider& random_;
  std::vector<ShotInfo> shots_;
};

// Turns hits into targets, damage and requests. Lost health, of the body or the legs, goes out as
// requests in other contexts, and the damage signal likewise; only InteractTarget writes to the
// target itself. The service keeps no state between calls.
class PlayerAttackService final : public Implements<IPlayerAttackService> {
 public:
  INJECT(PlayerAttackService(GameContext& game, BodyPartsActionContext& bodyPartRequests,
                             AttributeActionContext& attributeRequests, SignalContext& signals,
                             IZombieSettingsBase& enemies, ILinkedEntityRepository& repository,
                             IWeaponService& weapons))
      : game_(game),
        bodyPartRequests_(bodyPartRequests),
        attributeRequests_(attributeRequests),
        signals_(signals),
        enemies_(enemies),
        repository_(repository),
        weapons_(weapons) {}

  float HandleRangedDamage(float damage, const WeaponVo& weapon, const GameEntity& target,
                           EHitboxHitInfo hitbox) override {
    // A construction can have a collider as deep in its view as an enemy's hitboxes lie.
    if (!target.hasEnemyType()) return damage;
    // The part's multiplier comes first, and a critical strike multiplies its result. With damage
    // 20, 0.5 for the part and 2 for a critical strike, a body hit deals 10, or 20 when critical.
    const float atPart = damage * enemies_.Get(target.enemyType().Value).GetDamageMultiplier(hitbox);
    // A hit on the head is critical without a draw.
    if (hitbox == EHitboxHitInfo::Head) return atPart * weapon.CriticalDamageMultiplier;
    const float dealt = weapons_.CalculateCriticalDamage(weapon, atPart);
    if (hitbox == EHitboxHitInfo::Leg) {
      // A leg hit costs the legs the same amount that is returned for the body. The request is
      // filed here, so calling this twice for one hit would hurt the legs twice.
      Ecs::BodyPartsAction::ChangeLegsHealth(bodyPartRequests_, target.uid().Value, -dealt);
    }
    return dealt;
  }

  float HandleMeleeDamage(float damage, const GameEntity& target) override {
    const GameEntity* player = game_.playerEntity();
    // The bonus needs a player in stealth mode and an enemy that has no target yet; otherwise the
    // damage stays as it was.
    if (!player || !player->isStealthMode() || target.hasTarget()) return damage;
    // At stealth 50 the factor is 2 + 50 / 100 = 2.5, so 10 damage becomes 25.
    return damage * (SneakAttackFactor + player->stealth().Value / FullStealth);
  }

  std::optional<StruckTarget> TryGetTargetFromInfo(const InteractedInfo& info) override {
    // The struck object may itself be an entity's view; only if it is not is it taken for a
    // hitbox. The flag tells the caller which of the two was found.
    StruckTarget target{repository_.TryGet(info.ObjectHash), false};
    if (!target.Entity) target = {OwnerOfHitbox(info.Transform.Get()), true};
    // Without an owner the entity is still null here, so an unknown object and one that cannot be
    // aimed at give the same empty result.
    if (!target.Entity || !target.Entity->isAimable()) return std::nullopt;
    return target;
  }

  EHitboxHitInfo HitboxInfoByLayer(int layer) override {
    using namespace Utils::Layers;
    if (layer == ZombieHeadLayer()) return EHitboxHitInfo::Head;
    if (layer == ZombieTorsoLayer()) return EHitboxHitInfo::Torso;
    if (layer == ZombieHandLayer()) return EHitboxHitInfo::Hand;
    if (layer == ZombieLegLayer()) return EHitboxHitInfo::Leg;
    // HandleRangedDamage treats None like a torso or a hand: it asks for a multiplier and draws
    // for a critical strike.
    return EHitboxHitInfo::None;
  }

  void ApplyDamage(const GameEntity& weapon, const SuccessfulHit& hit) override {
    // Health and signal get the same whole number: 12.4 becomes 12, and 0.4 becomes 0, which is
    // still filed.
    const auto damage = static_cast<float>(types::RoundToInt(hit.Damage));
    const Uid target = hit.Target->uid().Value;
    Ecs::AttributeAction::ChangeHealth(attributeRequests_, target, -damage);
    // The attacker may be gone by the time of the hit. The target loses health all the same, but
    // the signal needs the attacker's uid and look direction and is left out.
    if (const GameEntity* attacker = GetEntityWithUid(game_, weapon.owner().Uid)) {
      signals_.CreateEntity()->AddSignalDamage(attacker->uid().Value, target, attacker->lookDirection().Value,
                                               damage);
    }
  }

  // The hits are not compared with the target, so the caller must pass only the shots that belong
  // to it.
  void InteractTarget(GameEntity& target, const std::vector<ShotInfo>& shots) override {
    target.isInteracted(true);
    Refill<InteractedInfoComponent>(target, GameComponentsLookup::InteractedInfo,
                                    [&](InteractedInfoComponent& hits) {
                                      for (const ShotInfo& shot : shots) {
                                        // Misses are left out: of 8 pellets with 3 hits, the list
                                        // gets 3 entries.
                                        if (shot.InteractedInfo) hits.Info.push_back(*shot.InteractedInfo);
                                      }
                                    });
  }

 private:
  // At no stealth; at full stealth it is one more.
  static constexpr float SneakAttackFactor = 2;
  // The stealth value at which the added part of the factor reaches 1.
  static constexpr float FullStealth = 100;

  // Hitboxes stand on the bones, which are children of the model, which is a child of the enemy's view.
  GameEntity* OwnerOfHitbox(const engine::SceneObject* bone) const {
    // Each step up may end in null, for a missing bone or one with too few parents, and the result
    // is then null as well.
    const engine::SceneObject* model = bone ? bone->parent() : nullptr;
    const engine::SceneObject* view = model ? model->parent() : nullptr;
    return view ? repository_.TryGet(view->InstanceId()) : nullptr;
  }

  const GameContext& game_;
  BodyPartsActionContext& bodyPartRequests_;
  AttributeActionContext& attributeRequests_;
  SignalContext& signals_;
  const IZombieSettingsBase& enemies_;
  const ILinkedEntityRepository& repository_;
  IWeaponService& weapons_;
};

}  // namespace

void Modules::Actions::Attack::BindServices(inject::Container& container) {
  using DiUtil::Test::Extensions::ResourceSubstitute;
  ResourceSubstitute::BindFromSubstitute<IPlayerAttackService, PlayerAttackService>(container).Single();
  // With Single, all users share one WeaponService, and so the one list of shots that
  // CreateShotInfos refills.
  ResourceSubstitute::BindFromSubstitute<IWeaponService, WeaponService>(container).Single();
}
