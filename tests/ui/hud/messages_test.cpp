/*
 * Checks what the HUD tells the player: log lines, the location banner, hints that offer more
 * slots, and small dialogs. Tests send signals, let time pass and then read texts, transparency or
 * the window stack. Many waits lie just before or after the end of a display time or fade, so a
 * changed duration in a view can upset several checks. Messages often overlap on purpose, to show
 * that one does not cut short or repeat another.
 */
#include "core/signals/messages.h"
#include "core/generated/capacity_component.h"
#include "core/signals/construction.h"
#include "core/signals/crafting.h"
#include "core/signals/hints.h"
#include "core/uid_generator.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/uid_component.h"
#include "held_ad.h"
#include "hud_fixture.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "monetization/revenue_targeting_holder.h"
#include "ui/dialogs/hud_panels.h"
#include "ui/dialogs/item_info.h"
#include "ui/hud/hint.h"
#include "ui/log/log_views.h"
#include "ui/signals/container_listeners.h"

namespace {

using namespace Game::Signals;
using namespace Game::Signals::Container;
using namespace Game::Ui;
using Db::EObjectType;
using Game::Models::RevenueTargeting::ERevenueTargetingType;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// A gain that the log tells of. Tests copy it and change one field to get a case that it passes
// over.
SignalAddItemInContainer Gained(int planks) { return {EObjectType::Plank, planks, {}, true, {}, {}, {}}; }

// --- the game log and notifications

using GameLog = HudFixture;

TEST_F(GameLog, TellsOfWhatConcernsTheInventory) {
  Begin();
  const auto& lines = Record<SignalDisplayLog>();
  SignalAddItemInContainer intoChest = Gained(1);
  intoChest.IsInventoryOrInbox = false;
  SignalAddItemInContainer reward = Gained(2);
  reward.Source = Game::Models::Container::ItemToContainerSource::DiaryReward;
  // Only the last of the three gets a line; the gain in a chest and the diary reward are passed
  // over. The counts differ so that the line shows which one it was.
  for (const auto& added : {intoChest, reward, Gained(3)}) Raise().AddSignalAddItemInContainer(added);
  Raise().AddSignalRemoveItemFromContainer({EObjectType::Apple, {}, 1, {}, true, {}});
  Raise().AddSignalCompleteContainerExpand({{}, 2, 12, true});
  Step();
  // Fuel put in a slot is told as a loss. It is fired after the step, so its line comes last.
  Fire(SignalAddItemToFuelSlot{EObjectType::Plank, 4});

  std::vector<std::pair<std::string, bool>> told;
  for (const auto& line : lines) told.emplace_back(line.Message, line.Icon != nullptr);
  using testing::Pair;
  EXPECT_THAT(told, ElementsAre(Pair("+3 Plank", true), Pair("-1 Apple", true),
                                Pair("Inventory slots: +2", false), Pair("-4 Plank", true)));
}

TEST_F(GameLog, ShowsItsLinesInTurnAndEachForItsWholeTime) {
  Begin();
  Fire(Gained(1));
  Fire(Gained(2));
  Play(1.5);
  EXPECT_THAT(Texts(), AllOf(Contains("+1 PLANK"), Not(Contains("+2 PLANK"))));

  // The second message gets the line of the first, whose time would end while it is on the screen.
  CoverTheHud();
  Tap("Button - Close");
  EXPECT_THAT(Texts(), Not(Contains("+1 PLANK")));
  Play(1.5);
  EXPECT_THAT(Texts(), Contains("+2 PLANK"));
  // The second line appeared at about 1.5 seconds, was there at 3 and is gone at 4.5. A line thus
  // lasts more than 1.5 seconds and less than 3.
  Play(1.5);
  EXPECT_THAT(Texts(), Not(Contains("+2 PLANK")));
}

TEST_F(GameLog, AnnouncesLocationsOnTheBannerOneAfterTheOther) {
  Begin();
  for (const char* description : {"A village", "", "A bay"})
    Raise().AddSignalEnterLocation({}, "Place", description);
  // The village is still up after 3.5 seconds and has faded out by 4.6. The bay is there at 5.6,
  // which leaves no room for the empty description: it gets no turn of its own.
  Play(3.5);
  EXPECT_THAT(Texts(), Contains("A village"));
  Play(1.1);
  EXPECT_EQ(Get<NotificationView>().CanvasGroup->alpha(), 0);
  Play(1);
  EXPECT_THAT(Texts(), Contains("A bay"));
}

TEST_F(GameLog, ContainerScreensHearOfEachItemAndLookAnewOnceAFrame) {
  struct Screens final : Implements<IItemAddHandler, ITakeButtonsViewController> {
    void HandleAddingItems(EObjectType, int count, bool) override { calls += std::to_string(count); }
    void InitTakeButtons() override { calls += "!"; }
    std::string calls;
  };
  const auto screens = std::make_shared<Screens>();
  Override(
      [screens](inject::Container& container) { container.BindInterfaces<Screens>().FromInstance(screens); });
  Begin();
  // Calls made while the game was starting do not count.
  screens->calls.clear();
  Raise().AddSignalAddItemInContainer(Gained(1));
  Raise().AddSignalAddItemInContainer(Gained(2));
  Step(3);
  // Both gains are passed on one by one and in order, but the buttons are set up once for the two,
  // and not again in the frames that follow.
  EXPECT_EQ(screens->calls, "12!");
}

// --- hints

class Hints : public HudFixture {
 protected:
  void BeginAs(ERevenueTargetingType type, int coins) {
    Fake<IRewardVideoService>(ad_);
    Begin();
    // The player's type and coins belong to the running game, so they are set after Begin, while
    // the fake ad service has to be there before it.
    Get<Game::Models::RevenueTargeting::IRevenueTargetingHolder>().SetPlayerType(type);
    Body().ReplaceCoins(coins);
    slotsAtFirst_ = Inventory().capacity().Value;
  }
  // Whether a hint is shown then.
  bool FailToPickUp() {
    Raise().AddSignalFailAddItemToContainer({EObjectType::Plank, 1, {}, true});
    Step();
    return IsShown();
  }
  // Only a fully opaque hint counts, so one that is still fading is taken as not shown.
  bool IsShown() { return Get<HintView>().Canvas->alpha() == 1; }
  ContainerEntity& Inventory() { return *contexts().container().inventoryEntity(); }
  int NewSlots() { return Inventory().capacity().Value - slotsAtFirst_; }

