// That no order of presses and offers costs the player anything or gives him anything twice. The plain ways
// of crafting are the scenarios'.

#include "core/binding/resource_substitute.h"
#include "core/db/items/receipts.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "engine/canvas/pointer.h"
#include "game_model/generated/coins_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/stacks.h"
#include "kits/store.h"
#include "monetization/execute_action_services.h"
#include "played_game.h"
#include "scenarios/doubles/services.h"
#include "scenarios/doubles/tables.h"
#include "survival/generated/attribute_context.h"
#include "ui/craft/controllers.h"
#include "ui/generated/signal_context.h"
#include "world/game_entities.h"

namespace {

using namespace Ecs::Action::Services::ExecuteActionService;
using enum Db::EObjectType;
using Core::Utils::CompleteActionSourceType;
using Db::Receipts::ItemVo;
using Db::Receipts::ReceiptVo;
using Db::Stations::StationType;
using DiUtil::Test::Extensions::ResourceSubstitute;
using testing::HasSubstr;
namespace Mock = Tests::Helpers::Mock;

class Crafting : public PlayedGame {
 protected:
  // Takes no time and has no price for speeding up. A test that needs a duration sets ProcessTimeS
  // on the result.
  static ReceiptVo ByHand(ItemVo income, ItemVo outcome) {
    return {"By hand", false, StationType::Regular, 0, 0, 3, {income}, {outcome}};
  }
  // Sped up for 5 coins.
  static ReceiptVo AtBonfire(ItemVo income, ItemVo outcome, int seconds) {
    return {"At the bonfire", false, StationType::Bonfire, seconds, 5, 3, {income}, {outcome}};
  }

  // With the screen of the recipe's station open.
  void BeginWith(const ReceiptVo& receipt, const std::vector<ItemVo>& items, int coins = 0,
                 int freeSlots = 5) {
    // Substitutes have to be in place before Begin, which starts the game that resolves them.
    ResourceSubstitute::AddSubstitute<Db::Receipts::IReceiptsBase>(
        std::make_shared<Mock::ReceiptsBase>(Receipts(receipt)));
    ResourceSubstitute::AddSubstitute<Db::Receipts::IDefaultItemsBase>(
        std::make_shared<Mock::DefaultItemBase>(items));
    ResourceSubstitute::AddSubstitute<Game::Services::StartOffers::IStartOffersService>(
        std::make_shared<Mock::StartOffersService>());
    ResourceSubstitute::AddSubstitute<IExecuteActionService, Impl::ExecuteActionForAdOrCoinsService>();
    Begin();
    // Coins and capacity belong to entities that exist only once the game has begun.
    All().attribute().playerEntity()->ReplaceCoins(coins);
    // Each entry of items is counted as one slot. With two entries and -1 free slots the capacity
    // is 1, which leaves the second entry beyond the end.
    All().container().inventoryEntity()->ReplaceCapacity(static_cast<int>(items.size()) + freeSlots);

    station_ = All().craftStation().regularEntity()->uid().Value;
    if (receipt.StationType != StationType::Regular) {
      // The hand station comes with the game, but a bonfire has to be made. It gets the type and
      // the furniture flag that CreateStation is not given here.
      GameEntity& bonfire = *CreateStation(World(), Uid::Empty, receipt.StationType);
      bonfire.AddObjectType(Bonfire);
      bonfire.isFurniture(true);
      station_ = bonfire.uid().Value;
    }
    All().signal().CreateEntity()->AddSignalOpenStation(station_, receipt.StationType, nullptr);
    Settle();
  }

  static Contexts& All() { return Contexts::sharedInstance(); }
  static CraftActionEntity& Request() { return *All().craftAction().CreateEntity(); }
  static int Coins() { return All().attribute().playerEntity()->coins().Value; }
  static Game::Ui::Craft::FrictionlessCraftView& Offer() {
    return GameScene().Resolve<Game::Ui::Craft::FrictionlessCraftView>();
  }
  static std::string Window() { return WindowOf(GameScene()); }
  static int InInbox(Db::EObjectType type) {
    return GameScene()
        .Resolve<Game::Models::Container::IContainerService>()
        .GetCurrentItemCountInContainerByType(type, GetInboxUid(All().container()));
  }

