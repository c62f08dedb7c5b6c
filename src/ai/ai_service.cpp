/*
 * Answers an enemy's questions about its target by reading components at each call, with no state
 * of its own besides the context. The questions about availability and angle go through
 * TryGetTarget, so they agree on what counts as a target. The detection circle depends only on
 * whether the Target component is present.
 */
#include "ai/ai_service.h"

#include <algorithm>

#include "ai/facing.h"
#include "ai/module.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "game_model/generated/ai_aggressive_radius_center_component.h"
#include "game_model/generated/ai_aggressive_radius_component.h"
#include "game_model/generated/ai_passive_radius.h"
#include "game_model/generated/ai_passive_radius_center_component.h"
#include "game_model/generated/ai_phase_settings_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/target_component.h"
#include "inject/container.h"
#include "world/game_entities.h"

namespace Game::Models::Ai::Impls {
namespace {

class AiService final : public Implements<IAiService> {
 public:
  INJECT(AiService(GameContext& game)) : game_(game) {}

  bool IsTargetAvailable(const GameEntity& attacker) const override {
    const GameEntity* target = TryGetTarget(attacker);
    // A hidden target fails too, since TryGetTarget has already turned it into null.
    return target && target->isOnGround() && !target->isPlayerDead();
  }

  bool IsTargetInAttackAngle(const GameEntity& attacker, float maxAngle) const override {
    const GameEntity* target = TryGetTarget(attacker);
    return target && HorizontalAngle(attacker.lookDirection().Value,
                                     GetPosition(*target) - attacker.position().Value) <= maxAngle;
  }

  GameEntity* TryGetTarget(const GameEntity& attacker) const override {
    GameEntity* const target =
        attacker.hasTarget() ? GetEntityWithUid(game_, attacker.target().Uid) : nullptr;
    return target && !target->isHidden() ? target : nullptr;
  }

  float GetPotentialMaxAttackDistance(const GameEntity& attacker) const override {
    const auto& phase = *attacker.aiPhaseSettings().Value;
    // Both distances come from the settings of the current phase, which must be set; the pointer
    // is not checked.
    return std::max(phase.FirstAttack.MaxDistance, phase.SecondAttack.MaxDistance);
  }

  float GetCurrentMaxAttackDistance(const GameEntity& attacker) const override {
    const auto& phase = *attacker.aiPhaseSettings().Value;
    // The order decides when both cool down. With reaches of 2 for the first and 5 for the second,
    // the result is 5 while the first cools down, 2 while only the second does, and 5 when neither
    // does.
    if (attacker.hasAiFirstAttackCooldown()) return phase.SecondAttack.MaxDistance;
    if (attacker.hasAiSecondAttackCooldown()) return phase.FirstAttack.MaxDistance;
    return GetPotentialMaxAttackDistance(attacker);
  }

  bool IsTargetInRadius(const GameEntity& attacker, const GameEntity& target) const override {
    const float radius = GetDetectionRadius(attacker);
    // Compares squares, which spares the root: with a radius of 10, a squared distance of 100 is
    // still inside. The target passed in need not be the one the attacker has.
    return (GetPosition(target) - GetDetectionRadiusCenter(attacker)).SquaredLength() <= radius * radius;
  }

  float GetDetectionRadius(const GameEntity& attacker) const override {
    // Tests for the component, not for a living entity, so the passive circle stays in force while
    // Target names something gone or hidden. GetDetectionRadiusCenter must use the same test, or
    // the radius of one circle would be paired with the centre of the other.
    return attacker.hasTarget() ? attacker.aiPassiveRadius().Value : attacker.aiAggressiveRadius().Value;
  }

  types::Vector3 GetDetectionRadiusCenter(const GameEntity& attacker) const override {
    return attacker.hasTarget() ? attacker.aiPassiveRadiusCenter().Value
                                : attacker.aiAggressiveRadiusCenter().Value;
  }

 private:
  GameContext& game_;
};

}  // namespace
}  // namespace Game::Models::Ai::Impls

void Modules::Ai::BindAiService(inject::Container& container) {
  container.BindInterfaces<Game::Models::Ai::Impls::AiService>().Single();
}
