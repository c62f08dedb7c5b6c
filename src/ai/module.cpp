#include "ai/module.h"

#include "ai/nav_mesh_systems.h"
#include "ai/trees/tree_settings_base.h"
#include "core/binding/still_to_come.h"

namespace Modules::Ai {

void RegisterClasses() {
  engine::RegisterAssets<Game::Models::Ai::GameBehaviourTreeScriptable, Db::Ai::Impl::AiBTreeSettingsBase>();
}

void RegisterSystems(SystemRegistry& registry) { RegisterNavMeshSystems(registry); }

void BindGameServices(inject::Container& container) {
  ToCome(container, {"AiService"});
  // The builders of the tasks of behaviour trees.
  ToCome(container, {"SelectorBuilder",
                     "SelectorRandomBuilder",
                     "SequenceBuilder",
                     "InverterBuilder",
                     "RepeaterBuilder",
                     "ReturnSuccessBuilder",
                     "ReturnFailureBuilder",
                     "SuccessWithChanceActionBuilder",
                     "RemoveDesiredPositionActionBuilder",
                     "MoveToTargetActionBuilder",
                     "AttackActionBuilder",
                     "IsAttackingConditionBuilder",
                     "IdleActionBuilder",
                     "IsTargetAvailableConditionBuilder",
                     "IsRemainingDistanceLowConditionBuilder",
                     "IsTargetInAttackAngleConditionBuilder",
                     "IsPlayerInRadiusConditionBuilder",
                     "IsTargetInAttackDistanceConditionBuilder",
                     "LookToTargetActionBuilder",
                     "WanderAroundHomeActionBuilder",
                     "MoveStoppedConditionBuilder",
                     "IsTargetInLookRangeConditionBuilder",
                     "FindConstructionToAttackActionBuilder",
                     "GoToNoiseActionBuilder",
                     "WaitTimeActionBuilder",
                     "FindRandomPointActionBuilder",
                     "IsConstructionTargetConditionBuilder",
                     "PathToPlayerExistsConditionBuilder",
                     "HasTargetConditionBuilder",
                     "ContinueGoingToTargetBuilder",
                     "ChanceIdleActionBuilder",
                     "SelectorRepeaterBuilder",
                     "RemoveTargetActionBuilder",
                     "HasEndPointConditionBuilder",
                     "WasAttackedConditionBuilder",
                     "SetTargetPlayerActionBuilder"});
  ToCome(container, {"BehaviourTreeFactory", "AiTaskBuildersLibrary"});
}

}  // namespace Modules::Ai
