/*
 * Tests saving and loading with the real files: that a played state survives many loads, when
 * saves are written and to which files, that a save outlives the end of its scene, and how
 * resources wait to grow again. The usual path is to change the world, take a Snapshot, save,
 * restart and compare. Entities and references from before a restart are void afterwards, so the
 * tests keep Uids, counts and texts instead.
 */
#include "core/db/items/objects.h"
#include "core/db/world/location.h"
#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "core/signals/game.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/container_matcher.h"
#include "inventory/generated/in_container_component.h"
#include "inventory/stacks.h"
#include "io/files.h"
#include "presentation/location_view_holder.h"
#include "saved_game.h"
#include "survival/generated/skill_action_context.h"
#include "survival/skill_requests.h"
#include "windows/window_signals.h"

namespace {

using namespace Ecs::Access;
using Db::EObjectType;
using testing::HasSubstr;

// Changes as many kinds of state as it can, notes the result, and then demands the same after each
// of eleven loads.
TEST_F(SavedGame, StaysTheSameThroughTenRestartsAndTheMenu) {
  Restart();
  const int slots = *Snapshot().Inventory.Capacity + 2;  // with the windbreaker's
  Give(EObjectType::Plank, 3);
  Give(EObjectType::Windbreaker, 1);
  SimpleUi::OpenWindow(GameScene().signals(), "Equipment", SimpleUi::EWindowLayer::Local);
  // The labels can be dragged only while the window is open, hence the opening before and the
  // closing after.
  Do(R"(drag "Windbreaker" to "Outerwear")");
  SimpleUi::BackWindow(GameScene().signals(), SimpleUi::EWindowLayer::Local);
  Ecs::SkillAction::ChangeExperience(All().skillAction(), Player().uid().Value, 200);
  Ecs::SkillAction::IncrementStrengthSkill(All().skillAction());
  const auto first = [](const auto& matcher) { return World().GetGroup(matcher).First(); };
  first(GameMatcher::Resource())->ReplaceDurability(0);
  first(GameMatcher::Door())->isOpened(true);
  const Uid looted =
      first(GameMatcher::AllOf(GameMatcher::DropContainer(), GameMatcher::Index()))->uid().Value;
  // Runs over a copy, so that the loop is not upset if emptied stacks leave the container
  // meanwhile.
  for (ContainerItemEntity* stack : ecs::Copy(GetEntitiesWithInContainer(All().containerItem(), looted)))
    stack->ReplaceCount(0);
  GameEntity* const unlocked = first(GameMatcher::AllOf(GameMatcher::DropContainer(), GameMatcher::Locked()));
  unlocked->isLocked(false);
  // The lock is noted twice, on the world's entity and on the container with the same Uid, and
  // both have to be opened.
  GetContainer(All().container(), unlocked->uid().Value).isLocked(false);
  first(GameMatcher::DropContainer())->isInspected(true);
  // Lets the systems react to all the changes, so that the reference below is taken from a settled
  // world.
  Play(0.5);
  const std::string played = Lasting(Snapshot());
  const std::size_t shown =
      World().GetGroup(GameMatcher::AllOf(GameMatcher::Resource(), GameMatcher::Link())).size();
  const std::size_t whole =
      World().GetGroup(GameMatcher::AllOf(GameMatcher::Resource(), GameMatcher::CanBeInteracted())).size();
  // What a snapshot leaves out is missing from the next one, too.
  const auto marked = [] {
    std::vector<std::size_t> sizes;
    for (const auto& component :
         {GameMatcher::Opened(), GameMatcher::Keys(), GameMatcher::Inspected(), GameMatcher::Countdown()})
      sizes.push_back(World().GetGroup(component).size());
    sizes.push_back(All().container().GetGroup(ContainerMatcher::Coins()).size());
    return sizes;
  };
  const std::vector<std::size_t> markedBefore = marked();
  // Makes sure that the jacket was really put on and the skill point spent; otherwise the rounds
  // below would compare less than they claim.
  ASSERT_EQ(All().container().inventoryEntity()->capacity().Value, slots);
  ASSERT_EQ(Snapshot().Skill.StrengthSkillPoints, 1);

  // Rounds 1 to 10 start a new process, and round 11 goes through the menu.
  for (int start = 1; start <= 11; ++start) {
    SCOPED_TRACE(start);
    Save();
    start <= 10 ? Restart() : ComeBackThroughMenu();
    // Compared with the state before the first save, not with the previous round, so small losses
    // cannot add up unseen.
    ASSERT_EQ(Lasting(Snapshot()), played);
    EXPECT_EQ(All().container().inventoryEntity()->capacity().Value, slots);
    EXPECT_EQ(World().GetGroup(GameMatcher::AllOf(GameMatcher::Resource(), GameMatcher::Link())).size(),
              shown);
    EXPECT_EQ(
        World().GetGroup(GameMatcher::AllOf(GameMatcher::Resource(), GameMatcher::CanBeInteracted())).size(),
        whole);
    EXPECT_EQ(marked(), markedBefore);
  }

  // The added plank must join a stack that was loaded, so the number of stacks stays the same.
  const std::size_t stacks = All().containerItem().count();
  Give(EObjectType::Plank, 1);
  EXPECT_EQ(All().containerItem().count(), stacks) << "A loaded stack takes more";
}

TEST_F(SavedGame, IsWrittenEveryFiveSecondsToTheFilesOfItsModeAlone) {
  Restart();
  int begun = 0;
  // Subscribed after the start, so a save made while starting is not counted.
  GameScene().signals().Subscribe<Game::Signals::SignalGameStored>([&] { ++begun; });
  Play(4);
  EXPECT_FALSE(io::FileExists(File("generalState.bak"))) << "One save so far, when the first note came";
  Play(7);
  // 4 and 7 seconds make 11, which has room for two saves five seconds apart.
  EXPECT_EQ(begun, 2);
  EXPECT_TRUE(io::FileExists(File("generalState.bak")));
  // Its save is still under way when Save asks for another, so the two requests together raise the
  // count from 2 to 3 only.
  BeginSave();
  Save();
  EXPECT_EQ(begun, 3) << "A request during a save is dropped";

  // Kept to show that playing and saving in the sandbox leaves the regular file as it was, byte
  // for byte.
  const Bytes regular = io::ReadBytes(File());
  ComeBackThroughMenu(EMatchMode::Sandbox);
  // The sandbox has no file yet, so it begins anew although a regular save exists.
  EXPECT_FALSE(World().isGameLoaded());
  Save();
  Restart();
  EXPECT_TRUE(World().isGameLoaded());
  EXPECT_TRUE(io::FileExists(File("generalState.sandbox")));
  EXPECT_EQ(io::ReadBytes(File()), regular);
  EXPECT_THAT(io::ReadText(File("prefs.json")), HasSubstr("generalState.sandbox.version"));
}

// Ends the game 0 to 3 frames after a save was begun, without threads and with them, eight cases
// in all. Each time the next start must find the state complete.
TEST_F(SavedGame, IsFinishedWhenItsSceneEndsAtAnyStepWithOrWithoutThreads) {
  for (const bool hasThreads : {false, true}) {
    Restart(hasThreads);
    for (int frames = 0; frames < 4; ++frames) {
      SCOPED_TRACE(testing::Message() << frames << " frames, threads: " << hasThreads);
      // A new plank in each round makes the state differ from the one saved before, so an old file
      // would not pass for the new.
      Give(EObjectType::Plank, 1);
      // On a busy machine the save of the start is still under way, and the request would be dropped.
      while (Dao().SaveInProgress()) device_->Step();
      const std::string played = Lasting(Snapshot());
      BeginSave();
      // BeginSave has made one step itself, so 0 frames here means one step since the request, and
      // 3 means four.
      for (int frame = 0; frame < frames; ++frame) device_->Step();
      Restart(hasThreads);
      EXPECT_EQ(Lasting(Snapshot()), played);
      EXPECT_THAT(io::ReadText(File("prefs.json")), HasSubstr("generalState.version"));
    }
    // One save follows the other until the scene has gone.
    Project().Resolve<ISceneLoadingManager>().LoadMenuFromGame();
    while (inject::SceneContext::Find("GameContext")) BeginSave();
    Play(1);
    // After the scene ended amid constant saving, the game must still find a save that it can
    // load.
    ChangeScene(&ISceneLoadingManager::LoadGameFromMenu);
    EXPECT_TRUE(World().isGameLoaded());
  }
}

// Follows one felled resource through its countdown. While the countdown runs it is not yet
// pending; once it is over, the resource waits invisibly without one, also after a restart.
TEST_F(SavedGame, KeepsNoResourceWaitingWhoseTimeIsOver) {
  Restart();
  GameEntity& felled =
      *World().GetGroup(GameMatcher::AllOf(GameMatcher::Resource(), GameMatcher::InFocus())).First();
  // The Uid is kept because the entity itself does not outlive the restart.
  const Uid uid = felled.uid().Value;
  felled.ReplaceDurability(0);
  Play(0.1);
  Save();
  Restart();
  GameEntity& growing = *GetEntityWithUid(World(), uid);
  EXPECT_FALSE(growing.isPendingRespawn());
  // 0.05 seconds run out well within the 0.2 played next.
  growing.ReplaceCountdown(0.05f);
  Play(0.2);
  // The first pass looks at the running game, the second at the same resource after saving and
  // loading.
  for (int start = 0; start < 2; ++start) {
    const GameEntity& resource = *GetEntityWithUid(World(), uid);
    EXPECT_TRUE(resource.isPendingRespawn() && resource.isInvisible());
    EXPECT_FALSE(resource.hasCountdown());
    Save();
    Restart();
  }
}

// Asks the settings of the current location for each object of the resource group; a kind without
// an entry would throw here rather than while a save is loaded.
TEST_F(SavedGame, CanLoadEveryKindOfResource) {
  Restart();
  const auto location =
      GameScene().Resolve<Ecs::Views::Linkable::Impl::Location::ILocationViewHolder>().LocationType();
  const auto isResource = [](const auto& kind) {
    return kind.ObjectGroup == Db::Objects::ObjectGroupType::Resource;
  };
  for (const auto* kind :
       Project().Resolve<Db::Objects::IObjectsSettingBase>().GetObjectsByPredicate(isResource))
    EXPECT_NO_THROW(
        Project().Resolve<Db::Location::ILocationSettingsBase>().GetResourceSettings(location, kind->type));
}

}  // namespace
