// The step that waits for items. A delivery that is not yet enough fails the whole tree, which begins again
// in the next frame; the totals outlast that.

#include <fmt/format.h>

#include "core/signals/container.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "quests/generated/quest_action_context.h"
#include "quests/generated/quest_entity.h"
#include "quests/graphs/step_nodes.h"
#include "quests/trees/registration.h"
#include "quests/trees/task_builders.h"

namespace Game::Models::Mission::Quests::Steps {
namespace {

using behaviour::Status;
using behaviour::TreeBuilder;
using Signals::Container::SignalAddItemInContainer;

// Succeeds after each delivery. From its first start on it counts, also between passes and while its quest is
// stopped.
class ObtainItemTask final : public behaviour::Task {
 public:
  ObtainItemTask(inject::SignalBus& signalBus, const ObtainItemsOfSameTypeQuestStepNode& node, int amount)
      : signalBus_(signalBus), node_(node), amount_(amount) {}

  // The total may go past the amount: with 10 required, deliveries of 4 and 7 give 11, which is
  // enough. An amount of 0 is met before the first delivery.
  bool HasAll() const { return currentAmount_ >= amount_; }
  int LastAddedCount() const { return lastAddedCount_; }
  void Clear() { deliveries_.Clear(); }

 private:
  void OnInit() override {
    // The subscription is kept apart from the running state, so deliveries add to the total even
    // when the task isn't being ticked.
    deliveries_.Set(signalBus_.Subscribe<SignalAddItemInContainer>(
        [this](const SignalAddItemInContainer& signal) { OnItemsAdded(signal); }));
  }
  // If the total was reached between passes, the new start succeeds at once; otherwise it waits
  // for the next delivery.
  void OnStart() override { executing_ = !HasAll(); }
  Status OnUpdate() override { return executing_ ? Status::Continue : Status::Success; }

  void OnItemsAdded(const SignalAddItemInContainer& signal) {
    if (!signal.IsInventoryOrInbox || signal.Source != node_.source) return;
    // The type is asked for at each signal, through the node's input with its own field as the
    // fallback, while the amount is fixed when the tree is built.
    if (signal.ObjectType != node_.GetInputValue("objectType", node_.objectType)) return;
    // Lets the next update succeed even if the total is still too small. Whether it is enough is
    // decided by the last node of the sequence.
    executing_ = false;
    lastAddedCount_ = signal.AddedCount;
    currentAmount_ += signal.AddedCount;
  }

  inject::SignalBus& signalBus_;
  const ObtainItemsOfSameTypeQuestStepNode& node_;
  int amount_;
  rx::SerialSubscription deliveries_;
  bool executing_ = false;
  std::int64_t currentAmount_ = 0;
  int lastAddedCount_ = 0;
};

}  // namespace

class ObtainItemsOfSameTypeQuestStepNode::TaskBuilder final : public ATaskBuilder {
 public:
  INJECT(TaskBuilder(GameContext& game, QuestActionContext& questAction, inject::SignalBus& signalBus))
      : ATaskBuilder(game, questAction), signalBus_(signalBus) {}

  const std::type_info& NodeType() const override { return typeid(ObtainItemsOfSameTypeQuestStepNode); }

  // Once the step has succeeded, later passes go past it and all its actions.
  void Fill(TreeBuilder& tree, QuestEntity& quest, const graph::Node& node) override {
    // The flag lives in the decorator and so as long as the tree. Failure and Continue leave it
    // down, and the step is ticked again; after a success the step isn't touched any more, though
    // the tree may begin again because of another step.
    tree.Decorator("once", [isFinished = false](behaviour::Node& step) mutable {
      const Status status = isFinished ? Status::Success : step.Tick();
      isFinished = status == Status::Success;
      return status;
    });
    // Filled inside the decorator, so the location check and the pre- and post-actions are skipped
    // along with the body.
    ATaskBuilder::Fill(tree, quest, node);
    tree.End();
  }

 private:
  void FillBody(TreeBuilder& tree, QuestEntity& quest, const QuestStepNode& step) override {
    const auto& node = static_cast<const ObtainItemsOfSameTypeQuestStepNode&>(step);
    const int required = node.GetInputValue("amount", node.amount);
    auto made = std::make_unique<ObtainItemTask>(signalBus_, node, required);
    // Taken before the pointer is moved. The move hands over ownership but not the object's
    // address, so the lambdas below can use the task while the tree holds it.
    ObtainItemTask& task = *made;

    tree.Sequence("sequence");
    tree.Add(fmt::format("Obtain {} {}", required, types::EnumName(node.objectType)), std::move(made));
    tree.Do("UpdateQuestProgress", [this, &quest, &task] {
      questAction_.CreateEntity()->AddUpdateQuestProgress(quest.uid().Value, task.LastAddedCount(), nullptr);
      return Status::Success;
    });
    // These run after each delivery, enough or not; the step's own post-actions wait until the
    // whole body succeeds.
    FillEach(tree, quest, Utils::GetOutputValuesAsList<APostStepAction>(node, "eachObtainPostActions"));
    // With 10 required, a delivery of 4 reports progress 4 and fails here; the next pass, with 7
    // more, reports 7, finds 11 and succeeds. Clear then ends the counting.
    tree.Do("AllItemsObtained", [&task] {
      if (!task.HasAll()) return Status::Failure;
      task.Clear();
      return Status::Success;
    });
    tree.End();
  }

  inject::SignalBus& signalBus_;
};

}  // namespace Game::Models::Mission::Quests::Steps

void Modules::Quests::Trees::BindObtainStepBuilder(inject::Container& container) {
  // Bound by its interfaces, the builder joins the list that the builders' library is constructed
  // with.
  container
      .BindInterfaces<Game::Models::Mission::Quests::Steps::ObtainItemsOfSameTypeQuestStepNode::TaskBuilder>()
      .Single();
}
