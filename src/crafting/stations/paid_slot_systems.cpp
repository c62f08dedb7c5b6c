// What the player is asked and charged when he speeds a slot up or unlocks one.

#include <algorithm>
#include <optional>

#include "core/binding/system_registry.h"
#include "core/db/items/objects.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/signals/crafting.h"
#include "core/systems/request_system.h"
#include "crafting/craft_entities.h"
#include "crafting/craft_service.h"
#include "crafting/generated/complete_speed_up_component.h"
#include "crafting/generated/complete_unlock_crafting_slot_component.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_action_matcher.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "crafting/generated/speed_up_crafting_item_component.h"
#include "crafting/generated/unlock_crafting_slot_component.h"
#include "crafting/stations/registration.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/station_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/signal_bus.h"
#include "inventory/generated/in_container_component.h"
#include "monetization/execute_action_service.h"
#include "survival/coin_purse.h"

namespace Ecs::CraftAction::Systems {
namespace {

using namespace ::Game::Models::Craft;
using ::Core::Utils::CompleteActionSourceType;
using ::Ecs::Action::Services::ExecuteActionService::IExecuteActionService;
using ::Game::Signals::Iap::EIapSourceType;
using inject::SignalBus;
using Matcher = CraftActionMatcher;
using ACraftRequestSystem = ARequestSystem<CraftActionEntity>;

// --- speeding up

constexpr const char* SpeedUpQuestion = "Do you want to take an item now?";

// Needs both the mark and the countdown. The offer, its withdrawal and its completion share this
// test, so that they agree on when a craft can still be sped up.
bool IsRunning(const CraftSlotEntity& slot) { return slot.isInProcessing() && slot.hasCountdown(); }

// Asks the player whether to finish a running craft now, and keeps an eye on the slot while the
// offer stands. A yes comes back as a CompleteSpeedUp request, which the next system carries out.
class SpeedUpCraftingItemSystem final : public Extends<ACraftRequestSystem, ecs::ICleanupSystem> {
 public:
  INJECT(SpeedUpCraftingItemSystem(CraftActionContext& requests, CraftSlotContext& slots,
                                   IExecuteActionService& paidActions, SignalBus& signalBus))
      : Extends(requests, Matcher::SpeedUpCraftingItem()),
        requests_(requests),
        slots_(slots),
        paidActions_(paidActions),
        signalBus_(signalBus) {}

  // The player is not to pay for a craft that ends while he thinks.
  void Cleanup() override {
    // With no offer to watch there is nothing to withdraw.
    if (!offered_) return;
    // Looked up anew on each pass, because the slot may have gone since the offer was made. A
    // missing slot counts as a craft that has ended.
    const CraftSlotEntity* const slot = GetEntityWithUid(slots_, *offered_);
    if (slot && IsRunning(*slot)) return;
    // Forgetting the slot makes the signal fire once for an offer and not on each later pass. The
    // signal names the offer by its question, which is why both places share one constant.
    offered_.reset();
    signalBus_.Fire(::Game::Signals::Actions::SignalOfferIsOver{SpeedUpQuestion});
  }

 private:
  void CarryOut(CraftActionEntity& request) override {
    const CraftSlotEntity& slot = GetCraftSlot(slots_, request.speedUpCraftingItem().CraftingSlotUid);
    // The craft may have ended between the press and this request; then there is nothing to sell.
    if (!IsRunning(slot)) return;
    // Copies the slot's uid and price, since the answer may come after this request and the slot
    // reference are gone.
    const SpeedUpCraftingItemRequest offer{slot.uid().Value, slot.coins().Value};
    // Has to be set before the question is asked, or Cleanup would not know which craft to watch.
    // A new offer replaces the one watched before.
    offered_ = offer.CraftSlotUid;
    paidActions_.Execute(
        SpeedUpQuestion, offer.CoinPrice, "SpeedUp",
        [&requests = requests_, offer](CompleteActionSourceType paidWith) {
          // The answer only leaves a request, so the craft is finished in the systems' own order
          // and not in the middle of the callback.
          requests.CreateEntity()->AddCompleteSpeedUp(offer.CraftSlotUid, paidWith);
        },
        EIapSourceType::SpeedUpCrafting);
  }

  CraftActionContext& requests_;
  const CraftSlotContext& slots_;
  IExecuteActionService& paidActions_;
  SignalBus& signalBus_;
  // The slot of the offer that Cleanup watches; empty when no offer is being watched.
  std::optional<Uid> offered_;
};

// Finishes a craft that has been paid for, or gives the coins back when there is no longer a craft
// to finish.
class CompleteSpeedUpSystem final : public ACraftRequestSystem {
 public:
  INJECT(CompleteSpeedUpSystem(CraftActionContext& requests, CraftSlotContext& slots,
                               ::Survival::CoinPurse& purse, ICraftService& craftService,
                               SignalBus& signalBus))
      : ARequestSystem(requests, Matcher::CompleteSpeedUp()),
        slots_(slots),
        purse_(purse),
        craftService_(craftService),
        signalBus_(signalBus) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    const auto [uid, paidWith] = request.completeSpeedUp();
    const CraftSlotEntity& slot = GetCraftSlot(slots_, uid);
    // Tested a second time because the player may take a while to answer. SpeedUpItem returns the
    // signal that announces the result, and the return keeps a craft that was sped up away from
    // the refund below.
    if (IsRunning(slot)) return signalBus_.Fire(craftService_.SpeedUpItem(uid, paidWith));

    // The craft has ended by itself while the offer stood, or with its station, so the coins have bought
    // nothing.
    if (paidWith == CompleteActionSourceType::Coins && slot.hasCoins())
      purse_.Credit(slot.coins().Value, {"SpeedUpRefund", {}});
  }

