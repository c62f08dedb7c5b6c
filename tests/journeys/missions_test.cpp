/*
 * Plays missions as a player would, by walking, harvesting, searching containers and closing
 * dialogs, and compares three records: the markers' places, the dialogs on the screen and the
 * mission signals in the order they were fired. The fixture gathers the signals and hands them
 * over in batches, so an expectation covers just what happened since the one before. Its
 * subscriptions hang on the game scene and are made again whenever a new one is loaded. The last
 * test starts the tutorial by running its start system by hand.
 */
#include "core/signals/missions.h"
#include "core/db/tables/progression.h"
#include "core/find_entities.h"
#include "ecs/systems.h"
#include "engine/animation/animator.h"
#include "engine/content/resources.h"
#include "game_model/generated/note_model_component.h"
#include "game_model/generated/owner_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "played_game.h"
#include "presentation/generated/marker_context.h"
#include "presentation/generated/marker_matcher.h"
#include "quests/generated/tutorial_context.h"
#include "quests/mission_entities.h"
#include "quests/mission_graph.h"
#include "quests/module.h"
#include "quests/note_model.h"
#include "quests/tutorial/signals.h"
#include "shipped_table.h"
#include "world/game_entities.h"

namespace {

using Db::EObjectType;
using Ecs::Mission::TutorialRunning;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using types::Vector3;

class OnAMission : public PlayedGame {
 protected:
  void SetUp() override {
    Begin();
    Listen();
  }

  // Listen comes last because the new scene has its own signal bus; without it nothing more would
  // be told after the return.
  void LeaveAndComeBack() {
    Press("Menu");
    Press("Main menu");
    FinishLoading();
    Press("Play");
    FinishLoading();
    Play(1);
    Listen();
  }

  void Listen() {
    // Quests are told by their bare name, and the other signals add a word, so that all can share
    // one list and keep their order.
    Hear(&Game::Signals::MissionsAndQuests::SignalMissionQuestStarted::QuestName, "");
    Hear(&Game::Signals::MissionsAndQuests::SignalMissionStopped::Name, " stopped");
    Hear(&Game::Signals::MissionsAndQuests::SignalMissionCompleted::Name, " completed");
    Hear(&Game::Models::Tutorial::SignalTutorialStepComplete::StepName, " done");
  }

  // The quests that began, and what else was told, since the last call.
  std::vector<std::string> Told() { return std::exchange(told_, {}); }

  // Where the HUD's markers point, but for the notes of other missions than these two.
  static std::vector<Vector3> Marked() {
    std::vector<Vector3> places;
    for (const MarkerEntity* marker : Contexts::sharedInstance().marker().GetGroup(MarkerMatcher::Link())) {
      const GameEntity& owner = *GetEntityWithUid(World(), marker->owner().Uid);
      // Notes are left out by their mission, but a marker whose owner has no note, such as a crate
      // to be searched, counts whatever mission it serves.
      const std::string mission = owner.hasNoteModel() ? owner.noteModel().Value->MissionGraph()->name() : "";
      if (mission.empty() || mission == "FishingVillage" || mission == "Firewood")
        places.push_back(GetPosition(owner));
    }
    return places;
  }

