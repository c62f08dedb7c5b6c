/*
 * Checks the paid expansion of containers and the taking of everything from a dropped container,
 * which falls back on such an expansion when slots are lacking. A request leads to an alert, an
 * immediate move or an entry in offers_; calling that entry's pay and then Step adds the slots and
 * continues what was waiting. Containers may vanish between offer and payment, so the tests also
 * cover what is refunded or left undone.
 */
#include "game_model/generated/game_context.h"
#include "inventory/container_destroy_service.h"
#include "inventory/drop_container_service.h"
#include "inventory_test.h"
#include "ui/generated/signal_complete_container_expand_component.h"
#include "ui/generated/signal_context.h"

namespace {

using Game::Signals::SignalTakeAllItemsFromContainer;

using Expansion = InventoryTest;

// The limit is 25: from 23 slots, 3 more would make 26 and only raise an alert, while 2 lead to an
// offer. The request for the equipment yields neither. Nothing grows until the offer is paid.
TEST_F(Expansion, IsOfferedUpToTheLimitAndAddsItsSlotsOncePaid) {
  Container(inventory_).ReplaceCapacity(23);
  int continued = 0;
  Request().AddExpandContainer(inventory_, 3, nullptr);
  // Reads the capacity at the moment it is called, so the 25 checked below proves that the slots
  // are added before the continuation runs.
  Request().AddExpandContainer(inventory_, 2, [&] { continued = Container(inventory_).capacity().Value; });
  Request().AddExpandContainer(equipment_, 1, nullptr);
  Step(2);
  EXPECT_THAT(alerts_, ElementsAre("Cannot add 3 slots. \nThis object  can contain at most 25 slots"));
  ASSERT_EQ(offers_.size(), 1u);
  EXPECT_TRUE(offers_[0].price == 20 && offers_[0].adPlace == "InventoryExpand");
  EXPECT_EQ(Container(inventory_).capacity().Value, 23);

  offers_[0].pay(CompleteActionSourceType::Coins);
  Step();
  EXPECT_EQ(continued, 25);
  const auto& told = contexts().signal().entities().First()->signalCompleteContainerExpand().Value;
  EXPECT_TRUE(told.AddedSlots == 2 && told.TotalSlots == 25 && told.IsInventory && told.Price == 20);

  Request().AddExpandContainer(inventory_, 1, nullptr);
  Step();
  EXPECT_EQ(alerts_.back(), "Object has max slots.");
}

// The price is reported as 0 when an ad pays. If the chest has gone by the time coins are paid,
// the 15 come back as a refund.
TEST_F(Expansion, OfAChestHasItsOwnAdPlaceAndCostsNothingWhenAnAdPaysOrTheChestIsGone) {
  ContainerEntity& chest = Container(MakeChest(2));
  chest.AddContainerSettings({2, 2, 15});
  chest.AddStation(Db::Stations::StationType::Chest);
  Request().AddExpandContainer(chest.uid().Value, 1, nullptr);
  Step();
  EXPECT_EQ(offers_.at(0).adPlace, "ChestExpand");
  offers_[0].pay(CompleteActionSourceType::Ads);
  Step();
  EXPECT_EQ(contexts().signal().entities().First()->signalCompleteContainerExpand().Value.Price, 0);

  chest.isDestroyed(true);
  Step();
  // The stored offer is paid a second time, now with coins, to stand for a payment that completes
  // after the chest was destroyed.
  offers_[0].pay(CompleteActionSourceType::Coins);
  Step();
  EXPECT_THAT(CoinChanges(), ElementsAre("ExpandContainerRefund/- 15"));
}

// Starts each test with a dropped container and its inner compartment, which stays locked until a
// test unlocks it.
class TakeAll : public InventoryTest {
 protected:
  void SetUp() override {
    Begin();
    box_ = MakeDropContainer();
    inner_ = Get<IDropContainerService>().CreateInnerContainer(Container(box_))->uid().Value;
    // Points at the list that Record keeps filling, so a test sees later signals without fetching
    // it again.
    taken_ = &Record<SignalTakeAllItemsFromContainer>();
  }

  int Carried(EObjectType kind) { return service().GetCurrentItemCountInContainerByType(kind, inventory_); }
  // Pays the first offer with an ad, which keeps coins out of CoinChanges, and plays the frame
  // that carries it out. With no offer made, at(0) throws and the test fails.
  void Pay() {
    offers_.at(0).pay(CompleteActionSourceType::Ads);
    Step();
  }

