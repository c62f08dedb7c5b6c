/*
 * Runs missions from JSON graphs and compares what they tell, in order. A mission has quests that
 * follow one another, a quest has stages, and the steps of a stage are open side by side. The
 * usual path is to build a graph, Take it, Deliver items and read Told, which empties its list, so
 * an expectation covers what came since the last call. Other tests feed in graphs with mistakes
 * and expect the place to be named, and the last one checks how progress is saved.
 */
#include "core/signals/messages.h"
#include "engine/animation/animator.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"
#include "quests/generated/mission_context.h"
#include "quests/generated/mission_records_component.h"
#include "quests/generated/quest_action_context.h"
#include "quests/generated/quest_context.h"
#include "quests/graphs/quest_nodes.h"
#include "quests/mission_entities.h"
#include "quests/missions/quest_progress.h"
#include "quests/quest_entities.h"
#include "quests/tutorial/signals.h"
#include "quests_test.h"

namespace {

using Game::Models::Mission::MissionGraph;
using Game::Models::Tutorial::SignalTutorialStepComplete;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using enum Db::EObjectType;

// A piece of JSON to be put inside a step; the popup's signal then counts how often the step is
// entered.
constexpr char Dialog[] = R"("preActions": {"class": "DialogShowPreSa", "descriptionLocKey": "task_1"})";

class Missions : public QuestsTest {
 protected:
  void SetUp() override { Begin(); }
};

TEST_F(Missions, RunTheirQuestsInTurnAndAreNeverBegunTwice) {
  const Graph graph = MissionOf("A", {Obtain(1, Wood), Obtain(1, Stone)});
  // The same graph is asked for twice, here directly and again by Take, yet it is created once.
  contexts().missionAction().CreateEntity()->AddCreateMission(graph);
  Take(graph);
  EXPECT_THAT(Told(), ElementsAre("A created", "A started", "A1 started"));
  Deliver(1, Stone);  // too early
  Deliver(1, Wood);
  EXPECT_THAT(Told(), ElementsAre("A1 completed", "A2 started"));
  Deliver(1, Stone);
  EXPECT_THAT(Told(), ElementsAre("A2 completed", "A completed"));
  EXPECT_TRUE(contexts().quest().entities().empty());
  EXPECT_TRUE(contexts().questAction().entities().empty());

  // A finished mission stays known, so taking its graph again tells nothing.
  Take(graph);
  EXPECT_THAT(Told(), IsEmpty());
}

TEST_F(Missions, GiveWayToANewOneAndGoOnWithTheQuestThatWasStopped) {
  const auto& dialogs = Record<Game::Signals::SignalShowDialogPopup>();
  Take(MissionOf("A", {Obtain(1, Wood), Obtain(3, Stone, Dialog)}));
  Deliver(1, Wood);
  Told();
  const Graph other = MissionOf("B", {Obtain(1, Fiber)});
  Take(other);
  // The new mission is under way before the old one is told to stop.
  EXPECT_THAT(Told(), ElementsAre("B created", "B started after A", "B1 started", "A stopped"));
  // Indices follow the order of creation from 0, so 1 is the second mission, B.
  EXPECT_EQ(Ecs::Mission::GetRunningOrLastMission(contexts().mission()),
            Ecs::Mission::GetMissionByIndex(contexts().mission(), 1));

  Deliver(2, Stone);  // counts, although its quest is stopped
  EXPECT_THAT(dialogs, SizeIs(1));
  Deliver(1, Fiber);
  // The stopped mission goes on before the end of the other is told, and it takes up its second
  // quest, not its first.
  EXPECT_THAT(Told(), ElementsAre("B1 completed", "A started", "A2 started", "B completed"));
  EXPECT_THAT(dialogs, SizeIs(3)) << "The quest's text, and that of its step, which is entered anew";
  // Two stones came while it was stopped, so this one makes the three.
  Deliver(1, Stone);
  EXPECT_THAT(Told(), Contains("A completed"));
}

TEST_F(Missions, DoNotWaitForWhatCameWhileTheyWereStopped) {
  Take(MissionOf("A", {Obtain(3, Wood)}));
  Take(MissionOf("B", {Obtain(1, Wood)}));
  // The three pieces count for both missions. B needs one, and A, once it goes on, has its three
  // already and must finish without another arrival.
  Deliver(3, Wood);
  Step(2);
  EXPECT_THAT(Told(), testing::IsSupersetOf({"B completed", "A completed"}));
}

TEST_F(Missions, CountOnlyArrivalsOfTheirKindAndSourceAndAcceptTooMany) {
  Take(MissionOf("A", {Obtain(5, Wood)}));
  Told();
  // The next four deliveries each fail in one respect: the kind, the source, a source that is
  // missing, and a place outside the inventory.
  Deliver(9, Stone);
  Deliver(9, Wood, Source::Loot);
  Deliver(9, Wood, std::nullopt);
  Deliver(9, Wood, Source::Harvest, /*isInventory=*/false);
  Deliver(4, Wood);
  EXPECT_THAT(Told(), IsEmpty());
  // 4 + 4 is 8, more than the 5 asked for, and that is enough.
  Deliver(4, Wood);
  EXPECT_THAT(Told(), Contains("A completed"));
}

TEST_F(Missions, PassOverAFinishedStepWhenAnotherRestartsTheQuest) {
  const auto& dialogs = Record<Game::Signals::SignalShowDialogPopup>();
  const auto& steps = Record<SignalTutorialStepComplete>();
  // The two steps are joined by a comma into one string, so they are steps of a single quest and
  // not two quests.
  const Graph graph = MissionOf(
      "A",
      {Obtain(1, Wood, std::string(Dialog) + R"(, "postActions": {"class": "CompleteTutorialStepPostSa"})") +
       "," + Obtain(3, Stone, R"("eachObtainPostActions": [
                {"class": "FireSignalStepCompletePostSa", "stepName": "Each"},
                {"class": "AddRecordToNotesDiaryPostSa", "recordLocKey": "task_1"}])")});
  Take(graph);
  // A stone that does not complete its step restarts the quest, and the wood step, still open,
  // shows its dialog a second time.
  Deliver(1, Stone);
  EXPECT_THAT(dialogs, SizeIs(2)) << "An unfinished step is entered anew";
  Deliver(1, Wood);
  Deliver(1, Stone);
  Deliver(1, Stone);

  EXPECT_THAT(Told(), Contains("A completed"));
  // Two more stones restarted or ended the quest, but the finished wood step was not entered
  // again.
  EXPECT_THAT(dialogs, SizeIs(2));
  const auto named = [](const char* name) {
    return testing::Field(&SignalTutorialStepComplete::StepName, name);
  };
  // One signal for each of the three stones, with the wood's between the first and the second.
  EXPECT_THAT(steps, ElementsAre(named("Each"), named("Get_Wood"), named("Each"), named("Each")));
  // The same record was added with each stone and is kept once.
  EXPECT_THAT(Ecs::Mission::GetMissionByGraph(contexts().mission(), graph.get())->missionRecords().Value,
              SizeIs(1));
}

TEST_F(Missions, StopAtAStepThatAsksForAnotherLocation) {
  // The first stage allows Bay or Hills, the second only Hills. The quest runs through the first
  // and stops on reaching the second, though nothing has failed.
  const auto graph = ReadAsset<MissionGraph>(
      "A", R"({"firstStartQuestInfo": "1", "nodes": {
    "Bay": {"class": "LocationProperty", "locationName": "Bay"},
    "Hills": {"class": "LocationProperty", "locationName": "Hills"},
    "1": {"class": "QuestInfoNode", "ports": {"output": {"class": "StartStepNode", "ports": {"children": )" +
               Obtain(1, Wood, R"("properties": ["Bay.locationName", "Hills.locationName"])") + R"(,
      "output": {"class": "StartStepNode", "ports": {"output": {"class": "CompleteQuestNode"}, "children": )" +
               Obtain(1, Stone, R"("properties": "Hills.locationName")") + "}}}}}}}}");
  Take(graph);
  EXPECT_NE(Ecs::Quest::GetFirstRunningQuest(contexts().quest()), nullptr);
  Deliver(1, Wood);
  EXPECT_EQ(Ecs::Quest::GetFirstRunningQuest(contexts().quest()), nullptr);
}

TEST_F(Missions, TellOfANodeThatIsNoStep) {
  // The graph can be read; the mistake is reported when the mission is taken, and not thrown.
  Take(MissionOf("Mixed", {R"({"class": "DeleteMoveFingerPostSa"})"}));
  EXPECT_THAT(TakeErrors(),
              ElementsAre(HasSubstr("DeleteMoveFingerPostSa at 'children' is no QuestStepNode")));
}

TEST_F(Missions, ThatCannotRunAreMistakesOfTheirFile) {
  // Places are line and column from 1. In the third text the value "1" begins at column 25, after
  // the brace, a name of 21 characters, the colon and a space. Line breaks inside the raw strings
  // belong to the text, so moving them changes the places expected. The first two also lack a
  // firstStartQuestInfo, which shows that circles are looked for earlier.
  const std::pair<std::string, const char*> cases[] = {
      {R"({"nodes": {"1": {"class": "QuestInfoNode", "ports": {"output":
{"class": "CompleteQuestNode", "ports": {"output": "1"}}}}}})",
       "A.json:2:1: The quests lead in a circle"},
      {R"({"nodes": {"1": {"class": "StartStepNode", "ports": {"output": "1"}}}})",
       "A.json:1:17: The quests lead"},
      {R"({"firstStartQuestInfo": "1"})", "A.json:1:25: There is no node '1'"},
      {R"({"firstStartQuestInfo": "1", "nodes": {"1": {"class": "StartStepNode"}}})",
       "A.json:1:25: A mission begins"},
      {R"({"nodes": {"1": {"class": "QuestInfoNode"}}})",
       "A.json:1:1: A mission needs a firstStartQuestInfo"},
      {R"({"firstStartQuestInfo": "1", "nodes": {"1": {"class": "QuestInfoNode", "ports": {"output":
{"class": "StartStepNode"}}}}})",
       "A.json:1:45: The stages of this quest lead to no CompleteQuestNode"},
      {R"({"firstStartQuestInfo": "1", "nodes": {"1": {"class": "QuestInfoNode", "ports": {"output":
{"class": "CompleteQuestNode"}}},
"2": {"class": "QuestInfoNode"}}})",
       "A.json:3:6: No quest of the mission leads to this one"},
      {R"({"firstStartQuestInfo": "1", "nodes": {"1": {"class": "QuestInfoNode", "ports": {"output":
{"class": "StartStepNode", "ports": {"output": {"class": "CompleteQuestNode"}}}}}}})",
       "A.json:2:1: A stage needs steps"},
      {R"({"firstStartQuestInfo": "1", "nodes": {
"1": {"class": "QuestInfoNode", "ports": {"output": {"class": "CompleteQuestNode"}}},
"2": )" + Obtain(1, Wood, R"("preActions":
{"class": "SetMarkerToAllQuestItemsPreSa"})") +
           "}}",
       "A.json:5:1: The step of this action needs a MarkerProperty"},
  };
  for (const auto& [text, mistake] : cases) {
    // The lambda gets a reference of its own, because not every compiler can capture a structured
    // binding by name.
    EXPECT_THAT([&text = text] { ReadAsset<MissionGraph>("A", text); },
                testing::ThrowsMessage<io::TextError>(HasSubstr(mistake)));
  }
}

