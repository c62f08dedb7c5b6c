// How fast an enemy walks, and the changes after which that is worked out again.

#include <algorithm>

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/ai_recalculate_speed_component.h"
#include "ai/enemies/registration.h"
#include "ai/enemies/system_bases.h"
#include "ai/generated/body_parts_context.h"
#include "ai/generated/body_parts_matcher.h"
#include "ai/generated/legs_health_component.h"
#include "core/binding/system_registry.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "core/systems/request_system.h"
#include "game_model/generated/ai_phase_settings_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"

namespace Ecs::Ai {
namespace {

// Works the speed out afresh from the enemy's present state and keeps nothing between requests, so
// it doesn't matter which change asked or how many requests name the same enemy.
class AiRecalculateSpeedSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(AiRecalculateSpeedSystem(ActionContext& actions, GameContext& game, BodyPartsContext& bodyParts))
      : ARequestSystem(actions, ActionMatcher::AiRecalculateSpeed()), game_(game), bodyParts_(bodyParts) {}

 private:
  // The request carries only a uid, so the enemy is looked up anew; one that is gone, or an entity
  // without an enemy type, is passed over.
  void CarryOut(ActionEntity& request) override {
    GameEntity* const enemy = GetEntityWithUid(game_, request.aiRecalculateSpeed().Target);
    if (enemy && enemy->hasEnemyType()) enemy->ReplaceSpeed(SpeedOf(*enemy));
  }

  float SpeedOf(const GameEntity& enemy) const {
    // Comes before the settings are read: an enemy in one of these states stands still whatever
    // its phase or its legs.
    if (enemy.hasAiAttack() || enemy.isFakeDead() || enemy.isDead() || enemy.isAiWaking()) return 0;
    const Db::Ai::AiPhaseSettingsVo& phase = *enemy.aiPhaseSettings().Value;
    const BodyPartsEntity* const body = GetEntityWithUid(bodyParts_, enemy.uid().Value);
    // An enemy without a body entity counts as having sound legs; otherwise only a legs' health of
    // exactly 0 slows it.
    const bool crippled = body && body->legsHealth().Value == 0;
    const float speed = enemy.isNearDeath() ? phase.SpeedNearDeath : phase.Speed;
    // The penalty is subtracted, not multiplied, hence the floor at 0: speed 2 with penalty 0.5
    // gives 1.5, but a near-death speed of 0.3 would give -0.2 and becomes 0.
    return std::max(crippled ? speed - phase.DamagedLegsSpeedPenalty : speed, 0.0f);
  }

  const GameContext& game_;
  const BodyPartsContext& bodyParts_;
};

// Asks for a new speed whenever an enemy gets or loses a component.
class ARequestSpeedSystem : public AEnemyChangedSystem {
 protected:
  // Both directions matter: gaining a component may stop or slow the enemy, and losing it must
  // give the former speed back.
  ARequestSpeedSystem(GameContext& game, ActionContext& actions, const ecs::Matcher<GameEntity>& component)
      : AEnemyChangedSystem(game, component.AddedOrRemoved()), actions_(actions) {}

 private:
  void OnChanged(GameEntity& enemy) final { Action::RecalculateAiSpeed(actions_, enemy.uid().Value); }

  ActionContext& actions_;
};

struct AiFakeDeathSpeedSystem final : ARequestSpeedSystem {
  INJECT(AiFakeDeathSpeedSystem(GameContext& game, ActionContext& actions))
      : ARequestSpeedSystem(game, actions, GameMatcher::FakeDead()) {}
};

struct AiNearDeathSpeedSystem final : ARequestSpeedSystem {
  INJECT(AiNearDeathSpeedSystem(GameContext& game, ActionContext& actions))
      : ARequestSpeedSystem(game, actions, GameMatcher::NearDeath()) {}
};

// Runs at the start of an attack as well as at its end: SpeedOf gives 0 while AiAttack is there
// and the walking speed once it is removed.
struct AiOnAttackStopSystem final : ARequestSpeedSystem {
  INJECT(AiOnAttackStopSystem(GameContext& game, ActionContext& actions))
      : ARequestSpeedSystem(game, actions, GameMatcher::AiAttack()) {}
};

struct AiWakeSpeedSystem final : ARequestSpeedSystem {
  INJECT(AiWakeSpeedSystem(GameContext& game, ActionContext& actions))
      : ARequestSpeedSystem(game, actions, GameMatcher::AiWaking()) {}
};

// Only the first wound and the healing count: legs that a later shot cripples slow their enemy when something
// else next asks for its speed.
class DamagedLegsSpeedSystem final : public ecs::AReactiveSystemWithPool<BodyPartsEntity> {
 public:
  INJECT(DamagedLegsSpeedSystem(BodyPartsContext& bodyParts, ActionContext& actions))
      : AReactiveSystemWithPool(bodyParts, BodyPartsMatcher::LegsDamaged().AddedOrRemoved()),
        actions_(actions) {}

 private:
  // Execute reads the uid, so a body that has lost it must not get through.
  bool Filter(BodyPartsEntity* body) override { return body->hasUid() && !body->isDestroyed(); }
  void Execute(const std::vector<BodyPartsEntity*>& bodies) override {
    // A body bears the uid of its enemy, which is why it can serve as the request's target.
    for (const BodyPartsEntity* body : bodies) Action::RecalculateAiSpeed(actions_, body->uid().Value);
  }

  ActionContext& actions_;
};

}  // namespace
}  // namespace Ecs::Ai

void Modules::Ai::Enemies::RegisterSpeedSystems(SystemRegistry& registry) {
  using namespace Ecs::Ai;
  // A state that SpeedOf reads needs a system here that watches it, or the old speed stays until
  // something else asks.
  registry.Add<AiRecalculateSpeedSystem, AiFakeDeathSpeedSystem, AiNearDeathSpeedSystem, AiOnAttackStopSystem,
               AiWakeSpeedSystem, DamagedLegsSpeedSystem>();
}
