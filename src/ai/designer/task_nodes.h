/*
 * Declares the classes of the tasks that can stand below a tree's root. The base class decides how
 * many children a node takes: composites several, decorators one, actions none. Many classes add
 * nothing of their own, because the class itself says which task it is: the table in
 * task_types.cpp ties it to a name, which the serializer writes. A new class needs a row there, or
 * saving it throws.
 */
#pragma once

#include "ai/designer/nodes.h"
#include "ai/trees/remaining_distance_type.h"

// The nodes that an author can place. The game cannot build all of them; see docs/behaviour.md.

namespace BehaviourTreeDesigner::Tasks::Composites {

// RepeatForever counts as a composite here, so it is not held to one child as the decorators are.
struct RepeatForeverScriptable final : ACompositeScriptable {};
struct ParallelScriptable final : ACompositeScriptable {};
struct RepeaterScriptable final : ACompositeScriptable {};
struct SelectorRandomScriptable final : ACompositeScriptable {};
struct SelectorRepeaterScriptable final : ACompositeScriptable {};
struct SelectorScriptable final : ACompositeScriptable {};
struct SequenceScriptable final : ACompositeScriptable {};

}  // namespace BehaviourTreeDesigner::Tasks::Composites

namespace BehaviourTreeDesigner::Tasks::Decorators {

// These have room for a child only while they have none: CanConnectChild turns false once one is
// attached.
struct InverterScriptable final : ADecoratorBaseScriptable {};
struct RepeatUntilFailureScriptable final : ADecoratorBaseScriptable {};
struct RepeatUntilSuccessScriptable final : ADecoratorBaseScriptable {};
struct ReturnFailureScriptable final : ADecoratorBaseScriptable {};
struct ReturnSuccessScriptable final : ADecoratorBaseScriptable {};

}  // namespace BehaviourTreeDesigner::Tasks::Decorators

namespace Game::Models::Ai::Tasks {

using BehaviourTreeDesigner::Tasks::AActionScriptable;

namespace TaskGroupNames {

// Group labels for the task table, which keeps views of them; literals live as long as the
// program.
inline constexpr const char* Target = "Target";
inline constexpr const char* Move = "Move";
inline constexpr const char* SelfState = "Self State";

}  // namespace TaskGroupNames

// Conditions and actions share one base, so both are leaves that ignore ConnectChild. Those
// without fields inherit the empty Serialize and Deserialize, and only their position and GUID are
// stored as attributes.
struct AttackActionScriptable final : AActionScriptable {};
struct ContinueGoingToTargetScriptable final : AActionScriptable {};
struct FindConstructionToAttackActionScriptable final : AActionScriptable {};
struct GoToNoiseActionScriptable final : AActionScriptable {};
struct HasTargetConditionScriptable final : AActionScriptable {};
struct IsConstructionTargetConditionScriptable final : AActionScriptable {};
struct IsPlayerInRadiusConditionScriptable final : AActionScriptable {};
struct IsTargetAvailableConditionScriptable final : AActionScriptable {};
struct IsTargetInAttackAngleConditionScriptable final : AActionScriptable {};
struct IsTargetInAttackDistanceConditionScriptable final : AActionScriptable {};
struct LookToTargetActionScriptable final : AActionScriptable {};
struct PathToPlayerExistsConditionScriptable final : AActionScriptable {};
struct RemoveTargetActionScriptable final : AActionScriptable {};
struct SetTargetPlayerActionScriptable final : AActionScriptable {};
struct MoveToTargetActionScriptable final : AActionScriptable {};
struct RemoveDesiredPositionActionScriptable final : AActionScriptable {};
struct IsAttackingConditionScriptable final : AActionScriptable {};
struct WasAttackedConditionScriptable final : AActionScriptable {};

// 5 and 10 are for a freshly made node. Deserialize sets both fields, so an element that lacks
// maxOffset gives 0, not 10.
struct FindRandomPointActionScriptable final : AActionScriptable {
  int minOffset = 5;
  int maxOffset = 10;

  void Serialize(io::XmlElement& element) const override;
  void Deserialize(const io::XmlElement& element) override;
};

struct IsRemainingDistanceLowConditionScriptable final : AActionScriptable {
  float threshold = 0;
  RemainingDistanceType distanceType = RemainingDistanceType::UseThresholdValue;

  void Serialize(io::XmlElement& element) const override;
  void Deserialize(const io::XmlElement& element) override;
};

struct WaitTimeActionScriptable final : AActionScriptable {
  float minWaitTime = 2;
  float maxWaitTime = 6;

  void Serialize(io::XmlElement& element) const override;
  void Deserialize(const io::XmlElement& element) override;
};

namespace Default {

struct SuccessWithChanceScriptable final : AActionScriptable {
  int chance = 1;
  int outOf = 100;

  void Serialize(io::XmlElement& element) const override;
  void Deserialize(const io::XmlElement& element) override;
};

}  // namespace Default
}  // namespace Game::Models::Ai::Tasks
