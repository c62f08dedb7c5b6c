// How a quest's chain of nodes becomes its tree.

#include <typeindex>
#include <unordered_map>

#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "quests/generated/quest_action_context.h"
#include "quests/generated/quest_context.h"
#include "quests/graphs/properties.h"
#include "quests/graphs/quest_utils.h"
#include "quests/quest_entities.h"
#include "quests/trees/registration.h"
#include "quests/trees/task_builders.h"
#include "quests/trees/tree_factory.h"

using behaviour::Status;
using behaviour::TreeBuilder;

namespace Game::Models::Mission::BehaviorTree::Impl {
namespace {

// Finds the task builder for a node by the node's class. It holds plain pointers and doesn't own
// the builders.
class QuestTaskBuildersLibrary final : public Implements<IQuestTaskBuildersLibrary, inject::IInitializable> {
 public:
  INJECT(QuestTaskBuildersLibrary(std::vector<IQuestNodeTaskBuilder*> builders)) {
    for (IQuestNodeTaskBuilder* builder : builders) {
      // Two builders for one class stop the construction with an error; otherwise one of them
      // would be ignored without a sign.
      if (!taskBuilders_.emplace(builder->NodeType(), builder).second)
        throw types::DuplicateKeyError("Two task builders for node " + types::ClassName(builder->NodeType()));
    }
  }

  // Builders that fill child nodes need the library, while the library's constructor needs the
  // builders. Handing itself over afterwards breaks that circle, so this must have run before such
  // a builder fills a tree.
  void Initialize() override {
    for (const auto& [type, builder] : taskBuilders_) {
      if (auto* parent = dynamic_cast<ATaskBuilderWithLibrary*>(builder)) parent->TaskBuildersLibrary = this;
    }
  }

  IQuestNodeTaskBuilder& Get(const std::type_info& nodeType) const override {
    // The class must match exactly: a node derived from a known class isn't found under its base
    // and needs a builder of its own.
    const auto found = taskBuilders_.find(nodeType);
    if (found == taskBuilders_.end())
      throw types::ArgumentError("No task builder for node " + types::ClassName(nodeType));
    return *found->second;
  }

 private:
  std::unordered_map<std::type_index, IQuestNodeTaskBuilder*> taskBuilders_;
};

// Walks a quest's chain of nodes and lets the builder of each add its part to one root sequence,
// so the parts run in the order of the chain.
class QuestBehaviourTreeFactory final : public Implements<IQuestBehaviourTreeFactory> {
 public:
  INJECT(QuestBehaviourTreeFactory(IQuestTaskBuildersLibrary& library)) : library_(library) {}

  std::shared_ptr<behaviour::Tree> Create(QuestEntity& quest, const Quests::QuestInfoNode& info) override {
    TreeBuilder tree;
    tree.Name(info.Title()).Sequence("sequence");
    BuildTree(tree, quest, info);
    return tree.End().Build();
  }

 private:
  // Up to the node that completes the quest: what follows that is another quest.
  void BuildTree(TreeBuilder& tree, QuestEntity& quest, const Quests::AQuestNode& first) const {
    // For a chain of info, start step, complete and the info of a second quest, the first three
    // are filled and the walk ends. A chain that runs out before a complete node also ends it, and
    // the tree then completes no quest.
    for (const Quests::AQuestNode* node = &first; node; node = node->OutputNode()) {
      // The typeid of the dereferenced node gives its actual class, not AQuestNode. The complete
      // node is filled before the return below, so its action still belongs to this tree.
      library_.Get(typeid(*node)).Fill(tree, quest, *node);
      if (dynamic_cast<const Quests::CompleteQuestNode*>(node)) return;
    }
  }

  const IQuestTaskBuildersLibrary& library_;
};

}  // namespace
}  // namespace Game::Models::Mission::BehaviorTree::Impl

namespace Game::Models::Mission::Quests {

// Adds nothing, yet must exist: the chain begins with the info node, and the library throws for a
// node without a builder.
class QuestInfoNode::TaskBuilder final : public Implements<BehaviorTree::IQuestNodeTaskBuilder> {
 public:
  const std::type_info& NodeType() const override { return typeid(QuestInfoNode); }
  // The node only names the tree.
  void Fill(TreeBuilder&, QuestEntity&, const graph::Node&) override {}
};

// Sets the child steps side by side in one parallel node, each filled by the builder of its own
// class.
class StartStepNode::TaskBuilder final : public BehaviorTree::ATaskBuilderWithLibrary {
 public:
  const std::type_info& NodeType() const override { return typeid(StartStepNode); }

