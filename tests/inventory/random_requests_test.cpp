/*
 * Files random requests over thousands of frames and checks after each that items were neither
 * made nor lost. Additions reach the books through success callbacks and removals through signals,
 * so TakeReports has to run between Step and CheckStacks. Coins that turned into balance count as
 * if they still lay in a stack. The random numbers are seeded with the test's parameter, so a
 * failing seed can be run again.
 */
#include <array>
#include <map>
#include <set>

#include "game_model/generated/game_context.h"
#include "game_model/generated/item_in_hands_component.h"
#include "inventory/generated/add_item_to_container_component.h"
#include "inventory/generated/equippable_component.h"
#include "inventory_test.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/change_coins_component.h"
#include "types/random.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_remove_item_from_container_component.h"

namespace {

// Keeps books of its own on what it adds and on what the rules say they removed, and compares them with the
// stacks after every frame.
class RandomRequests : public InventoryTest, public testing::WithParamInterface<int> {
 protected:
  // Requests add these kinds alone, and the books are compared for these alone, so a kind to be
  // tested has to be listed here.
  static constexpr std::array Kinds = {Wood,  Apple, DropContainerKey, Coin, WoodenSpear, BaseballBat,
                                       Pants, Axe};

  void SetUp() override {
    Begin();
    // The inventory stands twice, so it is drawn two times in five. Equipment is left out, which
    // means that nothing is added or poured into it directly; AnyContainer brings it in one time
    // in six.
    stores_ = {inventory_, inventory_, inbox_, MakeChest(4), MakeDropContainer()};
  }

  // The bound itself is excluded, as AnyOf needs for an index. An empty list must not get there,
  // so HandleAStack returns early when it finds no stacks.
  int Below(int bound) { return random_.Range(0, bound); }
  template <class List>
  auto AnyOf(const List& list) {
    return list[static_cast<std::size_t>(Below(static_cast<int>(list.size())))];
  }
  Uid AnyContainer() { return Below(6) == 0 ? equipment_ : AnyOf(stores_); }

  void Add() {
    const EObjectType kind = AnyOf(Kinds);
    const Uid container = AnyOf(stores_);
    // Can be 0, and wood can reach 69, more than the 50 that fit in one stack.
    const int count = Below(kind == Wood ? 70 : 4);
    // Coins sent to the inventory become balance instead of a stack, so they are booked here. If
    // SuccessAction ran for them as well, they would count twice.
    if (kind == Coin && container == inventory_) books_[Coin] += count;
    // The callback runs after this method has returned, so it holds kind and count by value.
    CreateAddItemInContainer(requests(), {.ObjectType = kind,
                                          .Count = count,
                                          .ContainerUid = container,
                                          .SuccessAction = [=, this](Uid) { books_[kind] += count; }});
  }

  void AskForSomething() {
    switch (Below(12)) {
      case 0:
      case 1:
        return Add();
      case 2:
      case 3: {
        const EObjectType kind = AnyOf(Kinds);
        // May ask for more than there is. The books follow the reported removals rather than this
        // number, so a refused request does not upset them.
        return service().RemoveItem(kind, Below(kind == Wood ? 120 : 8), AnyContainer(),
                                    ItemFromContainerSource::Craft);
      }
      case 4:
        if (Below(2)) return Request().AddSubtractKeys(Below(4));
        return Request().AddTakeAllItemsFromContainer(AnyOf(stores_));
      case 5: {
        const Uid source = AnyContainer();
        return service().MoveItemsFromOneContainerToAnother(source, AnyOf(stores_), {}, nullptr, 1);
      }
      default:
        // Draws 6 to 11 end here, which is half of them.
        return HandleAStack();
    }
  }