  void Interact(const Vector3& point, double seconds) {
    // Stops 1.2 short of the point, then turns to it, so that the button acts on this object.
    WalkTo(point, 1.2f);
    Face(point);
    Press("Button - Interact");
    Play(seconds);
  }
  void Harvest(EObjectType resource, int blows) {
    // The nearest one is looked up again for each blow, since the last blow may have used it up.
    // Trees are aimed at higher than plants.
    for (int blow = 0; blow < blows; ++blow)
      Interact(GetPosition(Nearest(resource)) + Vector3::Up * (resource == EObjectType::Tree ? 1 : 0.3f),
               1.5);
  }
  // From the container that is marked into a free slot of the bag, or onto a stack of its kind.
  void Fetch(const std::string& item, bool ontoStack = false) {
    // With several markers it would be unclear which container is meant. A failure here leaves
    // only this helper, and the test goes on.
    ASSERT_EQ(Marked().size(), 1u);
    Interact(Marked()[0] + Vector3::Up * 0.6f, 3);
    const std::vector<touch_screen::Control> controls = Screen().Reachable();
    // Looks for a slot by the start of its name and by its caption up to the first comma; a
    // caption without a comma is compared whole. When none fits, the drag is given a name that
    // tells so.
    const auto find = [&controls](const char* place, const std::string& kind) {
      const auto slot = std::ranges::find_if(controls, [&](const touch_screen::Control& control) {
        return control.name.starts_with(place) &&
               control.caption.substr(0, control.caption.find(',')) == kind;
      });
      return slot == controls.end() ? "no slot" : slot->name;
    };
    Do(fmt::format(R"(drag "{}" to "{}")", find("Loot", item), find("Bag", ontoStack ? item : "")));
    Press("Close");
    Play(1);
  }
  void Dismiss(const std::string& dialog) {
    EXPECT_THAT(Shown(), HasSubstr(dialog));
    // The dialog must also be in the log, where it can be read without the screen.
    EXPECT_THAT(log_.lines, testing::Contains(HasSubstr(dialog))) << "for whoever is not looking";
    Press("Button - Complete");
    Play(1);
  }

 private:
  template <class Signal>
  void Hear(std::string Signal::*name, const char* what) {
    // The member pointer picks which string of the signal is told, so one template serves all four
    // kinds.
    GameScene().signals().Subscribe<Signal>(
        [this, name, what](const Signal& signal) { told_.push_back(signal.*name + what); });
  }