TEST_F(Missions, TakeAQuestsTotalFromItsProgressProperty) {
  const auto graph = ReadAsset<MissionGraph>("A", R"({"firstStartQuestInfo": "1", "nodes": {
    "1": {"class": "QuestInfoNode", "ports": {"output": {"class": "CompleteQuestNode", "ports": {"output": "2"}}}},
    "2": {"class": "QuestInfoNode", "ports": {"output": {"class": "CompleteQuestNode"},
      "totalProgress": {"class": "ProgressPropertyThreeOutputs", "val1": 2, "val2": 3, "val3": 4}}}}})");
  EXPECT_EQ(GetQuestInfos(*graph).at(0)->TotalProgress(), 1);
  // The total is the sum of the three values, 2 + 3 + 4; a quest without the property has 1.
  EXPECT_EQ(GetQuestInfos(*graph).at(1)->TotalProgress(), 9);
}

TEST_F(Missions, WaitForATurnToTheirSideAndShowOneFingerMeanwhile) {
  const auto turnTo = [&](float yaw) {
    Player().ReplaceRotation(types::Quaternion::FromEuler({0, yaw, 0}));
    Step(3);
  };
  const auto fingers = [&] { return canvas_->GetAllInChildren<engine::Animator>(); };
  Take(MissionOf(
      "A", {R"({"class": "PlayerRotateDirectionStepNode", "threshold": 90, "swipeSide": "Left", "ports": {
                             "preActions": {"class": "DisplayMoveFingerPreSa", "directionRightToLeft": true},
                             "postActions": {"class": "DeleteMoveFingerPostSa"}}},)" +
            Obtain(3, Wood)}));
  // The wood restarts the quest while the turn is still awaited, and this must not bring a second
  // finger.
  Deliver(1, Wood);
  ASSERT_THAT(fingers(), SizeIs(1));
  EXPECT_TRUE(fingers()[0]->IsInState("Left"));
  EXPECT_EQ(fingers()[0]->object().SiblingIndex(), 0);

  // 120 is far enough but to the wrong side, and -60 is the right side but short of 90. From there
  // to -95 is only 35, so the turn is not measured from the last pose.
  turnTo(120);
  turnTo(-60);
  EXPECT_THAT(fingers(), SizeIs(1));
  turnTo(-95);
  EXPECT_THAT(fingers(), IsEmpty());
  // The finished step also has to stop listening to the player's rotation.
  EXPECT_FALSE(Player().hasRotationListener());

  Deliver(1, Wood);
  Deliver(1, Wood);
  EXPECT_THAT(Told(), Contains("A completed"));
  // The first of these two deliveries restarts the quest again, and the finished turn must not
  // bring its finger back.
  EXPECT_THAT(fingers(), IsEmpty());
}

TEST(QuestProgress, IsAFractionAndIsSavedAsTwoNumbers) {
  const Game::Quests::QuestProgress progress{1, 4};
  EXPECT_EQ(progress.Value(), 0.25f);

  const auto state = progress.GetState();
  // The writer begins with a single byte, so it has to grow to hold the eight.
  ByteFormatter::ByteWriter writer(ByteFormatter::Bytes(1));
  RunSteps(*state.ToByte(writer), [] { return true; });
  ByteFormatter::Bytes expected(8);
  // Each number takes four bytes with the lowest first, so 1 is at byte 0, 4 at byte 4, and the
  // rest are zero.
  expected[0] = std::byte{1};
  expected[4] = std::byte{4};
  EXPECT_EQ(writer.ToArray(), expected);
}

}  // namespace