  const CraftSlotContext& slots_;
  ::Survival::CoinPurse& purse_;
  ICraftService& craftService_;
  SignalBus& signalBus_;
};

// --- unlocking

class UnlockCraftingSlotSystem final : public ACraftRequestSystem {
 public:
  INJECT(UnlockCraftingSlotSystem(CraftActionContext& requests, CraftSlotContext& slots,
                                  CraftStationContext& stations,
                                  ::Db::Objects::IStationsSettingBase& stationSettings,
                                  IExecuteActionService& paidActions))
      : ARequestSystem(requests, Matcher::UnlockCraftingSlot()),
        requests_(requests),
        paid_(requests.GetGroup(Matcher::CompleteUnlockCraftingSlot().NoneOf(Matcher::Destroyed()))),
        slots_(slots),
        stations_(stations),
        stationSettings_(stationSettings),
        paidActions_(paidActions) {}

 private:
  // Sells a locked slot. SuccessAction carries on with what the slot was wanted for, and it runs
  // only when the slot is paid for, not when the player declines.
  void CarryOut(CraftActionEntity& request) override {
    const auto& unlock = request.unlockCraftingSlot();
    const CraftSlotEntity& slot = GetCraftSlot(slots_, unlock.CraftingSlotUid);
    // A slot that is open already ends the request without a charge, and without calling
    // SuccessAction.
    if (slot.isAvailable()) return;
    // Holds its own copy of the action, which must outlive the request while the offer stands. An
    // empty action is allowed.
    const auto goOn = [action = unlock.SuccessAction] {
      if (action) action();
    };
    // The slot stays locked until its completion has run, so a request in between would ask for
    // the price again. It goes straight on instead.
    if (IsPaidFor(unlock.CraftingSlotUid)) return goOn();

    const CraftStationEntity& station = GetCraftStation(stations_, slot.inContainer().Uid);
    // The price depends on the kind of station and on the slot's place in it, so two slots of one
    // station may differ.
    const int price =
        stationSettings_.GetStationSetting(station.objectType().Value).GetUnlockPrice(slot.index().Value);
    paidActions_.Execute(
        "Do you want to unlock the craft slot?", price, "UnlockCraftSlot",
        [&requests = requests_, uid = unlock.CraftingSlotUid, type = station.station().Type, price,
         goOn](CompleteActionSourceType paidWith) {
          // Requested before goOn, so that an action that asks for the same slot again finds it in
          // paid_ and isn't charged twice.
          requests.CreateEntity()->AddCompleteUnlockCraftingSlot(uid, type, price, paidWith);
          goOn();
        },
        EIapSourceType::UnlockCraftingSlot);
  }

  // Its completion runs after this system.
  bool IsPaidFor(Uid slotUid) const {
    return std::ranges::any_of(paid_, [slotUid](const CraftActionEntity* completion) {
      return completion->completeUnlockCraftingSlot().CraftingSlotUid == slotUid;
    });
  }

  CraftActionContext& requests_;
  // The unlocks that are paid for but not completed yet. Those marked as destroyed drop out of the
  // group.
  const ecs::Group<CraftActionEntity>& paid_;
  const CraftSlotContext& slots_;
  const CraftStationContext& stations_;
  const ::Db::Objects::IStationsSettingBase& stationSettings_;
  IExecuteActionService& paidActions_;
};

// Opens the slot that was paid for, or gives the coins back when its station is gone.
class CompleteUnlockCraftingSlotSystem final : public ACraftRequestSystem {
 public:
  INJECT(CompleteUnlockCraftingSlotSystem(CraftActionContext& requests, CraftSlotContext& slots,
                                          GameContext& game, ::Survival::CoinPurse& purse,
                                          SignalBus& signalBus))
      : ARequestSystem(requests, Matcher::CompleteUnlockCraftingSlot()),
        slots_(slots),
        game_(game),
        purse_(purse),
        signalBus_(signalBus) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    const auto& paid = request.completeUnlockCraftingSlot();
    CraftSlotEntity& slot = GetCraftSlot(slots_, paid.CraftingSlotUid);
    // The station has been destroyed while the offer stood.
    if (!GetEntityWithUid(game_, slot.inContainer().Uid)) {
      // The request carries the price that was offered: a slot sold for 20 coins gives back 20,
      // whatever the settings say by now. An unlock paid for in another way gives back no coins.
      if (paid.SourceType == CompleteActionSourceType::Coins)
        purse_.Credit(paid.Price, {"UnlockCraftSlotRefund", {}});
      return;
    }
    // Opened before the signal, so that a listener that looks at the slot finds it available.
    slot.isAvailable(true);
    signalBus_.Fire(::Game::Signals::SignalUnlockCraftSlot{slot.index().Value, paid.StationType, paid.Price,
                                                           paid.SourceType});
  }

  const CraftSlotContext& slots_;
  const GameContext& game_;
  ::Survival::CoinPurse& purse_;
  SignalBus& signalBus_;
};

}  // namespace
}  // namespace Ecs::CraftAction::Systems

void Modules::Crafting::Stations::RegisterPaidSlotSystems(SystemRegistry& registry) {
  using namespace Ecs::CraftAction::Systems;
  // Each offer stands before its completion. IsPaidFor relies on this: an unlock request must
  // still see the completion waiting, and not carried out.
  registry.Add<SpeedUpCraftingItemSystem, CompleteSpeedUpSystem, UnlockCraftingSlotSystem,
               CompleteUnlockCraftingSlotSystem>();
}