  std::vector<std::string> told_;
};

TEST_F(OnAMission, ThePlayerHelpsTheVillageAndRunsAnErrandInBetween) {
  // No save tells to which location a crate belongs, and quests must find it all the same.
  LeaveAndComeBack();
  ASSERT_TRUE(World().isGameLoaded());
  // So that the second note comes before the whole wood is felled.
  const auto experience = device_->resources().Load<Db::Player::Impls::ExperienceByActionBase>(
      ShippedTable("ExperienceByActionBase"));
  // Changes the loaded table itself, so this must come before the first blow.
  for (auto& row : experience->experienceByActions) row.experience = 10;

  ASSERT_THAT(Marked(), ElementsAre(PlaceOf("Village Note")));
  Interact(Marked()[0], 1);
  EXPECT_THAT(Marked(), IsEmpty());
  Dismiss("A living soul!");
  // The quest wants three: two blows leave it open with no new dialog, and the third below ends it
  // and brings on the nets.
  Harvest(EObjectType::Tree, 2);
  EXPECT_THAT(Told(), ElementsAre("Pier"));
  EXPECT_THAT(Shown(), Not(HasSubstr("A living soul!"))) << "A partial delivery repeats no dialog";
  Harvest(EObjectType::Tree, 1);
  Dismiss("Now the nets");
  Harvest(EObjectType::Plant, 3);
  Dismiss("a radio");
  Fetch("RadioTablet");
  Dismiss("They answered!");
  EXPECT_THAT(Told(), ElementsAre("Nets", "Radio", "Boat"));
  EXPECT_THAT(Marked(), ElementsAre(PlaceOf("Pier Crate")));

  // Taken while Boat is still open: the new mission starts and the village's is stopped, its
  // marker included.
  Interact(PlaceOf("Shore Note"), 1);
  EXPECT_THAT(Told(), ElementsAre("Firewood", "FishingVillage stopped"));
  EXPECT_THAT(Marked(), IsEmpty());
  Dismiss("They cannot swim");
  Harvest(EObjectType::Tree, 1);
  Dismiss("That will burn all night.");
  // Puts one bandage in the bag beforehand, so that the one fetched next has a stack to be dropped
  // on.
  CreateAddItemInContainer(Contexts::sharedInstance().containerAction(),
                           {.ObjectType = EObjectType::Bandage,
                            .Count = 1,
                            .ContainerUid = GetInventoryUid(Contexts::sharedInstance().container())});
  Fetch("Bandage", true);
  // Finishing the errand takes the village up again at the quest where it stopped, so Boat is told
  // a second time and its dialog comes back below.
  EXPECT_THAT(Told(), ElementsAre("Bandages", "Boat", "Firewood completed"));

  Dismiss("The two bandages");
  Dismiss("They answered!");
  // Goes round by three corners before the last container is approached.
  for (const Vector3& corner : {Vector3{-8, 0, -2}, {-15, 0, -2}, {-15, 0, -36}}) WalkTo(corner);
  Fetch("Gasoline");
  EXPECT_THAT(Told(), ElementsAre("FishingVillage completed"));
  EXPECT_THAT(Marked(), IsEmpty());
  Dismiss("That fills her tank!");
}

TEST_F(OnAMission, ThePlayerLeavesInMidQuestAndBeginsAnewWithTheNote) {
  // The second pass finds the note marked again, which shows that the quest begun in the first was
  // dropped and not resumed.
  for (int game = 1; game <= 2; ++game) {
    ASSERT_THAT(Marked(), ElementsAre(PlaceOf("Village Note"))) << game;
    Interact(Marked()[0], 1);
    Dismiss("A living soul!");
    Harvest(EObjectType::Tree, 1);
    LeaveAndComeBack();
  }
}

TEST_F(OnAMission, ThePlayerIsTaughtToLookAroundAndToSearch) {
  TutorialContext& commands = Contexts::sharedInstance().tutorial();
  // False as well when the finger is not in any scene, so the later check holds whether it is gone
  // or merely shows another side.
  const auto fingerSwipes = [&](const char* side) {
    const engine::SceneObject* const finger = device_->scenes().FindObject("FingerMoveTutorialView");
    return finger && finger->Get<engine::Animator>()->IsInState(side);
  };
  EXPECT_FALSE(TutorialRunning);
  EXPECT_THAT(Shown(), HasSubstr("[Health]"));

  // A child of the game scene's container: the start system is bound here alone, yet it works on
  // the running game.
  const auto beside = std::make_shared<inject::Container>(GameScene().shared_from_this());
  Modules::Quests::BindTutorialStart(*beside);
  auto& start = beside->Resolve<ecs::IExecuteSystem>();
  // The command must exist before the system runs, and both are done by hand, since the game
  // itself does not execute this instance.
  commands.CreateEntity()->isInitTutorial(true);
  start.Execute();
  Play(0.5);
  EXPECT_TRUE(TutorialRunning);
  EXPECT_THAT(Shown(), Not(HasSubstr("[Health]")));

  EXPECT_TRUE(fingerSwipes("Right"));
  // Each swipe finishes the step that the finger is showing: right first, after which it shows
  // left.
  Do(R"(drag "Touchpad" 700 0)");
  Play(0.5);
  EXPECT_TRUE(fingerSwipes("Left"));
  Do(R"(drag "Touchpad" -800 0)");
  Play(1);
  EXPECT_FALSE(fingerSwipes("Left"));
  Dismiss("search the crate");
  Fetch("Note");
  // The order matters: a step is told as done before the quest that it leads to begins, and the
  // mission's completion comes last.
  EXPECT_THAT(Told(), ElementsAre("Look", "Look right done", "Look left done", "Search", "Take_Note done",
                                  "Finished done", "Tutorial completed"));

  // A start that finds the mission completed is what ends the tutorial.
  commands.CreateEntity()->isInitTutorial(true);
  start.Execute();
  Play(0.5);
  EXPECT_FALSE(TutorialRunning);
  EXPECT_THAT(Shown(), HasSubstr("[Health]"));
  EXPECT_THAT(Marked(), ElementsAre(PlaceOf("Village Note")));
}

}  // namespace
