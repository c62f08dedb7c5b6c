#pragma once

#include "ai/tasks/senses.h"
#include "ai/tasks/services.h"
#include "ai/trees/task_builder.h"
#include "ai/trees/task_names.h"
#include "ecs/group.h"
#include "inject/service.h"

// The tasks that change an enemy. They only say where it wants to go and what it strikes: its view walks, and
// the attack's system deals the blow.
namespace Game::Models::Ai::Tasks {

class SetTargetPlayerActionBuilder final : public AActionBuilder {
 public:
  INJECT(SetTargetPlayerActionBuilder(GameContext& game))
      : AActionBuilder(TaskNames::SetTargetPlayer), game_(game) {}

 private:
  bool Act(GameEntity& enemy) override;

  GameContext& game_;
};

class RemoveTargetActionBuilder final : public AActionBuilder {
 public:
  INJECT(RemoveTargetActionBuilder()) : AActionBuilder(TaskNames::RemoveTarget) {}

 private:
  bool Act(GameEntity& enemy) override;
};

// Of the constructions in its detection circle that it can get at, the one nearest to the player; but any
// other piece takes over from a floor that was found before it.
class FindConstructionToAttackActionBuilder final : public AActionBuilder {
 public:
  INJECT(FindConstructionToAttackActionBuilder(GameContext& game, IRayCastProvider& rays,
                                               IConstructionsService& constructions, IAiService& ai,
                                               INavMeshService& navMesh));

 private:
  bool Act(GameEntity& enemy) override;
  bool CanGetAt(const GameEntity& enemy, const GameEntity& construction);

  GameContext& game_;
  const IConstructionsService& constructions_;
  const IAiService& ai_;
  Approach approach_;
  const ecs::Group<GameEntity>& candidates_;
};

class MoveToTargetActionBuilder final : public AActionBuilder {
 public:
  INJECT(MoveToTargetActionBuilder(IAiService& ai)) : AActionBuilder(TaskNames::MoveToTarget), ai_(ai) {}

 private:
  bool Act(GameEntity& enemy) override;

  const IAiService& ai_;
};

class RemoveDesiredPositionActionBuilder final : public AActionBuilder {
 public:
  INJECT(RemoveDesiredPositionActionBuilder()) : AActionBuilder(TaskNames::RemoveDesiredPosition) {}

 private:
  bool Act(GameEntity& enemy) override;
};

class GoToNoiseActionBuilder final : public AActionBuilder {
 public:
  INJECT(GoToNoiseActionBuilder(INoiseService& noises))
      : AActionBuilder(TaskNames::GoToNoise), noises_(noises) {}

 private:
  bool Act(GameEntity& enemy) override;

  INoiseService& noises_;
};

class FindRandomPointActionBuilder final : public ATaskBuilder {
 public:
  INJECT(FindRandomPointActionBuilder(IRandomProvider& random, INavMeshService& navMesh))
      : ATaskBuilder(TaskNames::FindRandomPoint), random_(random), navMesh_(navMesh) {}
  void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) override;
  void Check(const BTreeTask& task) const override { OffsetsOf(task.Values); }

 private:
  struct Offsets {
    int min;
    int max;
  };
  Offsets OffsetsOf(const TaskValues& taskValues) const;

  IRandomProvider& random_;
  INavMeshService& navMesh_;
};

// Turns a little in each tick, and succeeds whether it faces the target yet or not.
class LookToTargetActionBuilder final : public AActionBuilder {
 public:
  INJECT(LookToTargetActionBuilder(IAiService& ai, ITimeProvider& time))
      : AActionBuilder(TaskNames::LookToTarget), ai_(ai), time_(time) {}

 private:
  bool Act(GameEntity& enemy) override;

  const IAiService& ai_;
  const ITimeProvider& time_;
};

// Begins one of the attacks that are ready and reach the target; fails while one is under way.
class AttackActionBuilder final : public AActionBuilder {
 public:
  INJECT(AttackActionBuilder(IAiService& ai, IRandomProvider& random))
      : AActionBuilder(TaskNames::Attack), ai_(ai), random_(random) {}

 private:
  bool Act(GameEntity& enemy) override;

  const IAiService& ai_;
  IRandomProvider& random_;
};

// Keeps its branch running for some seconds, unless the target is lost.
class ContinueGoingToTargetBuilder final : public ATaskBuilder {
 public:
  INJECT(ContinueGoingToTargetBuilder(IAiService& ai, IRandomProvider& random, ITimeProvider& time))
      : ATaskBuilder(TaskNames::ContinueGoingToTarget), ai_(ai), random_(random), time_(time) {}
  void Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues& taskValues) override;

 private:
  void Start(GameEntity& enemy);
  behaviour::Status Update(GameEntity& enemy);

  const IAiService& ai_;
  IRandomProvider& random_;
  const ITimeProvider& time_;
};

// The designer has no nodes for these.
namespace InDevelopment {

// Only chooses the EndPoint. The enemy must have an Owner.
class WanderAroundHomeActionBuilder final : public AActionBuilder {
 public:
  INJECT(WanderAroundHomeActionBuilder(GameContext& game, IZombieSettingsBase& settings,
                                       IRandomProvider& random))
      : AActionBuilder(TaskNames::WanderAroundHome), game_(game), settings_(settings), random_(random) {}

 private:
  bool Act(GameEntity& enemy) override;
  types::Vector3 ChoosePosition(const GameEntity& enemy);

  GameContext& game_;
  const IZombieSettingsBase& settings_;
  IRandomProvider& random_;
};

// Not bound in the game. Puts the enemy far behind the player, who must be there, and sets it on him.
class AppearActionBuilder final : public AActionBuilder {
 public:
  INJECT(AppearActionBuilder(GameContext& game, IRayCastProvider& rays))
      : AActionBuilder(TaskNames::Appear), game_(game), rays_(rays) {}

 private:
  bool Act(GameEntity& enemy) override;

  GameContext& game_;
  IRayCastProvider& rays_;
};

}  // namespace InDevelopment

}  // namespace Game::Models::Ai::Tasks
