/*
 * Checks how drop containers get their content, how their locks open, what becomes of a fallen
 * enemy's loot and how a timed search leads to opening. Tests describe the loot in small tables of
 * their own, file requests in the Action or container context, step, and then read entities or
 * recorded signals. Search builds on Loot: its SetUp leaves one box in the middle of a search, and
 * each test then finishes or disturbs it through the countdown, the input or a request.
 */
#include <map>

#include "actions/generated/action_context.h"
#include "actions/generated/input_context.h"
#include "actions/generated/interacted_with_drop_container_component.h"
#include "core/db/items/drop_containers.h"
#include "core/uid_generator.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/container_id_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/keys_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/position_component.h"
#include "inventory/container_destroy_service.h"
#include "inventory/drop_container_service.h"
#include "inventory_test.h"
#include "ui/inspection_controller.h"
#include "world/game_entities.h"

namespace {

using namespace Db::DropContainer;
using Game::Signals::DropContainer::SignalUnlockDropContainer;

class Loot : public InventoryTest {
 protected:
  struct Remains final : IAiContainersBase {
    Remains() {
      bones.capacity = 1;
      // The bounds are equal here and give exactly 2 bones, whereas bounds that differ leave out
      // the upper one, as the wood in the first test shows.
      bones.resources = {{Bone, 1, 2, 2}};
    }
    // Types other than ZombieSimple have no table and give null, which the enemy test uses to ask
    // for remains that cannot be made. The pointer leads to a member, so it is valid as long as
    // this object lives.
    const SimpleDropContainerVo* Get(Db::Ai::EEnemyType type) const override {
      return type == Db::Ai::EEnemyType::ZombieSimple ? &bones : nullptr;
    }
    SimpleDropContainerVo bones;
  };

  Loot() { Fake<IAiContainersBase>(std::make_shared<Remains>()); }

  IDropContainerService& loot() { return Get<IDropContainerService>(); }
  GameEntity* Object(Uid uid) { return GetEntityWithUid(contexts().game(), uid); }
  ActionEntity& Action() { return *contexts().action().CreateEntity(); }
};

TEST_F(Loot, IsRolledByWeightWithCountsBelowTheMaximum) {
  SimpleDropContainerVo box;
  box.capacity = 1200;
  // Weights of 1, 0 and 3 leave one slot in four empty and rule out apples, so 1200 slots give
  // about 900 stacks of wood. Their counts are 2, 3 or 4, since 5 is excluded, which makes about
  // 300 of each.
  box.resources = {{None, 1, 0, 0}, {Apple, 0, 1, 1}, {Wood, 3, 2, 5}};
  std::map<int, int> counts;
  for (const ItemData& item : loot().GenerateItemsForDropContainer(Uid(7), box).Items) {
    ASSERT_TRUE(item.ObjectType == Wood && item.ContainerUid == Uid(7));
    ++counts[item.Count];
  }
  // A quarter of 1200 is 300 with a standard deviation of 15, so the bounds lie four deviations
  // away on either side.
  const auto quarter = testing::AllOf(testing::Gt(240), testing::Lt(360));
  using testing::Pair;
  EXPECT_THAT(counts, ElementsAre(Pair(2, quarter), Pair(3, quarter), Pair(4, quarter)));

  // Without resources the weights add up to 0 and nothing can be drawn, so the call has to throw
  // and leave an error that names the setting.
  box.resources.clear();
  EXPECT_THROW(loot().GenerateItemsForDropContainer(Uid(7), box), types::Error);
  EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("needs a 'chanceToFind' above 0")));
}

