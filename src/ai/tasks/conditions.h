/*
 * Each builder here supplies the nodes of one named task that answers yes or no. For most of them
 * AConditionBuilder::Fill puts a condition in the tree that calls Holds with its enemy whenever
 * the tree asks, so the answer is worked out anew and not stored. The remaining distance task
 * takes parameters, so it has a Fill and a Check of its own. One builder serves all enemies, and
 * the nodes call back into it: it must outlive the trees, and nothing about a single enemy may be
 * kept in its fields.
 */
#pragma once

#include "ai/tasks/senses.h"
#include "ai/tasks/services.h"
#include "ai/trees/task_builder.h"
#include "ai/trees/task_names.h"
#include "inject/service.h"

// The tasks that look at an enemy, its target, the player or its home, and change nothing.
namespace Game::Models::Ai::Tasks {

// It takes no services and has no fields, so the enemy passed to Holds is its whole input.
class IsAttackingConditionBuilder final : public AConditionBuilder {
 public:
  // The name given to the base is the one a task in a tree must carry to reach this builder.
  INJECT(IsAttackingConditionBuilder()) : AConditionBuilder(TaskNames::IsAttacking) {}

 private:
  // Private on purpose: it is reached through the node that the base's Fill makes, which hands
  // over the enemy the tree was built for. The enemy is const, so a check cannot change it through
  // this reference.
  bool Holds(const GameEntity& enemy) override;
};

// Only in the frame of the hit.
class WasAttackedConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(WasAttackedConditionBuilder()) : AConditionBuilder(TaskNames::WasAttacked) {}

 private:
  bool Holds(const GameEntity& enemy) override;
};

class HasTargetConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(HasTargetConditionBuilder(IAiService& ai)) : AConditionBuilder(TaskNames::HasTarget), ai_(ai) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  // Injected as a plain reference but kept as const, so that Holds can call only those methods of
  // the service that promise to leave it unchanged.
  const IAiService& ai_;
};

class IsTargetAvailableConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(IsTargetAvailableConditionBuilder(IAiService& ai))
      : AConditionBuilder(TaskNames::IsTargetAvailable), ai_(ai) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  const IAiService& ai_;
};

class IsConstructionTargetConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(IsConstructionTargetConditionBuilder(IAiService& ai))
      : AConditionBuilder(TaskNames::IsConstructionTarget), ai_(ai) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  const IAiService& ai_;
};

class IsTargetInAttackAngleConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(IsTargetInAttackAngleConditionBuilder(IAiService& ai))
      : AConditionBuilder(TaskNames::IsTargetInAttackAngle), ai_(ai) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  const IAiService& ai_;
};

class IsTargetInAttackDistanceConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(IsTargetInAttackDistanceConditionBuilder(IAiService& ai))
      : AConditionBuilder(TaskNames::IsTargetInAttackDistance), ai_(ai) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  const IAiService& ai_;
};

class IsPlayerInRadiusConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(IsPlayerInRadiusConditionBuilder(GameContext& game, IAiService& ai))
      : AConditionBuilder(TaskNames::IsPlayerInRadius), game_(game), ai_(ai) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  // LivingPlayer finds the player in this context. It gives null for a missing or dead player, so
  // its result has to be tested before a distance is taken.
  GameContext& game_;
  const IAiService& ai_;
};

// It can walk up to him, or near enough to strike him from where its present path ends.
class PathToPlayerExistsConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(PathToPlayerExistsConditionBuilder(GameContext& game, IRayCastProvider& rays, IAiService& ai,
                                            INavMeshService& navMesh))
      : AConditionBuilder(TaskNames::PathToPlayerExists), game_(game), ai_(ai), approach_(rays, navMesh) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  GameContext& game_;
  const IAiService& ai_;
  // Held by value, so the builder owns the path object inside it and uses it again for each enemy.
  // Its checks are not const for that reason, and two of them must not run at the same time.
  Approach approach_;
};

// Also when it has no path at all.
class IsRemainingDistanceLowConditionBuilder final : public ATaskBuilder {
 public:
  INJECT(IsRemainingDistanceLowConditionBuilder(IAiService& ai))
      : ATaskBuilder(TaskNames::IsRemainingDistanceLow), ai_(ai) {}
  // It overrides the Fill of ATaskBuilder directly, because the one in AConditionBuilder is final
  // and drops the task's values, which this task needs.
  void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) override;
  // The result is dropped on purpose: the call is made for the error it raises when a parameter
  // cannot be read.
  void Check(const BTreeTask& task) const override { ThresholdOf(task.Values); }

 private:
  // Nothing where the enemy's reach is the measure.
  std::optional<float> ThresholdOf(const TaskValues& taskValues) const;

  const IAiService& ai_;
};

// The designer has no nodes for these.
namespace InDevelopment {

class HasEndPointConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(HasEndPointConditionBuilder()) : AConditionBuilder(TaskNames::HasEndPoint) {}

 private:
  bool Holds(const GameEntity& enemy) override;
};

class MoveStoppedConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(MoveStoppedConditionBuilder()) : AConditionBuilder(TaskNames::MoveStopped) {}

 private:
  bool Holds(const GameEntity& enemy) override;
};

// The enemy must have a target.
class IsTargetInLookRangeConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(IsTargetInLookRangeConditionBuilder(GameContext& game, IZombieSettingsBase& settings))
      : AConditionBuilder(TaskNames::IsTargetInLookRange), game_(game), settings_(settings) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  GameContext& game_;
  // SettingsOf takes this interface and an enemy and returns the settings for the enemy's type, so
  // no copy per enemy is needed here.
  const IZombieSettingsBase& settings_;
};

// Not bound in the game. The enemy must have an Owner.
class StayInLairZoneConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(StayInLairZoneConditionBuilder(GameContext& game, IZombieSettingsBase& settings))
      : AConditionBuilder(TaskNames::StayInLairZone), game_(game), settings_(settings) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  // HomeOf accepts only a context that is not const, so this reference has to stay as it is for
  // Holds to be able to call it.
  GameContext& game_;
  const IZombieSettingsBase& settings_;
};

// Not bound in the game. The enemy must have an Owner and a target.
class TargetInLairZoneConditionBuilder final : public AConditionBuilder {
 public:
  INJECT(TargetInLairZoneConditionBuilder(GameContext& game, IZombieSettingsBase& settings))
      : AConditionBuilder(TaskNames::TargetInLairZone), game_(game), settings_(settings) {}

 private:
  bool Holds(const GameEntity& enemy) override;

  GameContext& game_;
  const IZombieSettingsBase& settings_;
};

}  // namespace InDevelopment

}  // namespace Game::Models::Ai::Tasks
