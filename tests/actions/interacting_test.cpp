/*
 * Checks what happens once the player acts on something: loot is taken, resources are worn down,
 * containers and doors open, notes and stations answer. Most tests bring an object into sight,
 * send a command and step a frame; some set the interacted mark themselves to bypass detection.
 * Results are read from the entities and from the requests and signals left behind in their
 * contexts. Those pile up over a test, so the counts are totals and not the yield of the last
 * frame.
 */
#include "core/find_entities.h"
#include "core/signals/location.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/interacted_listener.h"
#include "interaction_test.h"
#include "inventory/generated/container_context.h"
#include "quests/generated/mission_action_context.h"
#include "quests/generated/mission_action_matcher.h"
#include "quests/note_model.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_action_matcher.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/harvest_component.h"
#include "survival/generated/player_action_context.h"
#include "survival/generated/player_action_matcher.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_execute_action_for_ad_component.h"
#include "ui/generated/signal_matcher.h"
#include "ui/generated/signal_open_station_component.h"

namespace {

using enum EObjectType;

class Interacting : public InteractionTest {
 protected:
  // The frame taken here lets detection mark the loot, which a following Interact depends on. The
  // two helpers below do the same.
  GameEntity& LootInSight(EObjectType type) {
    GameEntity& loot = Thing(type);
    loot.isLoot(true);
    Step();
    return loot;
  }
  // Durability is the number of blows the boulder can take, as each one wears off 1.
  GameEntity& BoulderInSight(float durability) {
    GameEntity& boulder = Thing(StoneBoulder);
    boulder.isResource(true);
    boulder.AddOwner(Uid::Empty);
    boulder.AddDurability(durability);
    Step();
    return boulder;
  }
  GameEntity& ChestInSight() {
    GameEntity& chest = Thing(DropContainer);
    chest.isDropContainer(true);
    Step();
    return chest;
  }
  // Names the chest in the command itself, whereas Interact acts on whatever detection has marked.
  void Press(const GameEntity& chest) {
    Command().AddInteractedWithDropContainer(UidOf(chest));
    Step();
  }
  // Sets the size of the whole inventory and not the free room, so an item given by Hold takes up
  // one of these slots.
  void LeaveSlots(int capacity) { contexts().container().inventoryEntity()->ReplaceCapacity(capacity); }
  bool Exists(Uid uid) { return GetEntityWithUid(game(), uid); }
  std::size_t Signals(const ecs::Matcher<SignalEntity>& kind) {
    return All(contexts().signal(), kind).size();
  }
  // Counts each opening since the start of the test, as the signals are not consumed.
  std::size_t WindowsOpened() { return Signals(SignalMatcher::SignalOpenDropContainer()); }
};

// A failed attempt must leave no interacted marks on the loot, or it could not be picked up
// normally once there is room.
TEST_F(Interacting, LootLeavesTheWorldOnlyWhenItFits) {
  const GameEntity& loot = LootInSight(Plank);
  // Copied now, because the entity can't be asked for its uid after it has left the world.
  const Uid uid = UidOf(loot);
  LeaveSlots(0);
  Interact();
  ASSERT_TRUE(Exists(uid));
  EXPECT_FALSE(loot.isInteracted() || loot.hasInteractedInfo());

  LeaveSlots(1);
  Step();
  Interact();
  EXPECT_FALSE(Exists(uid));
  EXPECT_EQ(Carried(Plank), 1);
  EXPECT_EQ(Offer(), std::nullopt);
  EXPECT_EQ(All(contexts().playerAction(), PlayerActionMatcher::CollectItem()).size(), 1u);
}

// The second Interact comes when the coin is already gone and must not credit it again.
TEST_F(Interacting, ACoinIsCreditedOnce) {
  contexts().attribute().isPlayer(true);
  contexts().attribute().playerEntity()->AddUid(PlayerUid());
  const Uid coin = UidOf(LootInSight(Coin));
  Interact();
  Step();
  Interact();
  EXPECT_FALSE(Exists(coin));
  EXPECT_EQ(All(contexts().attributeAction(), AttributeActionMatcher::ChangeCoins()).size(), 1u);
}

// Of the two slots the pickaxe fills one and stone the other, which leaves none for flint. The
// boulder lasts for two of the three blows, each yielding three stones. The third changes nothing:
// the tool has lost 2 and not 3, and only two harvests are reported.
TEST_F(Interacting, AHarvestYieldsWhatFitsAndWearsToolAndResourceUntilThatIsSpent) {
  const GameEntity& pickaxe = Hold(Pickaxe);
  const float asNew = pickaxe.durability().Value;
  LeaveSlots(2);
  const GameEntity& boulder = BoulderInSight(2);
  for (int blow = 0; blow < 3; ++blow) Interact();

  EXPECT_EQ(Carried(Stone), 6);
  EXPECT_EQ(Carried(Flint), 0);
  EXPECT_EQ(boulder.durability().Value, 0);
  EXPECT_EQ(pickaxe.durability().Value, asNew - 2);
  const auto deeds = All(contexts().playerAction(), PlayerActionMatcher::Harvest());
  ASSERT_EQ(deeds.size(), 2u);
  EXPECT_EQ(deeds[0]->harvest().Type, Stone);
}

// The mark is set by hand, since detection finds nothing while swimming. The first half has the
// wrong item in the hands, the second the right tool in the wrong mode, so each condition is
// tested alone.
TEST_F(Interacting, NothingIsHarvestedWithAWeaponOrWhileSwimming) {
  GameEntity& boulder = BoulderInSight(2);
  Hold(BaseballBat);
  boulder.isInteracted(true);
  Step();
  Hold(Pickaxe);
  game().ReplaceGameMode(GameMode::Swimming);
  boulder.isInteracted(true);
  Step();
  EXPECT_EQ(boulder.durability().Value, 2);
}

// Follows one chest through its stages, each of which has to be passed before a window opens.
// Interact is tried before the search and again at the lock, and opens nothing either time.
TEST_F(Interacting, AContainerIsSearchedThenPaidForThenOpenedAndNoBlowIsAWayRound) {
  GameEntity& chest = ChestInSight();
  chest.AddInspectionTime(2);
  struct Lid final : IInteractedListener {
    void OnInteracted(GameEntity*) override { ++creaks; }
    int creaks = 0;
  } lid;
  chest.AddInteractedListener(&lid);
  Interact();
  EXPECT_EQ(WindowsOpened(), 0u);

  // A press starts the search and the next one pauses it. Resuming has to go on from the remaining
  // 1 second instead of the full 2.
  Press(chest);
  EXPECT_TRUE(chest.isBeingInspected());
  Press(chest);
  EXPECT_FALSE(chest.isBeingInspected());
  chest.ReplaceCountdown(1);
  Press(chest);
  EXPECT_TRUE(chest.isBeingInspected());
  EXPECT_LE(chest.countdown().CurrentTimeS, 1) << "Going on tapping would never end it";
  Press(chest);
  // With the countdown gone the chest becomes inspected, even though the search was paused. It is
  // locked in the same frame, so the next press meets the lock.
  chest.RemoveCountdown();
  chest.isLocked(true);
  chest.AddKeys(3);
  Step(2);
  ASSERT_TRUE(chest.isInspected());
  Interact();
  Press(chest);
  EXPECT_EQ(WindowsOpened(), 0u);

  const auto offers = All(contexts().signal(), SignalMatcher::SignalExecuteActionForAd());
  ASSERT_EQ(offers.size(), 1u);
  const auto& offer = offers[0]->signalExecuteActionForAd().Value;
  EXPECT_EQ(offer.AdPlace, "OpenLockedContainer");
  // Completing the offer opens the chest on the next frame. The press after that opens it again
  // without a second offer, so the payment lasts.
  offer.ExecuteAction(Core::Utils::CompleteActionSourceType::Ads);
  Step();
  EXPECT_EQ(WindowsOpened(), 1u);
  Press(chest);
  EXPECT_EQ(WindowsOpened(), 2u);
  EXPECT_EQ(lid.creaks, 2) << "its view hears of the openings alone";
  // The listener is a local object and would be gone before the fixture takes the game down, so
  // the chest must let go of it here.
  chest.RemoveInteractedListener(&lid);
}

// A locked door stays shut and reports a refusal in place of a swing. The door has been given no
// place, which is why the location reads Nowhere.
TEST_F(Interacting, ADoorSwingsUnlessItIsLocked) {
  using namespace Game::Signals::Door;
  const auto& swings = Record<SignalDoorInteracted>();
  const auto& refusals = Record<SignalDoorLocked>();
  GameEntity& door = Thing(Door);
  door.AddIndex(7);
  const auto press = [&] {
    Command().AddInteractedWithDoor(UidOf(door));
    Step();
    return door.isOpened();
  };
  EXPECT_TRUE(press());
  EXPECT_FALSE(press());
  door.isLocked(true);
  EXPECT_FALSE(press());

  std::vector<std::string> told;
  for (const auto& [index, location, isOpen] : swings)
    told.push_back(fmt::format("{} in {} {}", index, location, isOpen ? "opens" : "shuts"));
  for (const auto& [index, location] : refusals)
    told.push_back(fmt::format("{} in {} is locked", index, location));
  EXPECT_EQ(told,
            (std::vector<std::string>{"7 in Nowhere opens", "7 in Nowhere shuts", "7 in Nowhere is locked"}));
  EXPECT_EQ(Signals(SignalMatcher::SignalShowLockedDoor()), 1u);
}

// No entity has this uid. The commands must still be removed, or they would be handled again every
// frame.
TEST_F(Interacting, CommandsForWhatIsGoneAreDropped) {
  const Uid gone(4711);
  Command().AddInteractedWithDoor(gone);
  Command().AddInteractedWithDropContainer(gone);
  Command().AddInteractedWithNoiseSource(gone);
  Command().AddInteractingWithItem(gone);
  Command().AddRemoveInteractingFromItem(gone);
  Command().AddAttack(gone);
  Step();
  EXPECT_EQ(contexts().action().count(), 0u);
}

// A note model without a mission graph or triggers, living as a component on the note's own view.
struct NotePlace final : engine::Component, Game::Models::Note::INoteModel {
  using Triggers = std::vector<engine::Handle<Game::Models::Note::Triggers::ANoteCreationTrigger>>;
  const std::shared_ptr<Game::Models::Mission::MissionGraph>& MissionGraph() const override { return graph; }
  SceneObject& Transform() const override { return object(); }
  const Triggers& CreationTriggers() override { return triggers; }

