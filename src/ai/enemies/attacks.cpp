// An enemy's blows, and the cooldowns of its two attacks.

#include <array>

#include "ai/ai_service.h"
#include "ai/enemies/registration.h"
#include "core/binding/system_registry.h"
#include "core/db/world/enemies.h"
#include "core/systems/countdown_system.h"
#include "core/systems/request_system.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/ray_casts.h"
#include "game_model/generated/ai_current_attack_data_component.h"
#include "game_model/generated/ai_first_attack_cooldown_component.h"
#include "game_model/generated/ai_second_attack_cooldown_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/uid_component.h"
#include "survival/attribute_requests.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/health_component.h"
#include "types/numbers.h"
#include "types/value.h"
#include "ui/generated/signal_context.h"
#include "world/game_entities.h"

namespace Ecs::Ai {
namespace {

using Db::Ai::Attack::AiAttackData;
using Db::Ai::Attack::EAttackType;
using ::Game::Models::Ai::IAiService;
using ::Game::Utils::Raycast::IRayCastProvider;
using MvUtils::RandomProvider::IRandomProvider;
using MvUtils::TimeProvider::ITimeProvider;

// Deals the blow at the moment that the enemy's animation names.
class AiAttackingSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(AiAttackingSystem(GameContext& game, AttributeActionContext& attributeRequests,
                           SignalContext& signals, IAiService& ai, IRayCastProvider& rayCasts,
                           IRandomProvider& random))
      : AAddedSystem(game, GameMatcher::AiAttacking()),
        attributeRequests_(attributeRequests),
        signals_(signals),
        ai_(ai),
        rayCasts_(rayCasts),
        random_(random) {}

 private:
  // Of the sphere that is cast at the player. It adds to the attack's reach.
  static constexpr float BlowRadius = 0.5f;

  // The target is looked up when the blow lands, so an enemy that has none by then, or has no
  // current attack, does nothing more. A player must still be reached; a construction is hurt
  // without that test. The signal follows the damage and carries it without the minus sign that
  // the health request gets.
  void OnAdded(GameEntity& enemy) override {
    // Also for a blow into the air: a flag that stayed would hide the next one.
    enemy.isAiAttacking(false);
    GameEntity* const target = ai_.TryGetTarget(enemy);
    if (!target || !enemy.hasAiCurrentAttackData()) return;

    const AiAttackData& attack = *enemy.aiCurrentAttackData().Value;
    if (target->isPlayer() && !Reaches(enemy, *target, attack)) return;
    const float damage = target->isPlayer() ? HurtPlayer(*target, attack) : HurtConstruction(*target, attack);
    signals_.CreateEntity()->AddSignalDamage(enemy.uid().Value, target->uid().Value,
                                             enemy.lookDirection().Value, damage);
  }

  // Casts the sphere from the attacker's position towards the player's. Its centre travels up to
  // MaxDistance, so with 2 the front gets to 2.5. Only the player mask is asked, so bodies on
  // other layers do not stop it. The angle is tested last, and only after a hit.
  bool Reaches(const GameEntity& enemy, const GameEntity& player, const AiAttackData& attack) {
    const types::Vector3 origin = RealAttackerPosition(enemy);
    const types::Ray blow{origin, (RealTargetPosition(player) - origin).Normalized()};
    return rayCasts_.SphereCastNonAlloc(blow, BlowRadius, hits_, attack.MaxDistance,
                                        ::Utils::LayerMasks::Player(), engine::Triggers::Ignored) > 0 &&
           ai_.IsTargetInAttackAngle(enemy, attack.AttackHitAngle);
  }

  // The damage is drawn first, then the chance of a critical blow; swapping them would change the
  // results of a seeded generator. A probability of 0 gives no critical blow, as the draw is not
  // below 0. Health is not written here: a request with the negative damage asks for the change.
  float HurtPlayer(const GameEntity& player, const AiAttackData& attack) {
    const float base = attack.Damage.Random(random_);
    const bool critical = attack.CriticalStrikeProbability > random_.Range(0.0f, 1.0f);
    // Rounded after the multiplier: 7.4 doubled is 14.8 and becomes 15, where rounding first would
    // give 14.
    const float damage = Whole(critical ? base * attack.CriticalDamageMultiplier : base);
    AttributeAction::ChangeHealth(attributeRequests_, player.uid().Value, -damage);
    return damage;
  }