  void Fill(TreeBuilder& tree, QuestEntity& quest, const graph::Node& node) override {
    const std::vector<const QuestStepNode*> steps = static_cast<const StartStepNode&>(node).Children();
    // A start without steps is refused while the tree is built, before the quest can run.
    if (steps.empty()) throw types::ArgumentError("StartStepNode children is null");
    tree.Parallel("parallel");
    FillEach(tree, quest, steps);
    tree.End();
  }
};

class CompleteQuestNode::TaskBuilder final : public BehaviorTree::AActionBuilder<CompleteQuestNode> {
 public:
  INJECT(TaskBuilder(QuestContext& quests, QuestActionContext& questAction))
      : AActionBuilder("CompleteQuest"), quests_(quests), questAction_(questAction) {}

 private:
  // Completes this quest and, where the chain goes on with the info node of a quest that has been
  // created, starts that one. Both are requests, so neither quest changes within this call.
  void Act(QuestEntity& quest, const CompleteQuestNode& node) override {
    questAction_.CreateEntity()->AddCompleteQuest(quest.uid().Value);
    const auto* const nextInfo = Utils::GetOutputValueCastTo<QuestInfoNode>(node, "output");
    // Null when nothing follows or no quest was made from that node; the chain of quests then ends
    // with the completion.
    if (const QuestEntity* next = Ecs::Quest::GetQuestByInfo(quests_, nextInfo))
      questAction_.CreateEntity()->AddStartQuest(next->uid().Value);
  }

  QuestContext& quests_;
  QuestActionContext& questAction_;
};

namespace {

// Stops the quest when the step asks for another location than the one that is played in.
class CheckLocationTask final : public behaviour::Task {
 public:
  CheckLocationTask(const QuestStepNode& step, const QuestEntity& quest, GameContext& game,
                    QuestActionContext& questAction)
      : property_(step.GetProperty<Properties::LocationProperty>()),
        quest_(quest),
        locations_(game.GetGroup(GameMatcher::LocationType())),
        questAction_(questAction) {}

 private:
  Status OnUpdate() override {
    if (!property_) return Status::Success;
    for (const GameEntity* location : locations_) {
      // One location with the right name is enough. The group is read at each update, so a change
      // of location since the building of the tree is noticed.
      if (QuestUtils::IsNamed(location, property_->locationName)) return Status::Success;
    }
    // Failure alone would only end this pass; the request is what stops the quest. It goes by uid
    // and is carried out elsewhere.
    questAction_.CreateEntity()->AddStopQuest(quest_.uid().Value);
    return Status::Failure;
  }

  const Properties::LocationProperty* property_;
  const QuestEntity& quest_;
  const ecs::Group<GameEntity>& locations_;
  QuestActionContext& questAction_;
};

}  // namespace

// The frame shared by the steps: location check, pre-actions, the body of the derived builder,
// post-actions. As they form a sequence, a failure keeps the later parts from running: a wrong
// location prevents the pre-actions, and an unfinished body the post-actions.
void QuestStepNode::ATaskBuilder::Fill(TreeBuilder& tree, QuestEntity& quest, const graph::Node& node) {
  const auto& step = static_cast<const QuestStepNode&>(node);
  tree.Sequence("sequence");
  tree.Add("Check Location", std::make_unique<CheckLocationTask>(step, quest, game_, questAction_));
  FillEach(tree, quest, step.PreActions());
  FillBody(tree, quest, step);
  FillEach(tree, quest, step.PostActions());
  tree.End();
}

}  // namespace Game::Models::Mission::Quests

void Modules::Quests::Trees::BindQuestTrees(inject::Container& container) {
  using namespace Game::Models::Mission::BehaviorTree::Impl;
  using namespace Game::Models::Mission::Quests;
  // Bound by interfaces, the library is found by the factory as the lookup and is also offered for
  // initialization, which it needs to reach the parent builders. The three builders below go into
  // its list; a further class of node needs its builder bound as well, or the creation of a tree
  // holding it throws.
  container.BindInterfaces<QuestTaskBuildersLibrary>().Single();
  container.BindInterfaces<QuestBehaviourTreeFactory>().Single();
  container.BindInterfaces<StartStepNode::TaskBuilder>().Single();
  container.BindInterfaces<CompleteQuestNode::TaskBuilder>().Single();
  container.BindInterfaces<QuestInfoNode::TaskBuilder>().Single();
}