TEST_F(Loot, ThatIsLockedOpensOnceAndTellsItsPriceOnlyForKeys) {
  LockedDropContainerVo safe;
  safe.unlockKeysAmount = 2;
  const Uid first = MakeDropContainer(), second = MakeDropContainer();
  for (Uid uid : {first, second}) {
    loot().InitGameContainerWithContent(*Object(uid), loot().GenerateItemsForDropContainer(uid, safe));
  }
  const auto& unlocked = Record<SignalUnlockDropContainer>();
  // Four requests in one frame, of which two may signal: the repeat finds the first safe already
  // open, and the empty Uid belongs to no container.
  Action().AddUnlockDropContainer(first, CompleteActionSourceType::Keys);
  Action().AddUnlockDropContainer(first, CompleteActionSourceType::Keys);
  Action().AddUnlockDropContainer(Uid::Empty, CompleteActionSourceType::Keys);
  Action().AddUnlockDropContainer(second, CompleteActionSourceType::Ads);
  Step();
  ASSERT_EQ(unlocked.size(), 2u);
  // Both safes have the same lock of 2 keys, but the one opened by an ad reports 0.
  EXPECT_TRUE(unlocked[0].Price == 2 && unlocked[1].Price == 0);
  EXPECT_TRUE(!Object(second)->isLocked() && !Object(second)->hasKeys() && Object(second)->isInteracted());
}

TEST_F(Loot, HasACompartmentWithItsOwnContentAndLock) {
  ComplexDropContainerVo trunk;
  trunk.lockedCapacity = 1;
  trunk.lockedResources = {{GoldBar, 1, 1, 1}};
  trunk.unlockCoinsPrice = 15;
  const Uid main = MakeDropContainer();
  ContainerEntity* inner = loot().CreateInnerContainer(Container(main));
  const DropContainerContent content = loot().GenerateItemsForInnerContainer(inner->uid().Value, trunk);
  loot().InitInnerContainerWithContent(*inner, content);
  RequestContent(requests(), content);
  EXPECT_EQ(TryGetInnerContainer(contexts().container(), main), inner);
  EXPECT_TRUE(inner->isLocked() && inner->coins().Value == 15 && inner->hasContainerID());
  EXPECT_EQ(GetAddItemSource(contexts().game(), *inner), ItemToContainerSource::InnerContainer);

  const auto& unlocked = Record<SignalUnlockDropContainer>();
  // Both presses fall into one frame, and the second must not signal again.
  for (int press = 0; press < 2; ++press) Action().AddUnlockInnerContainer(inner->uid().Value);
  Step();
  EXPECT_TRUE(!inner->isLocked() && !inner->hasCoins() && unlocked.size() == 1);

  // The main container now holds two stacks and the compartment one. Destroying the main one must
  // take its own two and leave the gold bar, hence the single stack counted below.
  Put(main, Wood, 1);
  Put(main, Apple, 1);
  Get<IContainerDestroyService>().DestroyContainer(*Object(main));
  Step();
  EXPECT_TRUE(!Object(main) && !GetEntityWithUid(contexts().container(), main));
  EXPECT_EQ(contexts().containerItem().count(), 1u);
  EXPECT_EQ(Contents(inner->uid().Value), "0:GoldBar*1");
}

TEST_F(Loot, OfAnEnemyLiesWhereItFellUntilItIsTaken) {
  const auto closeWindow = [&] {
    Request().isDestroyAllEnemyEmptyDropContainer(true);
    Step();
  };
  // Serves as a check on the enemy's clean-up: it is empty too but belongs to no enemy, so it must
  // survive until all empty containers are asked to go.
  const Uid emptyBox = MakeDropContainer();
  GameEntity* enemy = CreateAi(contexts().game(), Db::Ai::EEnemyType::ZombieSimple, {1, 2, 3});
  const Uid enemyUid = enemy->uid().Value;
  // This type has no loot table, so the request must not keep the next one for the same enemy from
  // leaving its remains.
  Action().AddSetEnemyAsDropContainer(enemyUid, Db::Ai::EEnemyType::ZombieSimple2);
  Action().AddSetEnemyAsDropContainer(enemyUid, Db::Ai::EEnemyType::ZombieSimple);
  // The clean-up comes in the same frame as the remains, whose bones are not in yet. They must not
  // be taken for an empty container.
  closeWindow();  // before the loot is in
  closeWindow();
  const GameEntity* remains = GetEntitiesWithOwner(contexts().game(), enemyUid).First();
  ASSERT_TRUE(remains && remains->isInvisible());
  EXPECT_EQ(remains->position().Value, types::Vector3(1, 2, 3));
  const Uid uid = remains->uid().Value;
  EXPECT_EQ(Contents(uid), "0:Bone*2");

  // Set by hand so that the test can see it cleared once the remains are gone.
  enemy->isInteracting(true);
  Request().AddTakeAllItemsFromContainer(uid);
  closeWindow();
  EXPECT_EQ(Arrivals().back().Source, ItemToContainerSource::Enemy);
  EXPECT_TRUE(!Object(uid) && !GetEntityWithUid(contexts().container(), uid) && !enemy->isInteracting());

  EXPECT_NE(GetEntityWithUid(contexts().container(), emptyBox), nullptr);
  Request().isDestroyAllEmptyDropContainers(true);
  Step();
  EXPECT_EQ(contexts().container().count(), 3u);  // the player's
}