  Uid box_, inner_;
  const std::vector<SignalTakeAllItemsFromContainer>* taken_ = nullptr;
};

// The box is asked for twice in the same frame, yet its Wood and coins must arrive once. The coins
// show up as a coin change and not among the arrivals.
TEST_F(TakeAll, EmptiesTheContainerInOneFrameAndOnceHoweverOftenItIsAsked) {
  Put(box_, Wood, 5);
  Put(box_, Coin, 30);
  Put(inner_, Apple, 1);
  for (Uid container : {box_, inner_, box_}) Request().AddTakeAllItemsFromContainer(container);
  Step();

  EXPECT_EQ(Contents(inventory_), "0:Wood*5");
  EXPECT_EQ(Contents(box_), "");
  EXPECT_EQ(Contents(inner_), "0:Apple*1");  // locked
  EXPECT_THAT(CoinChanges(), ElementsAre("MoveToInventory/DropContainer 30"));
  ASSERT_EQ(Arrivals().size(), 1u);
  EXPECT_EQ(Arrivals()[0].DropContainerID, Game::Models::Location::EContainerID::Box);
  EXPECT_TRUE(offers_.empty() && taken_->at(0).IsDropContainer && !taken_->at(0).RewardX2);
}

// The Rope takes the last free slot. What remains of both parts is counted together: 6 + 4 Apples
// fit one stack and 48 + 3 Wood need two, so a single offer covers 3 slots and the capacity goes
// from 10 to 13. Neither part is reported as taken before the payment.
TEST_F(TakeAll, OffersSlotsForTheRestOfBothPartsAndMovesItOncePaid) {
  Container(inner_).isLocked(false);
  Fill(inventory_, 1);
  Put(box_, Rope, 1);
  Put(box_, Apple, 6);
  Put(box_, Wood, 48);
  Put(inner_, Apple, 4);  // needs no slot of its own
  Put(inner_, Wood, 3);
  for (Uid container : {box_, inner_}) Request().AddTakeAllItemsFromContainer(container);
  Step(2);
  EXPECT_EQ(Contents(box_), "1:Apple*6 2:Wood*48");
  EXPECT_TRUE(offers_.size() == 1 && taken_->empty());

  Pay();
  EXPECT_EQ(Container(inventory_).capacity().Value, 13);
  EXPECT_EQ(Contents(box_) + Contents(inner_), "");
  EXPECT_TRUE(Carried(Apple) == 10 && Carried(Wood) == 51);
  ASSERT_EQ(taken_->size(), 2u);
  EXPECT_EQ(taken_->at(1).ContainerUid, inner_);
}

// The paid slot is still added, 10 to 11, but nothing may be moved. The new container reuses the
// freed entities, so a continuation that held on to an entity instead of checking whose it is
// would hand out the Apple.
TEST_F(TakeAll, LeavesItAtTheSlotsWhenTheContainerWentDuringTheOffer) {
  Fill(inventory_);
  Put(box_, Wood, 1);
  Request().AddTakeAllItemsFromContainer(box_);
  Step(2);
  Get<IContainerDestroyService>().DestroyContainer(*GetEntityWithUid(contexts().game(), box_));
  Step();
  Put(MakeDropContainer(), Apple, 1);  // on the entities that have just become free
  Pay();
  EXPECT_EQ(Container(inventory_).capacity().Value, 11);
  EXPECT_TRUE(Carried(Wood) + Carried(Apple) == 0 && taken_->empty());
}

// Wood goes from 5 to 10 and the coins from 4 to 8, while the Note stays single and so do the 3
// Apples of the compartment.
TEST_F(TakeAll, DoublesOnceAllButNotesAndTheCompartment) {
  Container(inner_).isLocked(false);
  Fill(inventory_, 1);
  Put(box_, Note, 1);
  Put(box_, Coin, 4);
  Put(box_, Wood, 5);
  Put(inner_, Apple, 3);
  Request().AddTakeDoubleItemsFromContainer(box_);
  Step(2);
  Pay();
  EXPECT_TRUE(Carried(Note) == 1 && Carried(Wood) == 10 && Carried(Apple) == 3);
  EXPECT_THAT(CoinChanges(), ElementsAre("MoveToInventory/DropContainer 8"));
  EXPECT_TRUE(taken_->at(0).RewardX2);

  const Uid chest = MakeChest(1);
  // The box was doubled before and the chest is no dropped container. Neither gives up its Wood,
  // and only one alert is shown for the two requests.
  for (Uid container : {box_, chest}) {
    Put(container, Wood, 1);
    Request().AddTakeDoubleItemsFromContainer(container);
  }
  Step();
  EXPECT_EQ(Carried(Wood), 10);
  EXPECT_THAT(alerts_, ElementsAre("Already obtained double amount of items"));
}

}  // namespace
