/*
 * Carries out the steps of a behaviour tree that change an enemy. The steps work together through
 * components on the enemy: some choose its Target, others look that target up again and derive a
 * desired position, a rotation or an attack from it. What belongs to one enemy, such as the timer
 * for going on, lives in its components and not in the builders. Plain steps answer at once
 * through Act, while those that read task values or run over several ticks fill the tree
 * themselves.
 */
#include "ai/tasks/actions.h"

#include <algorithm>
#include <limits>

#include "ai/ai_service.h"
#include "core/db/world/enemies.h"
#include "core/loop/time_provider.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/ray_casts.h"
#include "core/values/vectors.h"
#include "crafting/constructions_service.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "game_model/generated/ai_continue_going_timer_component.h"
#include "game_model/generated/ai_passive_radius.h"
#include "game_model/generated/ai_phase_settings_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/nav_mesh_agent_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/way_points_component.h"
#include "presentation/nav_mesh_service.h"
#include "world/game_entities.h"
#include "world/noise_service.h"

namespace Game::Models::Ai::Tasks {
namespace {

using behaviour::Status;
using ::Game::Utils::NoY;
using ::Game::Utils::To3D;
using types::Quaternion;
using types::Vector3;

// Serves both as the starting distance that any real one beats and as a search radius without a
// limit.
constexpr float Unlimited = std::numeric_limits<float>::max();

}  // namespace

// Without a living player it fails and leaves an earlier target in place.
bool SetTargetPlayerActionBuilder::Act(GameEntity& enemy) {
  const GameEntity* player = LivingPlayer(game_);
  if (player) enemy.ReplaceTarget(player->uid().Value);
  return player != nullptr;
}

// Having no target is a success too, so a sequence doesn't break off here.
bool RemoveTargetActionBuilder::Act(GameEntity& enemy) {
  if (enemy.hasTarget()) enemy.RemoveTarget();
  return true;
}

FindConstructionToAttackActionBuilder::FindConstructionToAttackActionBuilder(
    GameContext& game, IRayCastProvider& rays, IConstructionsService& constructions, IAiService& ai,
    INavMeshService& navMesh)
    : AActionBuilder(TaskNames::FindConstructionToAttack),
      game_(game),
      constructions_(constructions),
      ai_(ai),
      approach_(rays, navMesh),
      candidates_(game.GetGroup(GameMatcher::AllOf(GameMatcher::Furniture(), GameMatcher::Health())
                                    .NoneOf(GameMatcher::Destroyed(), GameMatcher::Hidden()))) {}

// Two centres are in play: the circle is tested from the enemy, but the ranking goes by distance
// to the player. If nothing qualifies, the enemy keeps the target it had.
bool FindConstructionToAttackActionBuilder::Act(GameEntity& enemy) {
  const GameEntity* player = LivingPlayer(game_);
  if (!player) return false;
  const GameEntity* best = nullptr;
  float bestSquaredDistance = Unlimited;
  for (const GameEntity* construction : candidates_) {
    if (!ai_.IsTargetInRadius(enemy, *construction)) continue;
    const float squaredDistance = SquaredDistance(*player, *construction);
    // The second clause ignores distance: a floor at squared distance 4 gives way to a wall at 9.
    // A floor itself can only get in through the first clause, by being nearer.
    const bool isBetter = squaredDistance < bestSquaredDistance ||
                          (best && constructions_.IsFloor(*best) && !constructions_.IsFloor(*construction));
    // Paths are the dear part, so they are asked for last.
    if (!isBetter || !CanGetAt(enemy, *construction)) continue;
    best = construction;
    bestSquaredDistance = std::min(bestSquaredDistance, squaredDistance);
  }
  if (best) enemy.ReplaceTarget(best->uid().Value);
  return best != nullptr;
}

// Tries the cheapest answer first: a walk to the middle, then a footing within reach of the
// middle, then footings near four points 0.2 away from it. Only those last ones must also pass
// CanStrike. The four points lie along the world's axes, however the construction is turned.
bool FindConstructionToAttackActionBuilder::CanGetAt(const GameEntity& enemy,
                                                     const GameEntity& construction) {
  // The mesh that is nearest to the middle of a wall may lie on its far side.
  static constexpr Vector3 Sides[] = {{0, 0, 0.2f}, {0.2f, 0, 0}, {0, 0, -0.2f}, {-0.2f, 0, 0}};

  engine::NavMeshAgent* agent = AgentOnMesh(enemy);
  if (!agent) return false;
  const Vector3 position = GetPosition(construction);
  const float reach = ai_.GetPotentialMaxAttackDistance(enemy);
  if (approach_.CanWalkTo(*agent, position) || approach_.FindFooting(*agent, position, reach)) return true;
  return std::ranges::any_of(Sides, [&](const Vector3& side) {
    const auto footing = approach_.FindFooting(*agent, position + side, reach);
    return footing && approach_.CanStrike(*footing, construction, reach);
  });
}

// Copies the target's position as it is now, so the task must run again to follow a target that
// moves. Without a target an earlier desired position stays.
bool MoveToTargetActionBuilder::Act(GameEntity& enemy) {
  const GameEntity* target = ai_.TryGetTarget(enemy);
  if (target) enemy.ReplaceAiDesiredPosition(GetPosition(*target));
  return target != nullptr;
}

bool RemoveDesiredPositionActionBuilder::Act(GameEntity& enemy) {
  if (enemy.hasAiDesiredPosition()) enemy.RemoveAiDesiredPosition();
  return true;
}

// Sets only the place to go to; the enemy's Target is left as it was.
bool GoToNoiseActionBuilder::Act(GameEntity& enemy) {
  const GameEntity* noise = noises_.GetNoiseInRange(GetPosition(enemy), enemy.aiPassiveRadius().Value);
  if (noise) enemy.ReplaceAiDesiredPosition(GetPosition(*noise));
  return noise != nullptr;
}

void FindRandomPointActionBuilder::Fill(behaviour::TreeBuilder& tree, GameEntity& entity,
                                        const TaskValues& taskValues) {
  // The offsets are read once, when the tree is built, and copied into the step. The entity is
  // held by reference, so it must outlive the tree.
  tree.Do(Name(), [this, &entity, offsets = OffsetsOf(taskValues)] {
    const Vector3 direction = To3D(random_.GetNormalizedVector2());
    // From (10, 0, 10), direction (1, 0, 0) and offset 5 give the wish (15, 0, 10).
    const Vector3 wish =
        GetPosition(entity) + direction * static_cast<float>(random_.Range(offsets.min, offsets.max));
    // The wish may lie off the mesh, so the nearest point on it is taken however far away that is;
    // the enemy may thus go less than minOffset or more than maxOffset.
    const auto nearest = navMesh_.SamplePosition(wish, Unlimited, engine::NavMeshAreas::All);
    if (!nearest) return Status::Failure;
    entity.ReplaceAiDesiredPosition(nearest->position);
    return Status::Success;
  });
}

// Check calls this as well, so a task is tested with the same reading of its values as the tree is
// built with.
auto FindRandomPointActionBuilder::OffsetsOf(const TaskValues& taskValues) const -> Offsets {
  return {Integer(taskValues, "minOffset"), Integer(taskValues, "maxOffset")};
}

bool LookToTargetActionBuilder::Act(GameEntity& enemy) {
  // It turns so much faster on the spot than while it walks.
  constexpr float Haste = 3;

  const GameEntity* target = ai_.TryGetTarget(enemy);
  if (!target) return false;
  // Height is dropped so that the enemy turns about the upright axis only and doesn't tilt towards
  // a higher or lower target.
  const Quaternion facing =
      Quaternion::LookRotation(NoY(GetPosition(*target) - GetPosition(enemy)).Normalized());
  // At an angular speed of 120 and a tick of 0.02 s this allows 120 * 0.02 * 3 = 7.2 degrees.
  const float degrees = enemy.navMeshAgent().Value->angularSpeed * time_.DeltaTime() * Haste;
  enemy.ReplaceRotation(types::RotateTowards(enemy.rotation().Value, facing, degrees));
  return true;
}

bool AttackActionBuilder::Act(GameEntity& enemy) {
  GameEntity* target = ai_.TryGetTarget(enemy);
  // One that gets up would strike only when it stands, at where the target was, or after its next fall.
  if (!target || enemy.hasAiAttack() || enemy.isAiWaking()) return false;
  const auto& phase = *enemy.aiPhaseSettings().Value;
  // Compares squares to spare the root: a MaxDistance of 2 reaches a squared distance of 3.6, and
  // also exactly 4.
  const auto reaches = [squaredDistance = SquaredDistance(enemy, *target)](const auto& attack) {
    return squaredDistance <= attack.MaxDistance * attack.MaxDistance;
  };
  const bool canFirst = !enemy.hasAiFirstAttackCooldown() && reaches(phase.FirstAttack);
  const bool canSecond = !enemy.hasAiSecondAttackCooldown() && reaches(phase.SecondAttack);
  if (!canFirst && !canSecond) return false;
  // A draw is made only if both attacks are possible; with just one, that one is taken.
  const bool takesFirst = canFirst && (!canSecond || random_.Value() >= 0.5f);

  if (target->isPlayer()) target->isInteracted(true);
  // A pointer into the phase settings, which must therefore outlive the attack. It is set before
  // AiAttack, so an attack begun here has its data from the outset.
  enemy.ReplaceAiCurrentAttackData(takesFirst ? &phase.FirstAttack : &phase.SecondAttack);
  // The check at the top has ruled out an attack under way, so Add is enough. This component also
  // brings the enemy's speed to 0 through the speed systems.
  enemy.AddAiAttack(target->uid().Value);
  return true;
}

void ContinueGoingToTargetBuilder::Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues&) {
  // The guard is needed because Start sets no timer when there is no target.
  const auto removeTimer = [&entity] {
    if (entity.hasAiContinueGoingTimer()) entity.RemoveAiContinueGoingTimer();
  };
  tree.Do(
      Name(), [this, &entity] { return Update(entity); }, [this, &entity] { Start(entity); }, removeTimer);
}

