// The tasks of the tutorial's nodes: turning, the swiping finger, and what analytics are told.

#include <any>

#include "engine/animation/animator.h"
#include "engine/objects/required_component.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/rotation_listener.h"
#include "graph/graph.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "presentation/camera_holders.h"
#include "quests/generated/quest_action_context.h"
#include "quests/generated/quest_entity.h"
#include "quests/generated/quest_params_component.h"
#include "quests/trees/task_builders.h"
#include "quests/tutorial/finger_template.h"
#include "quests/tutorial/nodes.h"
#include "quests/tutorial/registration.h"
#include "quests/tutorial/signals.h"
#include "types/log.h"
#include "types/text.h"

namespace Game::Models::Tutorial {
namespace {

using behaviour::Status;
using Mission::BehaviorTree::AActionBuilder;
using Mission::Quests::QuestStepNode;
using types::Quaternion;
using types::Vector3;

// Once done, it succeeds at once in every later pass.
class RotationTask final : public behaviour::Task, public IRotationListener {
 public:
  // Keeps references to the game and the node, so both must outlive the task.
  RotationTask(const GameContext& game, const PlayerRotateDirectionStepNode& node)
      : game_(game), node_(node) {}

  // Compares with the rotation at the start and does not add up single turns: 20 degrees one way
  // and 20 back leave an angle of 0. With a threshold of 30 and swipeSide Left, an angle of 40 and
  // a direction of -40 complete the task; a direction of +40 does not.
  void OnRotation(GameEntity*, Quaternion rotation) override {
    // Keeps the result once reached. Without this, turning back before the next OnUpdate would set
    // completed_ to false again.
    if (completed_) return;
    const float angle = types::Angle(initialRotation_, rotation);
    // The angle above has no sign, so the side is taken from the forward directions, measured
    // around the vertical axis.
    const float toTheRight =
        types::SignedAngle(initialRotation_ * Vector3::Forward, rotation * Vector3::Forward, Vector3::Up);
    types::Log::Info(types::Format("[PlayerRotateDirectionCondition] player angle: {0}, direction: {1},  {2}",
                                   angle, toTheRight, node_.swipeSide));
    // A direction of exactly 0 counts as Right.
    const SwipeSideType side = toTheRight < 0 ? SwipeSideType::Left : SwipeSideType::Right;
    completed_ =
        angle >= node_.threshold && (node_.swipeSide == SwipeSideType::Any || node_.swipeSide == side);
  }

 private:
  void OnStart() override {
    GameEntity& player = *game_.playerEntity();
    // Taken anew on each start, so the turn is measured from where the player faces now. It must
    // be set before the listener is added, as OnRotation compares with it.
    initialRotation_ = player.rotation().Value;
    player.AddRotationListener(this);
  }
  Status OnUpdate() override { return completed_ ? Status::Success : Status::Continue; }
  void OnExit() override {
    // The player may be gone by the time the task ends; otherwise this undoes the
    // AddRotationListener of OnStart.
    if (GameEntity* const player = game_.playerEntity()) player->StopListening(*this);
  }

  const GameContext& game_;
  const PlayerRotateDirectionStepNode& node_;
  Quaternion initialRotation_;
  bool completed_ = false;
};

// Among the quest's parameters, while it is shown.
constexpr char FingerKey[] = "finger";
using Finger = engine::Handle<engine::SceneObject>;

// Does nothing when no finger is stored, so it can be called before one is shown as well as after
// the step.
void DeleteFinger(QuestEntity& quest) {
  // Takes the entry out of the parameters at once, even if the finger itself no longer exists. The
  // extracted node stays alive to the end of the function, so the pointer into it remains valid.
  const auto stored = quest.questParams().Value.extract(FingerKey);
  const Finger* const finger = stored ? std::any_cast<Finger>(&stored.mapped()) : nullptr;
  if (finger && *finger) engine::Destroy(**finger);
}

}  // namespace

// The builder serves all quests, so the starting rotation and the result live in a RotationTask of
// their own for each tree that is filled.
class PlayerRotateDirectionStepNode::TaskBuilder final : public ATaskBuilder {
 public:
  INJECT(TaskBuilder(GameContext& game, QuestActionContext& questAction)) : ATaskBuilder(game, questAction) {}

  const std::type_info& NodeType() const override { return typeid(PlayerRotateDirectionStepNode); }

 private:
  void FillBody(behaviour::TreeBuilder& tree, QuestEntity&, const QuestStepNode& step) override {
    // The cast relies on NodeType(): the library picks a builder by the exact class of the node.
    tree.Add("PlayerRotateDirection",
             std::make_unique<RotationTask>(game_, static_cast<const PlayerRotateDirectionStepNode&>(step)));
  }
};

namespace StepActions::Pre {

class DisplayMoveFingerPreSa::TaskBuilder final : public AActionBuilder<DisplayMoveFingerPreSa> {
 public:
  INJECT(TaskBuilder(Camera::IUiCameraHolder& uiCamera))
      : AActionBuilder("DisplayMoveFinger"), uiCamera_(uiCamera) {}