  CraftSlotEntity& Slot(int index) {
    // Looks among the slots of station_, so BeginWith must have run. The tests count slots from 1.
    for (CraftSlotEntity* slot : GetEntitiesWithInContainer(All().craftSlot(), station_)) {
      if (slot->index().Value == index) return *slot;
    }
    throw types::KeyNotFoundError("There is no such slot");
  }
  void Settle() { Play(0.3); }
  void Tap(const std::string& control) {
    Press(control);
    Settle();
  }
  // The second time on whatever has come to lie there.
  void TapTwice(std::string_view endOfName) {
    // The control is looked up once and its point is used for both taps. The game runs in between,
    // so the second tap meets whatever window the first has opened or uncovered there.
    const auto controls = Screen().Reachable();
    const auto control =
        std::ranges::find_if(controls, [&](const auto& shown) { return shown.name.ends_with(endOfName); });
    ASSERT_NE(control, controls.end()) << endOfName << '\n' << Shown();
    for (int tap = 0; tap < 2; ++tap) {
      device_->Part<engine::Pointers>().Press(control->point);
      device_->Part<engine::Pointers>().Release();
      Settle();
    }
  }

  Uid station_;

 private:
  // The panel for fast building asks for the recipes of its pieces.
  static std::vector<ReceiptVo> Receipts(const ReceiptVo& first) {
    // The recipe under test comes first; the other two are there for the panel and are not crafted
    // here.
    std::vector<ReceiptVo> receipts{first};
    for (const auto piece : {WoodenFloor, LatticeFoundation})
      receipts.push_back(ByHand({Wood, 1}, {piece, 1}));
    return receipts;
  }
};

TEST_F(Crafting, TwoPressesInOneFrameNeitherSpendIngredientsNorTakeAResultTwice) {
  BeginWith(AtBonfire({Plank, 2}, {Coal, 2}, 0), {{Plank, 3}});
  // With a second slot open, the second craft can fail only for want of planks: the first takes 2
  // of the 3, and the offer then shows 1/2.
  Slot(2).isAvailable(true);
  for (int i = 0; i < 2; ++i) Request().AddCraft({station_, Coal, nullptr});
  Settle();
  EXPECT_EQ(Carried(Plank), 1);
  EXPECT_FALSE(Slot(2).hasObjectType());
  EXPECT_THAT(Shown(), HasSubstr("Plank 1/2"));
  Tap("[FrictionlessCraftView] Button - Close");

  // Two requests in one frame and a third one later, for a single result of 2 coal.
  for (int i = 0; i < 2; ++i) Request().AddTakeCraftedItem(Slot(1).uid().Value);
  Settle();
  Request().AddTakeCraftedItem(Slot(1).uid().Value);
  Settle();
  EXPECT_EQ(Carried(Coal), 2);
}

TEST_F(Crafting, AnotherHelmetThatIsTakenInTheSameFrameGoesIntoTheInventory) {
  BeginWith(AtBonfire({Wood, 1}, {FootballHelmet, 1}, 0), {{Wood, 2}});
  Slot(2).isAvailable(true);
  for (int i = 0; i < 2; ++i) Request().AddCraft({station_, FootballHelmet, nullptr});
  Settle();
  for (const int slot : {1, 2}) Request().AddTakeCraftedItem(Slot(slot).uid().Value);
  Settle();
  // The first helmet goes onto the head, and what is worn does not count as carried, so the 1 is
  // the second helmet.
  EXPECT_EQ(Carried(FootballHelmet), 1);
  EXPECT_FALSE(Slot(2).hasObjectType());
}

TEST_F(Crafting, ASecondTapOnTheSamePlaceNeitherPaysNorOpensAnythingElse) {
  // Sixty seconds keep the craft running through the whole test, so that the offer to speed it up
  // does not end by itself.
  BeginWith(AtBonfire({Plank, 2}, {Coal, 2}, 60), {{Plank, 2}});
  Tap("ButtonStart");
  TapTwice("Button - SpeedUp");
  EXPECT_EQ(Window(), "VideoAdOrCoins");
  EXPECT_EQ(WindowOf(Project()), "Empty") << "An ad is on its way";

  auto& store = device_->Part<kits::FakeStore>();
  // Purchases finish at once, so a second one set off by the second tap would already be on the
  // list when it is checked.
  store.purchaseSeconds = 0;
  // He has no coins, so the first tap leads to the shop. The second must not buy what has appeared
  // under the finger.
  TapTwice("Take for coins");
  EXPECT_THAT(store.purchases, testing::IsEmpty());
  TapTwice("Button - Buy");
  EXPECT_THAT(store.purchases, testing::SizeIs(1));

  Tap("[IapPurchaseView] Button - Close");
  TapTwice("[CloseView] Button - Close");
  EXPECT_EQ(Window(), "Gameplay");
}

TEST_F(Crafting, ByHandAsksForRoomForTheWholeYieldAndCraftsOnceItIsPaid) {
  // The planks lie beyond the last slot, where they are in the way.
  BeginWith(ByHand({Wood, 1}, {Plank, 2}), {{Wood, 5}, {Plank, 49}}, 100, -1);
  // One slot is open and holds the wood. The stack of 49 planks could take one more but not the
  // two that the recipe gives, so room is asked for before any wood is spent. Closing that offer
  // must leave wood and coins as they were.
  Tap("ButtonStart");
  Tap("CloseTopRight");
  EXPECT_EQ(Carried(Wood), 5);
  EXPECT_EQ(Coins(), 100);

  Tap("ButtonStart");
  // Paying also carries out the craft that was waiting: one wood less, and 49 + 2 = 51 planks.
  Tap("Take for coins");
  EXPECT_EQ(Carried(Wood), 4);
  EXPECT_EQ(Carried(Plank), 51);
  EXPECT_THAT(Shown(), HasSubstr("You crafted 2 Plank."));
}

TEST_F(Crafting, AtAStationAsksForRoomAgainUntilEveryStackOfTheYieldHasSome) {
  // A stack holds 50 planks, so 120 need three slots (50, 50 and 20), while one is free. The first
  // payment does not make enough room, and nothing is handed over in part; the second does.
  BeginWith(AtBonfire({Wood, 1}, {Plank, 120}, 0), {{Wood, 5}}, 100, 1);
  Tap("ButtonStart");
  Tap("Button - Take");
  Tap("Take for coins");
  EXPECT_EQ(Carried(Plank), 0);
  Tap("Take for coins");
  EXPECT_EQ(Carried(Plank), 120);
}

TEST_F(Crafting, WhatIsMadeByHandAndFindsNoRoomWaitsInTheInbox) {
  ReceiptVo timed = ByHand({Wood, 1}, {FootballHelmet, 3});
  // Crafting by hand does not wait for this time: the result is there right after the tap. The
  // time matters for what it leaves in the slot.
  timed.ProcessTimeS = 60;
  BeginWith(timed, {{Wood, 5}}, 0, 0);
  Tap("ButtonStart");
  ASSERT_NE(FindEquippedItem(All().container(), All().containerItem(), Db::Objects::EEquipmentType::Head),
            nullptr);
  // The single slot is taken by the wood. Of three helmets one goes onto the head, and the other
  // two find no room.
  EXPECT_EQ(InInbox(FootballHelmet), 2);

  // The slot has lost its end time with its result.
  All().container().inventoryEntity()->ReplaceCapacity(10);
  Tap("ButtonStart");
  // The head is covered now, so all three of the second craft go into the inventory, and the inbox
  // keeps its two.
  EXPECT_EQ(Carried(FootballHelmet), 3);
  EXPECT_EQ(Carried(Wood), 3);
}

TEST_F(Crafting, MissingIngredientsAreBoughtOnceAndChargedWithTheCoinsThatAPurchaseBrings) {
  ReceiptVo receipt = ByHand({Rope, 5}, {Bandage, 1});
  receipt.Income.push_back({Wood, 1});
  BeginWith(receipt, {{Rope, 2}, {Wood, 3}}, 12);
  Tap("ButtonStart");
  // Three of five ropes are missing at 4 coins each, which makes 12, exactly what he has.
  EXPECT_EQ(Offer().TextCoinsCount->text(), "12");
  // The clicks are raised directly, so that three of them fall into one frame. The first must win:
  // a second payment or an ad on top would show in the coins, the bandages or the project's
  // window.
  for (int i = 0; i < 2; ++i) Offer().ButtonAddResourcesForCoins->clicked().Next();
  Offer().ButtonAddResourcesForAd->clicked().Next();
  EXPECT_EQ(WindowOf(Project()), "Empty") << "An ad is on its way";
  Settle();
  EXPECT_EQ(Window(), "Blueprints");
  EXPECT_EQ(Carried(Bandage), 1);
  EXPECT_EQ(Carried(Rope), 0);
  EXPECT_EQ(Carried(Wood), 2);
  EXPECT_EQ(Coins(), 0);

  Tap("ButtonStart");
  Tap("AddResourcesForCoins");
  // He has no coins left, so the price leads to a purchase. It brings 100, and the five missing
  // ropes are charged from it without another tap: 5 x 4 = 20.
  Tap("[FrictionlessPurchaseView] Button - Buy");
  Play(5);
  EXPECT_EQ(Carried(Bandage), 2);
  EXPECT_EQ(Coins(), 100 - 20);
  Tap("Button - Close");
  EXPECT_EQ(Window(), "Blueprints");
}

TEST_F(Crafting, ABrokenAdGrantsTheCraftAndTheOfferThatStaysIsPricedAnewAndFirstNeedsASlot) {
  BeginWith(AtBonfire({Rope, 5}, {Coal, 2}, 60), {{Rope, 2}}, 100);
  Tap("ButtonStart");
  EXPECT_EQ(Offer().TextItemCountForAds->text(), "4 pieces");
  auto& controller = GameScene().Resolve<Game::Ui::Craft::FrictionlessCraftViewController>();
  // With true nothing is granted. With false the craft is, as if the ad had been watched: the
  // yield of 2 and 2 more, the 4 pieces that the offer promised.
  controller.HandleFail(true);
  Settle();
  EXPECT_FALSE(Slot(1).hasObjectType());
  controller.HandleFail(false);
  Settle();
  EXPECT_EQ(Slot(1).count().Value, 2 + 2);
  EXPECT_EQ(Carried(Rope), 0);

  // The first slot is busy now, so either way of paying asks for another slot before it takes
  // anything.
  for (const char* button : {"AddResourcesForCoins", "AddResourcesForAd"}) {
    Tap(button);
    EXPECT_THAT(Shown(), HasSubstr("Do you want to unlock the craft slot?"));
    Tap("CloseTopRight");
  }
  Tap("AddResourcesForAd");
  Tap("Take for coins");
  // The two ropes went into the first craft. All five are missing now, so the price has risen from
  // 12 to 20.
  EXPECT_EQ(Offer().TextCoinsCount->text(), "20");
  Tap("AddResourcesForCoins");
  EXPECT_TRUE(Slot(2).isInProcessing());
  // 10 coins for the slot and 20 for the ropes.
  EXPECT_EQ(Coins(), 100 - 10 - 20);
}

TEST_F(Crafting, AnOfferWhoseIngredientsAreGoneIsPricedAnewBeforeItIsPaid) {
  BeginWith(ByHand({Rope, 5}, {Bandage, 1}), {{Rope, 2}}, 20);
  Tap("ButtonStart");
  // Grants the craft and uses up the two ropes, while the offer on the screen still has the price
  // for three missing ones.
  GameScene().Resolve<Game::Ui::Craft::FrictionlessCraftViewController>().HandleFail(false);
  Settle();
  // The first tap only brings the new price of 20, and the second pays it. He is not charged an
  // amount that he has not seen.
  Tap("AddResourcesForCoins");
  EXPECT_EQ(Coins(), 20);
  Tap("AddResourcesForCoins");
  EXPECT_EQ(Coins(), 0);
}

TEST_F(Crafting, AllThatAnAdBringsIsToldAtOnce) {
  BeginWith(ByHand({Rope, 5}, {Plank, 1}), {});
  Tap("ButtonStart");
  GameScene().Resolve<Game::Ui::Craft::FrictionlessCraftViewController>().HandleComplete();
  Settle();
  // One from the recipe and two more from the ad, told as a single 3 and not in two messages.
  EXPECT_EQ(Carried(Plank), 3);
  EXPECT_THAT(Shown(), HasSubstr("You crafted 3 Plank."));
}

// The sandbox asks for none of any.
TEST_F(Crafting, NothingIsToldOfAnIngredientThatStays) {
  // A recipe that needs 0 ropes takes nothing, so no loss may be announced.
  BeginWith(ByHand({Rope, 0}, {Plank, 1}), {{Rope, 1}});
  Tap("ButtonStart");
  Tap("Button - Close");
  Play(2.5);
  EXPECT_THAT(Shown(), testing::Not(HasSubstr("-0 ROPE")));
}

TEST_F(Crafting, WhatAnOfferGivesWaitsInTheInboxWhenItFindsNoRoom) {
  BeginWith(ByHand({Rope, 5}, {Plank, 1}), {{Plank, 49}}, 20, 0);
  Tap("ButtonStart");
  GameScene().Resolve<Game::Ui::Craft::FrictionlessCraftViewController>().HandleFail(false);
  Settle();
  // Of the three planks one fills the stack of 49 up to 50; the other two go to the inbox.
  EXPECT_EQ(Carried(Plank), 50);
  EXPECT_EQ(InInbox(Plank), 2);
  Tap("AddResourcesForCoins");
  EXPECT_EQ(Coins(), 0);
  // The offer is still open. Paid with coins it gives one plank without the extra of the ad, and
  // that one joins the two in the inbox.
  EXPECT_EQ(InInbox(Plank), 3);
}

TEST_F(Crafting, ScreensThatAnotherWindowCoveredComeBackWithTheirRecipeAndSlots) {
  BeginWith(AtBonfire({Wood, 1}, {Coal, 2}, 60), {{Wood, 5}});
  // Opens a container over the current screen and closes it again. The start button must then
  // still work on the same recipe.
  const auto cover = [this] {
    All().signal().CreateEntity()->AddSignalOpenDropContainer(Nearest(DropContainer).uid().Value);
    Settle();
    Tap("Button - Close");
  };
  cover();
  Tap("ButtonStart");
  EXPECT_EQ(Carried(Wood), 4);
  EXPECT_THAT(Shown(), HasSubstr("SpeedUp"));

  // The same again for the screen of the hand station, which is another window.
  const Uid byHand = All().craftStation().regularEntity()->uid().Value;
  All().signal().CreateEntity()->AddSignalOpenStation(byHand, StationType::Regular, nullptr);
  Settle();
  cover();
  EXPECT_EQ(Window(), "Blueprints");
  Tap("ButtonStart");
  EXPECT_EQ(Carried(Wood), 3);
}

TEST_F(Crafting, AnIngredientThatIsPutOnNoLongerCounts) {
  BeginWith(AtBonfire({BaseballBat, 1}, {Coal, 2}, 0), {{BaseballBat, 1}});
  EXPECT_THAT(Shown(), HasSubstr("BaseballBat 1/1"));
  Tap("Bag 1");
  // The bat moves from the bag onto him, and the recipe on the open screen has to notice.
  Tap("PutOn");
  EXPECT_THAT(Shown(), HasSubstr("BaseballBat 0/1"));
}

TEST_F(Crafting, TheOfferOfASpeedUpEndsWithTheCraftAndWhatIsPaidTooLateComesBack) {
  // Six planks are enough for the three crafts of this test.
  BeginWith(AtBonfire({Plank, 2}, {Coal, 2}, 3), {{Plank, 6}});
  Tap("ButtonStart");
  EXPECT_THAT(Shown(), HasSubstr("02"));
  Tap("SpeedUp");
  Tap("Take for coins");
  Tap("[FrictionlessPurchaseView] Button - Buy");
  // The craft of 3 seconds ends while the purchase is under way. The coins arrive, but nothing is
  // left to speed up, so all 100 stay.
  Play(5);
  EXPECT_EQ(Coins(), 100);
  Tap("Button - Close");
  EXPECT_EQ(Window(), "StationCraft");
  Tap("Button - Take");
  EXPECT_EQ(Carried(Coal), 2);

  Tap("ButtonStart");
  Tap("SpeedUp");
  // This time nothing is paid: the offer has to close by itself when the craft is done.
  Play(3);
  EXPECT_EQ(Window(), "StationCraft");
  Tap("Button - Take");

  // Another offer in the same window stays.
  Tap("ButtonStart");
  Tap("SpeedUp");
  Tap("CloseTopRight");
  // Unlocking a slot uses the same window as speeding up. The end of the craft may close only the
  // offer that belongs to it.
  Request().AddUnlockCraftingSlot(Slot(2).uid().Value, nullptr);
  Play(3);
  EXPECT_EQ(Window(), "VideoAdOrCoins");
  Tap("CloseTopRight");

  // With its station gone a slot cannot be unlocked any more. Of the two late payments the one in
  // coins returns its 10, making 110; the ad returns none.
  GetEntityWithUid(World(), station_)->isDestroyed(true);
  Settle();
  for (const auto paidWith : {CompleteActionSourceType::Ads, CompleteActionSourceType::Coins})
    Request().AddCompleteUnlockCraftingSlot(Slot(2).uid().Value, StationType::Bonfire, 10, paidWith);
  Settle();
  EXPECT_EQ(Coins(), 110);
}

TEST_F(Crafting, ASlotThatIsPaidForIsNotOfferedAgainAndFourFullOnesRefuse) {
  BeginWith(AtBonfire({Plank, 2}, {Coal, 2}, 60), {{Plank, 10}});
  Tap("ButtonStart");
  Request().AddCompleteUnlockCraftingSlot(Slot(2).uid().Value, StationType::Bonfire, 10,
                                          CompleteActionSourceType::Ads);
  // Asked for in the same frame in which the slot is paid for. The slot must be found open by
  // then, so that the callback runs at once and no offer appears.
  Request().AddUnlockCraftingSlot(Slot(2).uid().Value, [this] {
    Request().AddCraft({station_, Coal, nullptr});
  });
  Settle();
  EXPECT_EQ(Window(), "StationCraft");
  EXPECT_TRUE(Slot(2).isInProcessing());

  for (const int index : {3, 4}) {
    Slot(index).isAvailable(true);
    // Fills the slots without taking planks: of ten, two went into each of the first two crafts,
    // and six are left at the end.
    Request().AddCraftImmediately({station_, Coal, nullptr});
  }
  Settle();
  // All four slots are busy, so this is refused with a message and costs no planks.
  Tap("ButtonStart");
  EXPECT_THAT(Shown(), HasSubstr("No free crafting slots"));
  EXPECT_EQ(Carried(Plank), 6);
}

TEST_F(Crafting, WhatADestroyedStationWasMakingComesToTheInbox) {
  BeginWith(AtBonfire({Plank, 2}, {Coal, 2}, 1), {{Plank, 4}});
  Tap("ButtonStart");
  GetEntityWithUid(World(), station_)->isDestroyed(true);
  Settle();
  Tap("ButtonStart");  // its window is still open
  Play(1);
  // Both the craft that was running and the one begun after the station was gone deliver their 2
  // coal.
  EXPECT_EQ(InInbox(Coal), 4);
  // A result or countdown left in the slot could be paid out a second time.
  EXPECT_FALSE(Slot(1).hasObjectType() || Slot(1).hasCountdown());

  // Coins that were on their way come back; an ad has cost none.
  for (const auto paidWith : {CompleteActionSourceType::Ads, CompleteActionSourceType::Coins})
    Request().AddCompleteSpeedUp(Slot(1).uid().Value, paidWith);
  Settle();
  // The 5 coins are the recipe's price for speeding up, given back once.
  EXPECT_EQ(Coins(), 5);
}

}  // namespace
