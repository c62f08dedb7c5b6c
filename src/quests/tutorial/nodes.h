#pragma once

#include <string>

#include "quests/graphs/quest_nodes.h"

// What the tutorial's graph has beside the nodes of all missions.
namespace Game::Models::Tutorial {

ENUM(SwipeSideType, (Right, 0), (Left, 1), (Any, 2))

// Waits until the player has turned so far from where he faced when the step began.
class PlayerRotateDirectionStepNode final : public Mission::Quests::QuestStepNode {
 public:
  class TaskBuilder;

  // In degrees.
  float threshold = 0;
  SwipeSideType swipeSide{};

  RECORD(PlayerRotateDirectionStepNode, (title), (threshold), (swipeSide))
};

namespace StepActions::Pre {

// Shows a finger that swipes across the screen.
class DisplayMoveFingerPreSa final : public Mission::Quests::APreStepAction {
 public:
  class TaskBuilder;

  bool directionRightToLeft = false;

  RECORD(DisplayMoveFingerPreSa, (directionRightToLeft))
};

}  // namespace StepActions::Pre

namespace StepActions::Post {

class DeleteMoveFingerPostSa final : public Mission::Quests::APostStepAction {
 public:
  class TaskBuilder;
};

// Tells analytics of its step, by the step's title and parameter.
class CompleteTutorialStepPostSa final : public Mission::Quests::APostStepAction {
 public:
  class TaskBuilder;
};

// The same under a name of its own.
class FireSignalStepCompletePostSa final : public Mission::Quests::APostStepAction {
 public:
  class TaskBuilder;

  std::string stepName;

  FireSignalStepCompletePostSa() { DeclareInputs({"stepName"}); }

  RECORD(FireSignalStepCompletePostSa, (stepName))
};

}  // namespace StepActions::Post
}  // namespace Game::Models::Tutorial