 private:
  void Act(QuestEntity& quest, const DisplayMoveFingerPreSa& node) override {
    // Also needed for the emplace below, which leaves an existing entry untouched: the new finger
    // would not be stored and could not be deleted later.
    DeleteFinger(quest);  // of an earlier pass
    engine::SceneObject& finger =
        InstantiateFinger("FingerMoveTutorialView", uiCamera_.GetCamera()->object().Root());
    finger.SetAsFirstSibling();
    // The direction is only a choice between two triggers of the template's animator, which
    // therefore has to know both names.
    engine::RequiredComponent<engine::Animator>(finger).SetTrigger(node.directionRightToLeft ? "RightToLeft"
                                                                                             : "LeftToRight");
    // Stored with the quest because the builder is shared. DeleteMoveFingerPostSa finds the finger
    // under this key, and the stored type must remain Finger, or the any_cast in DeleteFinger
    // yields null.
    quest.questParams().Value.emplace(FingerKey, Finger(&finger));
  }

  const Camera::IUiCameraHolder& uiCamera_;
};

}  // namespace StepActions::Pre

namespace StepActions::Post {

class DeleteMoveFingerPostSa::TaskBuilder final : public AActionBuilder<DeleteMoveFingerPostSa> {
 public:
  TaskBuilder() : AActionBuilder("DeleteMoveFinger") {}

 private:
  // Removes whatever finger the quest has stored, without looking at the step it follows.
  void Act(QuestEntity& quest, const DeleteMoveFingerPostSa&) override { DeleteFinger(quest); }
};

class CompleteTutorialStepPostSa::TaskBuilder final : public AActionBuilder<CompleteTutorialStepPostSa> {
 public:
  INJECT(TaskBuilder(inject::SignalBus& signalBus))
      : AActionBuilder("CompleteTutorialStep"), signalBus_(signalBus) {}

 private:
  void Act(QuestEntity&, const CompleteTutorialStepPostSa& node) override {
    const auto* const step = Utils::GetInputValueCastTo<QuestStepNode>(node, "input");
    if (!step) throw types::NullReferenceError("CompleteTutorialStepPostSa follows no step");
    const types::Value parameter = step->GetParameter();
    // A step titled "Turn" with the parameter 30 is reported as "Turn_30", and without a parameter
    // as "Turn".
    signalBus_.Fire(SignalTutorialStepComplete{parameter.IsEmpty() ? step->title
                                                                   : step->title + "_" + parameter.ToText()});
  }

  inject::SignalBus& signalBus_;
};

// Sends the same signal as the builder above but reads no step, so it has no need of one at its
// input.
class FireSignalStepCompletePostSa::TaskBuilder final : public AActionBuilder<FireSignalStepCompletePostSa> {
 public:
  INJECT(TaskBuilder(inject::SignalBus& signalBus))
      : AActionBuilder("FireSignalStepComplete"), signalBus_(signalBus) {}

 private:
  void Act(QuestEntity&, const FireSignalStepCompletePostSa& node) override {
    signalBus_.Fire(SignalTutorialStepComplete{node.stepName});
  }

  inject::SignalBus& signalBus_;
};

}  // namespace StepActions::Post
}  // namespace Game::Models::Tutorial

// Makes the node classes known to the graph. Each of them also needs its builder in BindBuilders,
// or the library has none to return for it.
void Modules::Quests::Tutorial::RegisterNodes() {
  using namespace Game::Models::Tutorial;
  using namespace StepActions::Post;
  using namespace StepActions::Pre;
  graph::RegisterNodes<PlayerRotateDirectionStepNode, DisplayMoveFingerPreSa, CompleteTutorialStepPostSa,
                       DeleteMoveFingerPostSa, FireSignalStepCompletePostSa>();
}

void Modules::Quests::Tutorial::BindBuilders(inject::Container& container) {
  using namespace Game::Models::Tutorial;
  container.BindInterfaces<PlayerRotateDirectionStepNode::TaskBuilder>().Single();
  container.BindInterfaces<StepActions::Post::CompleteTutorialStepPostSa::TaskBuilder>().Single();
  container.BindInterfaces<StepActions::Post::FireSignalStepCompletePostSa::TaskBuilder>().Single();
  container.BindInterfaces<StepActions::Pre::DisplayMoveFingerPreSa::TaskBuilder>().Single();
  container.BindInterfaces<StepActions::Post::DeleteMoveFingerPostSa::TaskBuilder>().Single();
}
