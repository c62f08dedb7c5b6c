// What becomes of items whose containers are not saved.

#include "actions/generated/action_context.h"
#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "crafting/furniture_factory.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_slot_context.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/in_container_component.h"
#include "inventory/stacks.h"
#include "io/files.h"
#include "saved_game.h"

namespace {

using namespace Ecs::Access;
using Db::EObjectType;

// Forges a save in which two stacks belong to a chest that is not in it. On loading, both must
// move to the inbox, while the stacks of the inbox and the door stay where they are.
TEST_F(SavedGame, SendsWhatLayInChestsToTheFreeSlotsOfTheInbox) {
  GeneralState state = NewGame(1);
  const Uid inbox = *state.Inbox.Uid, door = *state.Doors.at(0).Uid, chest{9000};
  // Clears out the gifts, so that the inbox holds only what the test puts there.
  std::erase_if(state.ContainerItems, [&](const auto& stack) { return stack.InContainer == inbox; });
  state.Inbox.Capacity = 2;
  int uid = 9001;
  for (const Uid container : {chest, inbox, door, chest}) {
    // Copies the first stack as a pattern, so at least one stack outside the inbox must be left
    // after the clearing.
    ContainerItemState& stack = state.ContainerItems.emplace_back(state.ContainerItems.front());
    stack.Uid = Uid(uid++);
    stack.InContainer = container;
    // All four get slot 1, so the stacks from the chest cannot keep their slot: in the inbox it is
    // taken already.
    stack.Count = stack.Index = 1;
  }
  io::WriteBytes(File(), BytesOf(state));
  Restart();
  std::vector<std::pair<Uid, int>> places;
  // The Uids follow each other without a gap, and the loop ends at the first one not found,
  // normally 9005. A lost stack cuts the list short and fails the comparison.
  for (uid = 9001; const auto* stack = GetEntityWithUid(All().containerItem(), Uid(uid)); ++uid)
    places.emplace_back(stack->inContainer().Uid, stack->index().Value);
  // In the order of the Uids: 9001 from the chest takes the free slot 0, 9002 and 9003 keep slot 1
  // of inbox and door, and 9004 finds both slots full and gets a new slot 2.
  EXPECT_EQ(places, (decltype(places){{inbox, 0}, {inbox, 1}, {door, 1}, {inbox, 2}}));
  // Slots 0 to 2 are in use, so the capacity has grown from 2 to 3.
  EXPECT_EQ(Snapshot().Inbox.Capacity, 3);
}

TEST_F(SavedGame, LeavesTheInboxRoomForTheNextGift) {
  // The first of two gifts was taken, and one stack lay in a chest.
  GeneralState state = NewGame(1);
  const Uid inbox = *state.Inbox.Uid;
  std::erase_if(state.ContainerItems, [&](const auto& stack) { return stack.InContainer == inbox; });
  // One slot for two stacks to come, so the room for the rifle given after the restart has to be
  // made.
  state.Inbox.Capacity = 1;
  for (int uid = 9001; const Uid container : {inbox, Uid(9000)}) {
    ContainerItemState& stack = state.ContainerItems.emplace_back(state.ContainerItems.front());
    stack.Uid = Uid(uid++);
    stack.InContainer = container;
    stack.Count = stack.Index = 1;
  }
  io::WriteBytes(File(), BytesOf(state));
  Restart();
  Give(EObjectType::Ak47, 1, inbox);
  EXPECT_EQ(CountIn(inbox, EObjectType::Ak47), 1);
}

// Fills a chest, lights a bonfire, turns an enemy into remains and sets a lock, then loads three
// times. Chest items and locks must last; the buildings, the craft and the remains must be gone.
TEST_F(SavedGame, KeepsOnlyTheItemsOfChestsAndLocksOutOfBuildingsCraftsAndEnemies) {
  using enum EObjectType;
  Restart();
  const auto build = [&](EObjectType type, const Db::Constructions::ConstructionPlace& place) {
    const GameEntity& site = *World().GetGroup(GameMatcher::ConstructionContainer()).First();
    auto& factory = GameScene().Resolve<Game::Models::Constructions::IFurnitureFactory>();
    return factory.Create(site, type, place, {})->uid().Value;
  };
  const auto count = [](const auto& matcher) { return World().GetGroup(matcher).size(); };
  const auto isBurning = [] {
    return std::ranges::any_of(All().craftSlot().entities(), &CraftSlotEntity::hasCountdown);
  };
  // Looks the stack up afresh at each call, because entities from before a restart are no longer
  // valid. It needs a locked door with a stack in that slot.
  const auto lock = [](int index) -> ContainerItemEntity& {
    const GameEntity& door =
        *World().GetGroup(GameMatcher::AllOf(GameMatcher::Door(), GameMatcher::Locked())).First();
    return *Game::Models::Container::FindStackInSlot(All().containerItem(), door.uid().Value, index);
  };
  // Counted before anything is built, so equal numbers after loading mean that the new pieces and
  // the remains have gone.
  const std::size_t pieces = count(GameMatcher::Place()), containers = count(GameMatcher::DropContainer());

  build(WoodenFloor, {0, 0, 6});
  const Uid chest = build(Chest, {0, 1, 6}), bonfire = build(Bonfire, {2, 1, 6});
  Play(0.2);
  const int chestSlots = GetContainer(All().container(), chest).capacity().Value;
  Give(Ak47, chestSlots, chest);
  Give(Plank, 20);
  All().craftAction().CreateEntity()->AddCraft({bonfire, Coal, nullptr});
  // Slot 1 gets 2 of its 3 while slot 2 stays at 0, so a lock that is lost or reset would show.
  lock(1).ReplaceCount(2);
  const GameEntity& enemy = *World().GetGroup(GameMatcher::Ai()).First();
  All().action().CreateEntity()->AddSetEnemyAsDropContainer(enemy.uid().Value, enemy.enemyType().Value);
  Play(0.3);
  const GameEntity& remains = *GetEntitiesWithOwner(World(), enemy.uid().Value).First();
  ASSERT_TRUE(remains.isDropContainer());
  Give(FootballHelmet, 1, remains.uid().Value);
  ASSERT_TRUE(isBurning());
  // Counted after the craft has begun, so that the loop compares with what was left in the
  // inventory.
  const int planks = Carried(Plank);

  std::string firstLoaded;
  for (int start = 1; start <= 3; ++start) {
    SCOPED_TRACE(start);
    Save();
    // Starts 1 and 3 are new processes; start 2 goes through the menu within the same one.
    start == 2 ? ComeBackThroughMenu() : Restart();
    Play(0.3);
    // The number must stay the same at each start; items moved to the inbox a second time would
    // raise it.
    EXPECT_EQ(CountIn(GetInboxUid(All().container()), Ak47), chestSlots);
    EXPECT_EQ(CountIn(GetInboxUid(All().container()), FootballHelmet), 0);
    EXPECT_EQ(Carried(Plank), planks);
    EXPECT_FALSE(isBurning());
    EXPECT_EQ(count(GameMatcher::Place()), pieces);
    EXPECT_EQ(count(GameMatcher::DropContainer()), containers);
    EXPECT_TRUE(lock(1).isDoorLockSlot() && lock(2).isDoorLockSlot());
    EXPECT_EQ(std::pair(lock(1).count().Value, lock(1).capacity().Value), std::pair(2, 3));
    EXPECT_EQ(lock(2).count().Value, 0);
    // The first load changes the state, as chest items move and buildings vanish. So the text to
    // compare with is taken after it, and starts 2 and 3 must bring no further change.
    if (start == 1) firstLoaded = Lasting(Snapshot());
    EXPECT_EQ(Lasting(Snapshot()), firstLoaded);
  }
}

}  // namespace