  void HandleAStack() {
    std::vector<ContainerItemEntity*> stacks;
    GetEntitiesWithInContainer(contexts().containerItem(), AnyContainer()).CopyTo(stacks);
    if (stacks.empty()) return;
    const ContainerItemEntity& stack = *AnyOf(stacks);
    const Uid uid = stack.uid().Value, container = stack.inContainer().Uid;
    switch (Below(6)) {
      case 0:
        if (container != equipment_) Request().AddSplitItemInContainer(uid, container);
        return;
      case 1:
        return ChangeItemDurability(requests(), uid, -70);
      case 2:
        if (stack.hasEquippable())
          DragAndDrop(stack, equipment_, static_cast<int>(stack.equippable().Value) - 1);
        return;
      default:
        const Uid target = AnyContainer();
        // A container without slots is passed over, because Below needs a bound above 0.
        const int slots = Container(target).capacity().Value;
        if (slots > 0) DragAndDrop(stack, target, Below(slots));
    }
  }

  // What the screens and the attributes would take.
  void TakeReports() {
    for (const SignalEntity* signal : contexts().signal().entities()) {
      if (!signal->hasSignalRemoveItemFromContainer()) continue;
      const auto& removal = signal->signalRemoveItemFromContainer().Value;
      if (removal.Source) books_[removal.ObjectType] -= removal.RemovedCount;  // the others end moves
    }
    for (const AttributeActionEntity* change : contexts().attributeAction().entities()) {
      balance_ += change->changeCoins().Delta;
    }
    // Cleared every frame, or the next one would book the same removals and coins again.
    contexts().signal().DestroyAllEntities();
    contexts().attributeAction().DestroyAllEntities();
    // Empties offers_ before the loop, so an offer raised by pay lands in the new vector and not
    // in the one being walked. About one in 40 is paid, and the others lapse.
    for (const Offer& offer : std::exchange(offers_, {})) {
      if (Below(40) == 0) offer.pay(CompleteActionSourceType::Ads);
    }
  }

  void CheckStacks() {
    // Starts from the balance: 3 coins sent to the inventory leave no stack, yet both sides come
    // to 3.
    std::map<EObjectType, int> found = {{Coin, balance_}};
    std::set<std::pair<int, int>> cells;
    for (const ContainerItemEntity* stack : contexts().containerItem().entities()) {
      const Uid container = stack->inContainer().Uid;
      found[stack->objectType().Value] += stack->count().Value;
      // The insertion fails when a second stack claims the same slot of the same container.
      ASSERT_TRUE(cells.emplace(static_cast<int>(container), stack->index().Value).second)
          << Contents(container);
      ASSERT_TRUE(stack->count().Value > 0 && stack->count().Value <= stack->capacity().Value)
          << Contents(container);
      ASSERT_FALSE(stack->isTemp());
      ASSERT_TRUE(container == equipment_ || !stack->isEquipped());
      if (container == equipment_) {
        ASSERT_TRUE(stack->hasEquippable() &&
                    static_cast<int>(stack->equippable().Value) == stack->index().Value + 1)
            << Contents(container);
      }
    }
    // The rests of equipped stacks are on their way back.
    for (const ContainerActionEntity* request : requests().entities()) {
      if (!request->hasAddItemToContainer()) continue;
      found[request->addItemToContainer().Data.ObjectType] += request->addItemToContainer().Data.Count;
    }
    for (EObjectType kind : Kinds) ASSERT_EQ(found[kind], books_[kind]) << types::EnumName(kind);
    if (Player().hasItemInHands()) {
      ASSERT_NE(FindStack(contexts().containerItem(), Player().itemInHands().ItemUid), nullptr);
    }
  }

  types::Random random_{static_cast<std::uint64_t>(GetParam())};
  std::vector<Uid> stores_;
  std::map<EObjectType, int> books_;
  int balance_ = 0;
};

TEST_P(RandomRequests, NeitherMakeNorLoseItems) {
  for (int frame = 0; frame < 4000; ++frame) {
    // The number, 0 to 6, is drawn once per frame, so some frames pass without a new request.
    for (int left = Below(7); left > 0; --left) AskForSomething();
    Step();
    TakeReports();
    // A failed ASSERT only leaves CheckStacks, so without this wrapper the loop would run on with
    // broken books.
    ASSERT_NO_FATAL_FAILURE(CheckStacks()) << "in frame " << frame;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomRequests, testing::Values(1, 2));

}  // namespace
