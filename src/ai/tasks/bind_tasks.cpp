/*
 * Puts the task builders into the container under their interfaces, with a single instance of
 * each. One builder thus serves many enemies and must not keep the state of any one of them in its
 * fields.
 */
#include "ai/tasks/actions.h"
#include "ai/tasks/conditions.h"
#include "ai/tasks/flow_tasks.h"
#include "ai/tasks/registration.h"
#include "inject/container.h"

void Modules::Ai::Tasks::BindBuilders(inject::Container& container) {
  using namespace Game::Models::Ai::Tasks;
  using namespace Default;
  using namespace Default::TaskParents;
  using namespace InDevelopment;
  // A new builder has to be added to this list to be bound. AppearActionBuilder,
  // StayInLairZoneConditionBuilder and TargetInLairZoneConditionBuilder are not in it, though
  // their namespaces are opened above; four others from InDevelopment are.
  container
      .BindInterfaces<
          SelectorBuilder, SelectorRandomBuilder, SequenceBuilder, InverterBuilder, RepeaterBuilder,
          ReturnSuccessBuilder, ReturnFailureBuilder, SuccessWithChanceActionBuilder,
          RemoveDesiredPositionActionBuilder, MoveToTargetActionBuilder, AttackActionBuilder,
          IsAttackingConditionBuilder, IdleActionBuilder, IsTargetAvailableConditionBuilder,
          IsRemainingDistanceLowConditionBuilder, IsTargetInAttackAngleConditionBuilder,
          IsPlayerInRadiusConditionBuilder, IsTargetInAttackDistanceConditionBuilder,
          LookToTargetActionBuilder, WanderAroundHomeActionBuilder, MoveStoppedConditionBuilder,
          IsTargetInLookRangeConditionBuilder, FindConstructionToAttackActionBuilder, GoToNoiseActionBuilder,
          WaitTimeActionBuilder, FindRandomPointActionBuilder, IsConstructionTargetConditionBuilder,
          PathToPlayerExistsConditionBuilder, HasTargetConditionBuilder, ContinueGoingToTargetBuilder,
          ChanceIdleActionBuilder, SelectorRepeaterBuilder, RemoveTargetActionBuilder,
          HasEndPointConditionBuilder, WasAttackedConditionBuilder, SetTargetPlayerActionBuilder>()
      .Single();
}