  std::shared_ptr<Game::Models::Mission::MissionGraph> graph;
  Triggers triggers;
};

// All four objects lie at x 9, out of sight, and are marked by hand within one frame. The first
// note stays in the world and creates no mission, so it can still be read later; the first station
// opens no window.
TEST_F(Interacting, OfSeveralNotesOrStationsInOneFrameOnlyTheLastCounts) {
  std::vector<Uid> notes, stations;
  for (int each = 0; each < 2; ++each) {
    GameEntity& note = Thing(Plank, {9, 0, 0});
    note.AddNote("Village");
    note.AddNoteModel(&ViewOf(note).Add<NotePlace>());
    note.isInteracted(true);
    notes.push_back(UidOf(note));
    GameEntity& station = Thing(Workbench, {9, 0, 0});
    station.AddStation({});
    station.isInteracted(true);
    stations.push_back(UidOf(station));
  }
  Step();
  EXPECT_TRUE(Exists(notes[0]));
  EXPECT_FALSE(Exists(notes[1]));
  EXPECT_EQ(All(contexts().missionAction(), MissionActionMatcher::CreateMission()).size(), 1u);
  const auto windows = All(contexts().signal(), SignalMatcher::SignalOpenStation());
  ASSERT_EQ(windows.size(), 1u);
  EXPECT_EQ(windows[0]->signalOpenStation().StationUid, stations[1]);
}

}  // namespace