class Search : public Loot {
 protected:
  struct Progress final : IInspectionController {
    void Show(Uid uid) override { target = uid; }
    void Hide() override { target = Uid::Empty; }
    Uid target = Uid::Empty;
  };

  Search() { Fake<IInspectionController>(progress_); }

  // Sets by hand the state of a box whose search has just begun, with the countdown equal to the
  // inspection time. The step then lets the rules show the progress.
  void SetUp() override {
    Begin();
    box_ = Object(MakeDropContainer());
    box_->AddInspectionTime(3);
    box_->isInteracting(true);
    box_->isBeingInspected(true);
    box_->AddCountdown(3);
    Step();
  }
  // An interrupted search must leave no trace, not even the mark of the interruption.
  bool IsAsNew() const {
    return !box_->isBeingInspected() && !box_->isInspected() && !box_->isInspectionInterrupted() &&
           !box_->hasCountdown();
  }
  // Tells whether a request to open is waiting, not whether anything was opened.
  bool IsAskedToOpen() {
    return std::ranges::any_of(contexts().action().entities(), &ActionEntity::hasInteractedWithDropContainer);
  }

  Progress progress_;
  GameEntity* box_ = nullptr;
};

TEST_F(Search, ThatRunsOutOpensTheContainer) {
  EXPECT_EQ(progress_.target, box_->uid().Value);
  contexts().game().isWindowOpened(true);  // a glance into the bag
  Step();
  contexts().game().isWindowOpened(false);
  // Taking the countdown away is how the tests let the time run out. One step marks the box as
  // inspected, and the request to open follows in the next.
  box_->RemoveCountdown();
  Step();
  EXPECT_TRUE(box_->isInspected() && !IsAskedToOpen());
  Step();
  EXPECT_TRUE(IsAskedToOpen());
}

TEST_F(Search, IsBrokenOffByMoving) {
  contexts().input().ReplaceMoveVelocity({0.14f, 0, 0});
  Step();
  EXPECT_TRUE(box_->hasCountdown());
  // The length counts, not the single axes: 0.1 and 0.101 make about 0.142 and break the search
  // off, while 0.14 along one axis did not.
  contexts().input().ReplaceMoveVelocity({0.1f, 0, 0.101f});
  Step(2);
  EXPECT_TRUE(IsAsNew() && !IsAskedToOpen());
}

TEST_F(Search, IsBrokenOffByLookingAwayWhichLeavesOtherCountdownsAlone) {
  // Has a countdown but is not being searched, so looking away from it must leave both its
  // countdown and the shown progress alone.
  GameEntity* stump = contexts().game().CreateEntity();
  stump->AddUid(UidGenerator::Next());
  stump->AddCountdown(60);
  Action().AddRemoveInteractingFromItem(stump->uid().Value);
  Step();
  EXPECT_TRUE(stump->hasCountdown() && progress_.target != Uid::Empty);
  Action().AddRemoveInteractingFromItem(box_->uid().Value);
  Step();
  EXPECT_TRUE(IsAsNew() && progress_.target == Uid::Empty);
}

TEST_F(Search, GoesOnAfterASecondPressButOpensNothing) {
  // With this flag off, moving no longer stops the countdown. Its end still marks the box as
  // inspected but asks for no opening.
  box_->isBeingInspected(false);
  contexts().input().ReplaceMoveVelocity({1, 0, 0});
  Step();
  box_->RemoveCountdown();
  Step(2);
  EXPECT_TRUE(box_->isInspected() && !IsAskedToOpen());
}

}  // namespace