// Draws a new length for each run; without a target no timer is set, and Update then fails.
void ContinueGoingToTargetBuilder::Start(GameEntity& enemy) {
  constexpr MvUtils::Range Seconds{5, 8};
  if (ai_.TryGetTarget(enemy)) enemy.ReplaceAiContinueGoingTimer(Seconds.Random(random_));
}

// The target is looked up in each tick and comes first, so losing it fails the task even if the
// time would run out in that same tick. With 5 seconds and ticks of 0.02 s it goes on for about
// 250 ticks.
Status ContinueGoingToTargetBuilder::Update(GameEntity& enemy) {
  if (!ai_.TryGetTarget(enemy) || !enemy.hasAiContinueGoingTimer()) return Status::Failure;
  const float secondsLeft = enemy.aiContinueGoingTimer().Value - time_.DeltaTime();
  if (secondsLeft <= 0) return Status::Success;
  enemy.ReplaceAiContinueGoingTimer(secondsLeft);
  return Status::Continue;
}

namespace InDevelopment {

bool WanderAroundHomeActionBuilder::Act(GameEntity& enemy) {
  enemy.ReplaceEndPoint(ChoosePosition(enemy));
  return true;
}

Vector3 WanderAroundHomeActionBuilder::ChoosePosition(const GameEntity& enemy) {
  const GameEntity* home = HomeOf(game_, enemy);
  if (home && home->hasWayPoints()) {
    const auto& wayPoints = home->wayPoints().Value;
    // Way points are offsets from the home, not places in the world.
    return GetPosition(*home) + wayPoints.at(random_.Range(0, static_cast<int>(wayPoints.size())));
  }
  const Vector3 direction = To3D(random_.GetNormalizedVector2());
  // Without a home the enemy's own position is the centre, so its walks can lead it further and
  // further away. Unlike in FindRandomPoint, the result is not moved onto the mesh.
  return GetPosition(home ? *home : enemy) +
         direction * SettingsOf(settings_, enemy).WanderRange().Random(random_);
}

bool AppearActionBuilder::Act(GameEntity& enemy) {
  // Of the sphere that must be free of ground, in metres.
  constexpr float Radius = 0.4f;
  constexpr Vector3 Offset{0, 0.4f, 0};

  const GameEntity& player = *game_.playerEntity();
  // Nearest first, in steps of 1.5; if all four spots are blocked, the enemy is left unchanged.
  for (const float distance : {15.0f, 16.5f, 18.0f, 19.5f}) {
    const Vector3 spot = GetPosition(player) - player.lookDirection().Value * distance + Offset;
    // Room for one hit is enough, as it only matters whether there is any.
    engine::Handle<engine::Collider> inTheWay[1];
    if (rays_.OverlapSphereNonAlloc(spot, Radius, inTheWay, ::Utils::LayerMasks::Ground(),
                                    engine::Triggers::Included) > 0)
      continue;
    enemy.ReplaceTarget(player.uid().Value);
    // Only x and z of the tested spot are kept; the height comes from the ray cast.
    enemy.ReplacePosition(rays_.GetMapPositionByRayCast(spot.x, spot.z));
    return true;
  }
  return false;
}

}  // namespace InDevelopment
}  // namespace Game::Models::Ai::Tasks
