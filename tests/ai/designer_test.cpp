/*
 * Checks the behaviour trees of the designer, from editing their nodes through writing and reading
 * their text to the table that hands them to the game. The first tests build nodes, link them and
 * turn them into XML and back. The table tests then read the same text from assets, where the
 * result is a plain tree of task names and values without the editor's data. Broken input is
 * covered at both levels, as are links that must be refused.
 */
#include <gmock/gmock.h>

#include "ai/designer/task_nodes.h"
#include "ai/designer/task_types.h"
#include "ai/trees/tree_settings_base.h"
#include "captured_log.h"

namespace {

using namespace BehaviourTreeDesigner;
using namespace BehaviourTreeDesigner::Tasks;
using namespace Game::Models::Ai::Tasks;
using Db::Ai::EEnemyType;
using Game::Models::Ai::GameBehaviourTreeScriptable;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;
using testing::ThrowsMessage;

// The exact form the serializer writes, so the order of attributes and children matters. The
// values 0, 2 and 6 are not set by the writing test and come from the defaults of the nodes. What
// hangs under no root goes into the unparented part.
constexpr const char* Text =
    R"(<behaviortree><root x="0" y="0" guid="r"><selector_repeater x="0" y="0" guid="">)"
    R"(<is_remaining_distance_low x="-1.5" y="3" guid="low" threshold="0" distanceType="UseMaxAttackDistance"/>)"
    R"(<wait_time x="7" y="0" guid="" minWaitTime="2" maxWaitTime="6"/></selector_repeater></root>)"
    R"(<unparented><inverter x="0" y="0" guid="loose">)"
    R"(<success_with_chance x="0" y="0" guid="" chance="1" outOf="100"/></inverter></unparented></behaviortree>)";

std::shared_ptr<GameBehaviourTreeScriptable> Asset(const std::string& name, const std::string& text) {
  auto asset = std::make_shared<GameBehaviourTreeScriptable>();
  asset->name(name);
  asset->serializedBehaviorTree = text;
  return asset;
}

TEST(Designer, WritesATreeAndReadsItBack) {
  BehaviorTreeData data;
  data.SetRoot(data.Add<RootScriptable>());
  data.rootNode->GUID = "r";
  auto& top = data.Add<Composites::SelectorRepeaterScriptable>();
  data.rootNode->ConnectChild(top);
  auto& wait = data.Add<WaitTimeActionScriptable>();
  wait.editorPosition.x = 7;
  // Connected before its sibling although it lies further right. SortChildren then orders them by
  // x, -1.5 before 7, as the expected text has them.
  top.ConnectChild(wait);
  auto& low = data.Add<IsRemainingDistanceLowConditionScriptable>();
  low.editorPosition = {-1.5f, 3};
  low.GUID = "low";
  low.distanceType = Game::Models::Ai::RemainingDistanceType::UseMaxAttackDistance;
  top.ConnectChild(low);
  top.SortChildren();
  auto& loose = data.Add<Decorators::InverterScriptable>();
  loose.GUID = "loose";
  // The inverter is never linked to the root, so it has to survive in the unparented part with its
  // child.
  loose.ConnectChild(data.Add<Default::SuccessWithChanceScriptable>());

  const auto asset = Asset("Guard", "");
  asset->Serialize(data);
  EXPECT_EQ(asset->serializedBehaviorTree, Text);

  const BehaviorTreeData read = asset->Deserialize();
  // The name is not in the text. It comes from the asset.
  EXPECT_EQ(read.Name, "Guard");
  EXPECT_EQ(read.GetNodeByGuid("low")->Ancestors().back(), read.rootNode);
  EXPECT_EQ(BehaviourTreeSerializer::Serialize(read), Text);
}

TEST(Designer, ReadsOnPastUnknownTasksAndParametersButNeedsPositions) {
  const CapturedLog log;
  // One text with several oddities: a parameter element that is no task, a task that cannot be
  // read, a number that is a word, and an enum given by its number.
  const BehaviorTreeData data = BehaviourTreeSerializer::Deserialize(
      "<behaviortree><root x='0' y='0'><selectorRandom x='0' y='0'><param/><wander_around_home x='0' y='0'/>"
      "<find_random_point x='0' y='0' minOffset='near'/><is_remaining_distance_low x='0' y='0' "
      "distanceType='1'/>"
      "</selectorRandom></root><unparented/></behaviortree>");
  EXPECT_THAT(log.troubles,
              ElementsAre("[BehaviourTreeSerializer] wander_around_home deserialization not implemented"));
  // The unreadable task stays in the tree as a Null node, so its siblings keep their places. The
  // word "near" became 0, and the 1 became the name of its enum value.
  EXPECT_THAT(BehaviourTreeSerializer::Serialize(data),
              testing::AllOf(HasSubstr("<Null "), HasSubstr(R"(minOffset="0" maxOffset="0")"),
                             HasSubstr("UseMaxAttackDistance")));

  // The first text lacks the y of the root, the second the unparented part. Neither is filled in
  // with a default.
  for (const char* text : {"<behaviortree><root x='0'/><unparented/></behaviortree>",
                           "<behaviortree><root x='0' y='0'/></behaviortree>"})
    EXPECT_THROW(BehaviourTreeSerializer::Deserialize(text), types::FormatError) << text;
}

TEST(Designer, ARefusedLinkChangesNothing) {
  RootScriptable root;
  Composites::SequenceScriptable sequence;
  AttackActionScriptable attack;
  NullScriptable stray;
  root.ConnectChild(sequence);
  sequence.ConnectChild(attack);

  // The root takes one child and has no parent, and Parent may not be set against what the lists
  // of children say. The checks after each throw show that both ends of the links are as before.
  const std::pair<std::function<void()>, std::string> cases[] = {
      {[&] { root.ConnectChild(stray); },
       "RootScriptable already has a connected child, cannot connect NullScriptable"},
      {[&] { sequence.ConnectChild(root); }, "The Root node cannot have a parent connection"},
      {[&] { sequence.DisconnectChild(stray); }, "NullScriptable is not a child of SequenceScriptable"},
      {[&] { attack.Parent(nullptr); }, "because SequenceScriptable still contains it"},
      {[&] { stray.Parent(&sequence); }, "SequenceScriptable must contain NullScriptable"}};
  for (const auto& [link, message] : cases) {
    EXPECT_THAT(link, ThrowsMessage<types::InvalidOperationError>(HasSubstr(message)));
    EXPECT_THAT(sequence.Children(), ElementsAre(&attack));
    EXPECT_THAT(attack.Ancestors(), ElementsAre(&sequence, &root));
    EXPECT_EQ(stray.Parent(), nullptr);
  }

  // Frees the sequence from both sides: the root can take a child again, and the attack has lost
  // its parent, so the Unparent below finds nothing to undo and merely logs.
  sequence.Disconnect();
  EXPECT_TRUE(root.CanConnectChild());
  const CapturedLog log;
  attack.Unparent();
  EXPECT_THAT(log.troubles,
              ElementsAre("Attempted unparenting AttackActionScriptable while it has no parent"));
}

TEST(Designer, EveryTaskOfTheMenuHasANameOfItsOwn) {
  const std::vector<TaskType> menu = BehaviourTreeEditorUtils::GetAllTasks();
  // A new task in the menu has to be counted here.
  EXPECT_EQ(menu.size(), 35u);
  // The lookup goes by name, so two tasks that shared one would get the same type back and one of
  // them would fail.
  for (const TaskType& task : menu)
    EXPECT_EQ(BehaviourTreeEditorUtils::GetTaskTypeByName(task.Name)->Type, task.Type) << task.Name;
}

TEST(TreeTable, ReadsTheTasksUnderTheRootOnce) {
  Db::Ai::Impl::AiBTreeSettingsBase table;
  table.EnemyAiTrees = {{EEnemyType::ZombieSimple, {Asset("A", Text), Asset("B", Text)}}};
  const auto& trees = table.Get(EEnemyType::ZombieSimple);
  ASSERT_EQ(trees.size(), 2u);
  EXPECT_EQ(trees[1].Name, "B");
  // The root itself is left out, and the tree starts with the task below it. Positions and guids
  // are not among the values, which is why the selector has none and the wait keeps two.
  EXPECT_EQ(trees[0].Task.TaskName, "selector_repeater");
  EXPECT_THAT(trees[0].Task.Values, testing::IsEmpty());
  EXPECT_THAT(trees[0].Task.ChildTasks.at(1).Values,
              ElementsAre(Pair("maxWaitTime", "6"), Pair("minWaitTime", "2")));

  // With the source emptied, the same address must come back. That proves the trees are kept after
  // the first call and that references to them stay good.
  table.EnemyAiTrees.clear();
  EXPECT_EQ(&table.Get(EEnemyType::ZombieSimple), &trees);
  EXPECT_THAT(
      [&] { table.Get(EEnemyType::ZombieSimple2); },
      ThrowsMessage<types::Error>("[AiBTreeSettingsBase] No fsm settings for enemy type ZombieSimple2"));
}

TEST(TreeTable, TellsABrokenTextByItsAssetWhenLoadedAndAtEveryCall) {
  // The first text is not well-formed XML. The second is, but its root has no position.
  for (const char* text : {"<behaviortree><root>", "<behaviortree><root/></behaviortree>"}) {
    Db::Ai::Impl::AiBTreeSettingsBase table;
    // A good asset stands before the torn one, so the message has to name the one that failed and
    // not the first in the list.
    table.EnemyAiTrees = {{EEnemyType::ZombieSimple, {Asset("Sound", Text), Asset("Torn", text)}}};
    const auto namesIt = ThrowsMessage<types::FormatError>(HasSubstr("\"Torn\""));
    EXPECT_THAT([&] { table.OnLoaded(); }, namesIt);
    // Asked twice, because a failed read must not leave a half-filled entry that the second call
    // would return.
    for (int call = 0; call < 2; ++call) EXPECT_THAT([&] { table.Get(EEnemyType::ZombieSimple); }, namesIt);
  }
}

}  // namespace
