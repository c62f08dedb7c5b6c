/*
 * Answers a tree's yes-or-no questions about an enemy, without changing its components. The
 * answers come from components that the actions and systems set, from the AI service, and from the
 * agent's paths. Where a target or the player is looked up and not found, the answer is mostly no;
 * the conditions that use TargetOf throw instead. Only the one about remaining distance fills the
 * tree itself, because it needs task values.
 */
#include "ai/tasks/conditions.h"

#include <algorithm>

#include "ai/ai_service.h"
#include "ai/facing.h"
#include "ai/trees/remaining_distance_type.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "game_model/generated/ai_phase_settings_component.h"
#include "game_model/generated/bounds_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/target_component.h"
#include "world/game_entities.h"

namespace Game::Models::Ai::Tasks {
namespace {

// The enemy must have a Target component; a uid that no longer finds an entity throws. Where a
// lost target is an ordinary case, TryGetTarget is the one to use.
const GameEntity& TargetOf(GameContext& game, const GameEntity& enemy) {
  const GameEntity* target = GetEntityWithUid(game, enemy.target().Uid);
  if (!target) throw types::NullReferenceError("The enemy's target is gone");
  return *target;
}

// Exactly at the distance counts as outside, unlike in the attack distance check, which includes
// its limit.
bool IsNearer(const GameEntity& from, const GameEntity& to, float distance) {
  return SquaredDistance(from, to) < distance * distance;
}

bool IsInLair(const GameEntity& home, const GameEntity& visitor, float radiusWithoutBounds) {
  // The bounds are relative to the home: with a home at (10, 0, 10), a visitor at (12, 0, 10) is
  // tested as (2, 0, 0). The radius plays no part here.
  if (home.hasBounds()) return home.bounds().Value.Contains(GetPosition(visitor) - GetPosition(home));
  return IsNearer(home, visitor, radiusWithoutBounds);
}

bool HasAtMostToGo(const GameEntity& enemy, float distance) {
  engine::NavMeshAgent* agent = AgentOnMesh(enemy);
  // An agent without a path has nothing left to go and passes; an enemy that is off the mesh does
  // not.
  return agent && (!agent->hasPath() || agent->remainingDistance() <= distance);
}

}  // namespace

bool IsAttackingConditionBuilder::Holds(const GameEntity& enemy) { return enemy.hasAiAttack(); }

// Reads the Interacted flag and leaves it set, so the answer stays yes until something else clears
// it.
bool WasAttackedConditionBuilder::Holds(const GameEntity& enemy) { return enemy.isInteracted(); }

bool HasTargetConditionBuilder::Holds(const GameEntity& enemy) { return ai_.TryGetTarget(enemy) != nullptr; }

bool IsTargetAvailableConditionBuilder::Holds(const GameEntity& enemy) {
  return ai_.IsTargetAvailable(enemy);
}

bool IsConstructionTargetConditionBuilder::Holds(const GameEntity& enemy) {
  const GameEntity* target = ai_.TryGetTarget(enemy);
  return target && target->isFurniture();
}

bool IsTargetInAttackAngleConditionBuilder::Holds(const GameEntity& enemy) {
  const auto& phase = *enemy.aiPhaseSettings().Value;
  // The wider angle decides: with 30 and 60 it tests 60, even if the attack with 60 is still
  // cooling down.
  return ai_.IsTargetInAttackAngle(enemy,
                                   std::max(phase.FirstAttack.AttackAngle, phase.SecondAttack.AttackAngle));
}

bool IsTargetInAttackDistanceConditionBuilder::Holds(const GameEntity& enemy) {
  const GameEntity* target = ai_.TryGetTarget(enemy);
  if (!target) return false;
  const float reach = ai_.GetCurrentMaxAttackDistance(enemy);
  return SquaredDistance(enemy, *target) <= reach * reach;
}

bool IsPlayerInRadiusConditionBuilder::Holds(const GameEntity& enemy) {
  const GameEntity* player = LivingPlayer(game_);
  return player && ai_.IsTargetInRadius(enemy, *player);
}

// A path all the way to the player is enough; failing that, there must be both a footing within
// reach and a way to strike him.
bool PathToPlayerExistsConditionBuilder::Holds(const GameEntity& enemy) {
  const GameEntity* player = LivingPlayer(game_);
  engine::NavMeshAgent* agent = AgentOnMesh(enemy);
  if (!player || !agent) return false;
  const types::Vector3 position = GetPosition(*player);
  if (approach_.CanWalkTo(*agent, position)) return true;
  const float reach = ai_.GetPotentialMaxAttackDistance(enemy);
  return approach_.FindFooting(*agent, position, reach) &&
         approach_.CanStrike(agent->pathEndPosition(), *player, reach);
}

void IsRemainingDistanceLowConditionBuilder::Fill(behaviour::TreeBuilder& tree, GameEntity& entity,
                                                  const TaskValues& taskValues) {
  tree.Condition(Name(), [this, &entity, threshold = ThresholdOf(taskValues)] {
    // The optional is tested for presence, so a threshold of 0 is still used as such. Without one
    // the reach is asked for in each tick and follows the enemy's present state.
    return HasAtMostToGo(entity, threshold ? *threshold : ai_.GetCurrentMaxAttackDistance(entity));
  });
}

std::optional<float> IsRemainingDistanceLowConditionBuilder::ThresholdOf(const TaskValues& taskValues) const {
  const RemainingDistanceType type = ReadRemainingDistanceType(Text(taskValues, "distanceType"));
  switch (type) {
    case RemainingDistanceType::UseThresholdValue:
      return Number(taskValues, "threshold");
    case RemainingDistanceType::UseMaxAttackDistance:
      return std::nullopt;
  }
  // Reached only by a value outside the cases above; a new distance type needs its own case.
  types::ThrowUnhandled(type);
}

namespace InDevelopment {

bool HasEndPointConditionBuilder::Holds(const GameEntity& enemy) { return enemy.hasEndPoint(); }

// Goes by the wish to move alone; the agent itself may still be in motion.
bool MoveStoppedConditionBuilder::Holds(const GameEntity& enemy) { return !enemy.hasAiDesiredPosition(); }

bool IsTargetInLookRangeConditionBuilder::Holds(const GameEntity& enemy) {
  const types::Vector3 toTarget = GetPosition(TargetOf(game_, enemy)) - GetPosition(enemy);
  // The angle is measured to either side, so a LookAngle of 60 covers an arc of 120 degrees: 59
  // passes, 60 does not. Height is ignored.
  return HorizontalAngle(enemy.lookDirection().Value, toTarget) < SettingsOf(settings_, enemy).LookAngle();
}

bool StayInLairZoneConditionBuilder::Holds(const GameEntity& enemy) {
  const GameEntity* home = HomeOf(game_, enemy);
  // An enemy without a home is never inside its lair.
  return home && IsInLair(*home, enemy, SettingsOf(settings_, enemy).WanderRange().max);
}

bool TargetInLairZoneConditionBuilder::Holds(const GameEntity& enemy) {
  const GameEntity& target = TargetOf(game_, enemy);
  const GameEntity* home = HomeOf(game_, enemy);
  const float radius = SettingsOf(settings_, enemy).WanderRange().max;
  // Tests where the target is, not the enemy. Without a home, a circle around the enemy itself
  // stands in for the lair.
  return home ? IsInLair(*home, target, radius) : IsNearer(enemy, target, radius);
}

}  // namespace InDevelopment
}  // namespace Game::Models::Ai::Tasks
