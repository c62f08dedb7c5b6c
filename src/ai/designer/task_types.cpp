/*
 * Keeps the one table that ties each node class to its task name, a factory and the texts for the
 * designer's menu. Saving goes from class to name with GetTaskName, loading goes from name to
 * factory with GetTaskTypeByName, and GetAllTasks copies the rows meant for the menu. The table is
 * built on first use and not changed afterwards, so pointers and views into it stay valid. A node
 * class without a row cannot be saved, and a name without one loads as a NullScriptable.
 */
#include "ai/designer/task_types.h"

#include "ai/designer/task_nodes.h"
#include "ai/trees/task_names.h"
#include "types/class_name.h"

namespace BehaviourTreeDesigner::BehaviourTreeEditorUtils {
namespace {

using namespace BehaviourTreeDesigner::Tasks;
using namespace Game::Models::Ai;
using namespace Game::Models::Ai::Tasks;

// Fills a row from the node class: typeid gives the key for saving, and the lambda, having no
// captures, turns into the plain function pointer that Create holds. The texts are kept as views,
// so they must outlive the table, as literals do.
template <class Node>
TaskType Row(std::string_view name, std::string_view description = {}, std::string_view group = {},
             bool displayInContextMenu = true) {
  const auto create = []() -> std::unique_ptr<ATaskScriptable> { return std::make_unique<Node>(); };
  return {typeid(Node), create, name, description, group, displayInContextMenu};
}

// The enemies' own tasks are described by their names.
template <class Node>
TaskType GameRow(std::string_view name, std::string_view group) {
  // The name serves twice, as the key in the XML and as the description. The last argument is left
  // out, so these rows are shown in the menu.
  return Row<Node>(name, name, group);
}

// A lookup takes the first row that matches, so a name or class must stand here once; a later
// double would not be found. A name is also part of the saved XML: after a rename, elements
// written under the old name load as a NullScriptable. The order of the rows is the order that
// GetAllTasks returns.
const std::vector<TaskType>& TaskTypes() {
  // A local static is built on the first call, and only once even if several threads arrive
  // together.
  static const std::vector<TaskType> table{
      Row<NullScriptable>("Null"),
      Row<RootScriptable>("root", {}, {}, /*displayInContextMenu=*/false),
      Row<Decorators::InverterScriptable>(
          DefaultTaskNames::Inverter,
          "Like the NOT operator, the inverter decorator negates the result of its child node, i.e., SUCCESS "
          "state becomes FAILURE, and FAILURE becomes SUCCESS. RUNNING or ERROR states are returned as is."),
      Row<Composites::RepeatForeverScriptable>("repeatForever",
                                               "Repeat forever decorator sends the tick signal to its child "
                                               "every time that its child returns a SUCCESS or FAILURE."),
      Row<Decorators::RepeatUntilFailureScriptable>(
          "repeatUntilFailure",
          "This decorator keeps calling its child until the child returns a FAILURE value. When this happen, "
          "the decorator return a FAILURE state."),
      Row<Decorators::RepeatUntilSuccessScriptable>(
          "repeatUntilSuccess",
          "This decorator keeps calling its child until the child returns a SUCCESS value. When this happen, "
          "the decorator return a SUCCESS state."),
      Row<Decorators::ReturnFailureScriptable>(
          DefaultTaskNames::ReturnFailure,
          "Succeeder always returns a FAILURE, no matter what its child returns."),
      Row<Decorators::ReturnSuccessScriptable>(
          DefaultTaskNames::ReturnSuccess,
          "Succeeder always returns a SUCCESS, no matter what its child returns."),
      Row<Composites::ParallelScriptable>(
          "parallel",
          "The parallel node ticks all children sequentially from left to right, regardless of their return "
          "states. It returns SUCCESS if the number of succeeding children is larger than a local constant "
          "S, FAILURE if the number of failing children is larger than a local constant F or RUNNING "
          "otherwise."),
      Row<Composites::RepeaterScriptable>(
          DefaultTaskNames::Repeater,
          "The Repeater node ticks its children sequentially from left to right, until one of them returns "
          "FAILURE, RUNNING or ERROR, at which point the Sequence returns that state. If all children return "
          "the success state, the sequence also returns SUCCESS. After status CONTINUE an entire node will "
          "be repeated again."),
      Row<Composites::SelectorRandomScriptable>(
          "selectorRandom",
          "The Selector node ticks its children randomly with a shuffle algorithm, until one of them returns "
          "SUCCESS, RUNNING or ERROR, at which point it returns that state. If all children return the "
          "failure state, the priority also returns FAILURE."),
      Row<Composites::SelectorRepeaterScriptable>(
          DefaultTaskNames::SelectorRepeater,
          "The Selector node ticks its children sequentially from left to right, until one of them returns "
          "SUCCESS, RUNNING or ERROR, at which point it returns that state. If all children return the "
          "failure state, the priority also returns FAILURE. After status CONTINUE an entire node will be "
          "repeated again."),
      Row<Composites::SelectorScriptable>(
          DefaultTaskNames::Selector,
          "The Selector node ticks its children sequentially from left to right, until one of them returns "
          "SUCCESS, RUNNING or ERROR, at which point it returns that state. If all children return the "
          "failure state, the priority also returns FAILURE."),
      Row<Composites::SequenceScriptable>(
          DefaultTaskNames::Sequence,
          "The Sequence node ticks its children sequentially from left to right, until one of them returns "
          "FAILURE, RUNNING or ERROR, at which point the Sequence returns that state. If all children return "
          "the success state, the sequence also returns SUCCESS."),
      Row<Default::SuccessWithChanceScriptable>(
          DefaultTaskNames::SuccessWithChance,
          "Succeeder returns a SUCCESS with a chance, no matter what its child returns."),
      GameRow<AttackActionScriptable>(TaskNames::Attack, TaskGroupNames::Target),
      GameRow<ContinueGoingToTargetScriptable>(TaskNames::ContinueGoingToTarget, TaskGroupNames::Target),
      GameRow<FindConstructionToAttackActionScriptable>(TaskNames::FindConstructionToAttack,
                                                        TaskGroupNames::Target),
      GameRow<GoToNoiseActionScriptable>(TaskNames::GoToNoise, TaskGroupNames::Target),
      GameRow<HasTargetConditionScriptable>(TaskNames::HasTarget, TaskGroupNames::Target),
      GameRow<IsConstructionTargetConditionScriptable>(TaskNames::IsConstructionTarget,
                                                       TaskGroupNames::Target),
      GameRow<IsPlayerInRadiusConditionScriptable>(TaskNames::IsPlayerInRadius, TaskGroupNames::Target),
      GameRow<IsTargetAvailableConditionScriptable>(TaskNames::IsTargetAvailable, TaskGroupNames::Target),
      GameRow<IsTargetInAttackAngleConditionScriptable>(TaskNames::IsTargetInAttackAngle,
                                                        TaskGroupNames::Target),
      GameRow<IsTargetInAttackDistanceConditionScriptable>(TaskNames::IsTargetInAttackDistance,
                                                           TaskGroupNames::Target),
      GameRow<LookToTargetActionScriptable>(TaskNames::LookToTarget, TaskGroupNames::Target),
      GameRow<PathToPlayerExistsConditionScriptable>(TaskNames::PathToPlayerExists, TaskGroupNames::Target),
      GameRow<RemoveTargetActionScriptable>(TaskNames::RemoveTarget, TaskGroupNames::Target),
      GameRow<SetTargetPlayerActionScriptable>(TaskNames::SetTargetPlayer, TaskGroupNames::Target),
      GameRow<FindRandomPointActionScriptable>(TaskNames::FindRandomPoint, TaskGroupNames::Move),
      GameRow<MoveToTargetActionScriptable>(TaskNames::MoveToTarget, TaskGroupNames::Move),
      GameRow<RemoveDesiredPositionActionScriptable>(TaskNames::RemoveDesiredPosition, TaskGroupNames::Move),
      GameRow<IsRemainingDistanceLowConditionScriptable>(TaskNames::IsRemainingDistanceLow,
                                                         TaskGroupNames::Move),
      GameRow<IsAttackingConditionScriptable>(TaskNames::IsAttacking, TaskGroupNames::SelfState),
      GameRow<WaitTimeActionScriptable>(TaskNames::WaitTime, TaskGroupNames::SelfState),
      GameRow<WasAttackedConditionScriptable>(TaskNames::WasAttacked, TaskGroupNames::SelfState),
  };
  return table;
}

}  // namespace

// The match is exact, so "Parallel" does not find "parallel". The pointer leads into the table, so
// the caller must not delete it.
const TaskType* GetTaskTypeByName(std::string_view name) {
  const auto found = std::ranges::find(TaskTypes(), name, &TaskType::Name);
  return found == TaskTypes().end() ? nullptr : &*found;
}

// Expects the class of the object itself, as typeid gives it for a reference to a polymorphic
// node. A base such as AActionScriptable has no row, and is refused.
std::string_view GetTaskName(const std::type_info& type) {
  // A type_info cannot be copied; type_index wraps it into a value that can be compared with the
  // rows.
  const auto found = std::ranges::find(TaskTypes(), std::type_index(type), &TaskType::Type);
  // Throwing here ends a save before any text is returned, so the tree asset keeps the text that
  // it had.
  if (found == TaskTypes().end())
    throw types::ArgumentError("taskAttribute of task " + types::ClassName(type) + " is null");
  return found->Name;
}

std::vector<TaskType> GetAllTasks() {
  // Works on a copy, so that the erasing leaves the table whole. The copied views still point to
  // the same texts.
  std::vector<TaskType> shown = TaskTypes();
  // Only the root's row has the flag off, so the root is not offered. The other rows keep their
  // order.
  std::erase_if(shown, [](const TaskType& type) { return !type.DisplayInContextMenu; });
  return shown;
}

// Turns "repeatForever" into "RepeatForever". Only the first byte is passed to ToUpper, so a first
// letter that takes several bytes in UTF-8 is not treated as a whole.
std::string UppercaseFirst(std::string_view text) {
  // For an empty text, substr(1) below would throw std::out_of_range.
  if (text.empty()) return {};
  return types::ToUpper(text.substr(0, 1)).append(text.substr(1));
}

}  // namespace BehaviourTreeDesigner::BehaviourTreeEditorUtils