  // No critical blows here, and no request: the new health is set at once. It is not held at 0, so
  // 5 health less 8 damage leaves -3. The construction must have health.
  float HurtConstruction(GameEntity& construction, const AiAttackData& attack) {
    const float damage = Whole(attack.Damage.Random(random_) * attack.ConstructionMultiplier);
    construction.ReplaceHealth(construction.health().Value - damage);
    return damage;
  }

  static float Whole(float damage) { return static_cast<float>(types::RoundToInt(damage)); }

  AttributeActionContext& attributeRequests_;
  SignalContext& signals_;
  IAiService& ai_;
  IRayCastProvider& rayCasts_;
  IRandomProvider& random_;
  // Room for the hits of one cast, reused from blow to blow. Only the returned count is read, not
  // the entries.
  std::array<engine::RaycastHit, 4> hits_;
};

// A cooldown begins when its attack is chosen, not when the blow lands.
class AiAttackAddCooldownSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(AiAttackAddCooldownSystem(GameContext& game))
      : AAddedSystem(game, GameMatcher::AiCurrentAttackData()) {}

 private:
  // The attack's type decides which cooldown is added, so the two attacks wait independently.
  // These are Adds, not Replaces: they expect that the enemy has no such cooldown yet.
  void OnAdded(GameEntity& enemy) override {
    const AiAttackData& attack = *enemy.aiCurrentAttackData().Value;
    switch (attack.attackType) {
      case EAttackType::First:
        return enemy.AddAiFirstAttackCooldown(attack.AttackCooldown);
      case EAttackType::Second:
        return enemy.AddAiSecondAttackCooldown(attack.AttackCooldown);
    }
    // Reached only by a value without a case above; a new attack type needs its own case, or it
    // ends here.
    throw types::ArgumentOutOfRangeError("attackType", types::TextOf(attack.attackType), "No such attack");
  }
};

// ACountdownSystem reaches the component through these three overrides. The value starts at the
// attack's AttackCooldown, and is in seconds.
class AiFirstAttackCooldownSystem final : public ACountdownSystem<GameEntity> {
 public:
  INJECT(AiFirstAttackCooldownSystem(GameContext& game, ITimeProvider& time))
      : ACountdownSystem(game, GameMatcher::AiFirstAttackCooldown(), time) {}

 private:
  float SecondsLeft(const GameEntity& enemy) const override {
    return enemy.aiFirstAttackCooldown().CurrentTimeS;
  }
  void Replace(GameEntity& enemy, float seconds) override { enemy.ReplaceAiFirstAttackCooldown(seconds); }
  void Remove(GameEntity& enemy) override { enemy.RemoveAiFirstAttackCooldown(); }
};

class AiSecondAttackCooldownSystem final : public ACountdownSystem<GameEntity> {
 public:
  INJECT(AiSecondAttackCooldownSystem(GameContext& game, ITimeProvider& time))
      : ACountdownSystem(game, GameMatcher::AiSecondAttackCooldown(), time) {}

 private:
  float SecondsLeft(const GameEntity& enemy) const override {
    return enemy.aiSecondAttackCooldown().CurrentTimeS;
  }
  void Replace(GameEntity& enemy, float seconds) override { enemy.ReplaceAiSecondAttackCooldown(seconds); }
  void Remove(GameEntity& enemy) override { enemy.RemoveAiSecondAttackCooldown(); }
};

}  // namespace
}  // namespace Ecs::Ai

// The systems are in an unnamed namespace, so code outside this source cannot name them and
// registers them through this function.
void Modules::Ai::Enemies::RegisterAttackSystems(SystemRegistry& registry) {
  using namespace Ecs::Ai;
  registry.Add<AiAttackingSystem, AiAttackAddCooldownSystem, AiFirstAttackCooldownSystem,
               AiSecondAttackCooldownSystem>();
}