  HeldAd ad_;
  int slotsAtFirst_ = 0;
};

TEST_F(Hints, OfferASlotForAnAdAndGrantItOnceWhenTheAdEnds) {
  BeginAs(ERevenueTargetingType::NonPaying, 0);
  const auto& accepted = Record<Hint::SignalAcceptHint>();
  ASSERT_TRUE(FailToPickUp());
  Tap("Button - Accept");
  EXPECT_FALSE(IsShown());
  EXPECT_EQ(ad_.request.GetPlace().value().Place, "Hint_InventoryExpand");
  // Closing the ad before its end earns nothing, and the hint can be accepted again later.
  ad_.request.GetListener().CloseListener.Get()->HandleClose();
  Step(2);
  EXPECT_EQ(NewSlots(), 0);

  // What lies beyond the last slot is in the way.
  Get<Game::Models::Container::IContainerService>().AddItem(EObjectType::Plank, 1, 1, Inventory().uid().Value,
                                                            slotsAtFirst_);
  // Slots count from 0, so the plank put at index slotsAtFirst_ lies just past the last one.
  FailToPickUp();
  Tap("Button - Accept");
  CoverTheHud();
  // Six seconds are longer than a hint stays, and a window covers the HUD as well. The slots must
  // come all the same.
  Play(6);
  ad_.request.GetListener().CompleteListener.Get()->HandleComplete();
  // A failure reported after the ad was completed must not change the outcome.
  ad_.request.GetListener().FailListener.Get()->HandleFail(false);
  Step(2);
  EXPECT_EQ(NewSlots(), 2);
  // Accept was tapped twice, but only the ad that was watched to its end counts.
  EXPECT_EQ(accepted.size(), 1u);
}

TEST_F(Hints, TakeCoinsAndSellThoseThatAreLacking) {
  BeginAs(ERevenueTargetingType::Paying, 25);
  FailToPickUp();
  Tap("Button - Accept");
  Step(2);
  // A slot costs 20, so 5 of the 25 coins are left.
  EXPECT_EQ(Body().coins().Value, 5);
  EXPECT_EQ(NewSlots(), 1);

  FailToPickUp();
  Tap("Button - Accept");
  EXPECT_TRUE(IsShown()) << "The second half of a double tap would pay once more";
  Play(1);
  // With 5 coins against a price of 20, the same button now leads to the shop.
  Tap("Button - Accept");
  EXPECT_EQ(TopWindow(), "FrictionlessIapPurchase");
  EXPECT_THAT(Texts(), Contains("Coin 5")) << "The shop shows the balance";
  Tap("Button - Buy");
  Play(2.5);
  // The purchase brings 100 coins and the slot is then paid for without another tap on the hint: 5
  // + 100 - 20 = 85.
  EXPECT_EQ(Body().coins().Value, 5 + 100 - 20);
  EXPECT_EQ(NewSlots(), 2);
  EXPECT_EQ(TopWindow(), "Hud");
}

TEST_F(Hints, GoByThemselvesAndStayAwayWhenTheyAreOfNoUse) {
  BeginAs(ERevenueTargetingType::NonPaying, 0);
  FailToPickUp();
  Play(3);
  FailToPickUp();
  // The second failure starts the time afresh. The hint is still up 7.8 seconds after the first
  // failure and goes about 5 seconds after the second.
  Play(4.8);
  EXPECT_TRUE(IsShown());
  Play(0.3);
  EXPECT_FALSE(IsShown());
  // A hint that has gone must not leave a button behind that still takes touches.
  EXPECT_THAT(Screen().Reachable(), testing::IsEmpty());

  Get<HintViewController>().HandleStartTutorial();
  EXPECT_FALSE(FailToPickUp());
  Get<HintViewController>().HandleCompleteTutorial();
  CoverTheHud();
  EXPECT_FALSE(FailToPickUp());
  Tap("Button - Close");
  // At 25 slots there is nothing left to buy. At 24 there is one, and the same failure brings the
  // hint back.
  Inventory().ReplaceCapacity(25);
  EXPECT_FALSE(FailToPickUp());
  Inventory().ReplaceCapacity(24);
  EXPECT_TRUE(FailToPickUp());
}

// --- small dialogs

using Dialogs = HudFixture;

TEST_F(Dialogs, WaitBehindOtherWindowsAndCompleteOnceEach) {
  Begin();
  std::string completed;
  const auto say = [&](
                       const std::string& text, std::function<void()> then = [] {}) {
    // The text and the follow-up are copied, because the callback runs long after say has
    // returned.
    Fire(SignalShowDialogPopup{text, [&completed, text, then] {
                                 completed += text;
                                 then();
                               }});
  };
  CoverTheHud();
  // B is asked for from within A's completion, while A is only just closing.
  say("A", [&] { say("B"); });
  Play(1);
  Tap("Button - Close");
  EXPECT_THAT(Texts(), Contains("A"));

  Tap("Button - Complete");
  // A second press right after the tap: the popup is closing, and A must not complete twice.
  Get<DialogView>().ButtonComplete->clicked().Next();
  Play(1);
  EXPECT_EQ(completed, "A");
  EXPECT_THAT(Texts(), Contains("B"));

  Tap("Button - Complete");
  // C arrives while B is closing and still gets its turn.
  say("C");
  Play(1);
  EXPECT_EQ(completed, "AB");
  EXPECT_THAT(Texts(), Contains("C"));
}

TEST_F(Dialogs, TheItemPopupStandsBesideItsCellAndClosesNothingButItself) {
  Begin();
  CoverTheHud();
  // The popup stands 220 to the side and 100 up or down. The cell at 300 has it on the left and
  // above, at 80 and 50; the cell at -10 has it on the right and below, at 210 and -100.
  for (const auto& [cell, popup] : {std::pair<types::Vector3, types::Vector3>{{300, -50, 0}, {80, 50, 0}},
                                    {{-10, 0, 0}, {210, -100, 0}}}) {
    Fire(SignalShowItemInfo{EObjectType::Apple, cell});
    EXPECT_EQ(Get<ItemInfoView>().object().position(), popup);
  }
  EXPECT_THAT(Texts(), Contains("Apple"));
  // The second close finds no popup and must leave the window beneath alone.
  for (int closes = 0; closes < 2; ++closes) {
    Fire(SignalCloseItemInfo{});
    EXPECT_EQ(TopWindow(), "Panels");
  }
}

TEST_F(Dialogs, AConstructionsHealthFadesInOnceAndOutAgain) {
  using namespace Construction;
  Begin();
  const auto& group = Get<ConstructionInfoView>().canvasGroup;
  Fire(SignalShowConstructionInfo{UidGenerator::Next(), 50, 200, {}});
  Play(0.3);
  // The panel is already visible, so it takes the new numbers without fading in again: one frame
  // later it is still opaque.
  Fire(SignalShowConstructionInfo{UidGenerator::Next(), 37.5f, 50, {100, 20, 0}});
  Step();
  EXPECT_EQ(group->alpha(), 1);
  EXPECT_THAT(Texts(), Contains("37.5 / 50"));
  EXPECT_EQ(Bar("Construction health"), 0.75f);

  Fire(SignalHideConstructionInfo{});
  Step(2);
  // The fade out has only run for two frames. Showing again has to turn it round and not let it
  // finish.
  Fire(SignalShowConstructionInfo{UidGenerator::Next(), 50, 200, {}});
  Play(0.3);
  EXPECT_EQ(group->alpha(), 1);
  Fire(SignalHideConstructionInfo{});
  Play(0.3);
  EXPECT_EQ(group->alpha(), 0);
}

TEST_F(Dialogs, AnInfoMessageReplacesTheLastForGood) {
  Begin();
  Fire(SignalInfoMessage{"First"});
  Play(1);
  Fire(SignalInfoMessage{"Second"});
  // First is now 2.9 seconds old and a message lasts less than that, so an end still pending from
  // it would have hidden Second.
  Play(1.9);
  EXPECT_EQ(Get<InfoMessageView>().CanvasGroup->alpha(), 1);
  EXPECT_THAT(Texts(), Contains("Second"));
  Play(1);
  EXPECT_THAT(Texts(), AllOf(Not(Contains("First")), Not(Contains("Second"))));
}

}  // namespace
