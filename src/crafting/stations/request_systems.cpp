// What the player is asked and charged when he crafts, takes a result, speeds a slot up or unlocks one.

#include <algorithm>
#include <functional>

#include "actions/execute_action_service.h"
#include "core/binding/system_registry.h"
#include "core/db/objects.h"
#include "core/signals/crafting.h"
#include "core/systems/request_system.h"
#include "crafting/craft_extensions.h"
#include "crafting/craft_service.h"
#include "crafting/generated/complete_frictionless_craft_component.h"
#include "crafting/generated/complete_speed_up_component.h"
#include "crafting/generated/complete_unlock_crafting_slot_component.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_action_matcher.h"
#include "crafting/generated/craft_component.h"
#include "crafting/generated/craft_immediately_component.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "crafting/generated/frictionless_craft_component.h"
#include "crafting/generated/speed_up_crafting_item_component.h"
#include "crafting/generated/take_crafted_item_component.h"
#include "crafting/generated/unlock_crafting_slot_component.h"
#include "crafting/receipt_service.h"
#include "crafting/stations/ingredients.h"
#include "crafting/stations/registration.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/station_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_action_extensions.h"
#include "inventory/container_extensions.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "survival/deeds/player_action_extensions.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/player_action_context.h"
#include "survival/require_player.h"
#include "ui/generated/signal_context.h"
#include "ui/project/dialog_windows.h"

namespace Ecs::CraftAction::Systems {
namespace {

using namespace ::Game::Models::Craft;
using ::Core::Utils::CompleteActionSourceType;
using ::Db::Stations::StationType;
using ::Ecs::Action::Services::ExecuteActionService::IExecuteActionService;
using ::Ecs::Game::Services::IReceiptService;
using ::Game::Models::Container::IContainerService;
using ::Game::Signals::Iap::EIapSourceType;
using inject::SignalBus;
using Matcher = CraftActionMatcher;
using ACraftRequestSystem = ARequestSystem<CraftActionEntity>;

// Shown when a station has no locked slot left to offer, and when a craft at once fails.
constexpr const char* NoFreeSlots = "No free crafting slots";

// Calling an empty std::function throws, so the optional actions of requests go through here.
void Call(const std::function<void()>& action) {
  if (action) action();
}

// The requests of that kind that have not been carried out yet.
const ecs::Group<CraftActionEntity>& Waiting(CraftActionContext& requests,
                                             const ecs::Matcher<CraftActionEntity>& kind) {
  // The group follows the requests as they come and go, so a system gets it once and keeps the
  // reference.
  return requests.GetGroup(kind.NoneOf(Matcher::Destroyed()));
}

// Asks for one more slot in the inventory and passes on what to do after that. The action may run
// much later, so it must hold copies and not references to a request or a slot.
void OfferInventorySlot(ContainerActionContext& requests, const ContainerContext& containers,
                        std::function<void()> whenAdded) {
  requests.CreateEntity()->AddExpandContainer(GetInventoryUid(containers), 1, std::move(whenAdded));
}

// --- crafting

// What a craft and a craft at once have in common.
class ACraftingSystem : public ACraftRequestSystem {
 protected:
  ACraftingSystem(CraftActionContext& requests, const ecs::Matcher<CraftActionEntity>& kind,
                  const CraftStationContext& stations, const CraftSlotContext& slots,
                  const IReceiptService& receipts, const IContainerService& containerService)
      : ARequestSystem(requests, kind),
        requests_(requests),
        stations_(stations),
        slots_(slots),
        receipts_(receipts),
        containerService_(containerService) {}

  // Regular is the player's own station, so this also tells crafting by hand from crafting at a
  // station.
  StationType StationTypeOf(const CraftRequest& craft) const {
    return GetCraftStation(stations_, craft.StationUid).station().Type;
  }

  // Asks for the whole yield of the receipt: one that makes 4 needs room for 4.
  bool HasRoomForResult(const CraftRequest& craft) const {
    const int count = receipts_.GetCount(craft.CraftItemType, StationTypeOf(craft));
    return containerService_.CanEquipItemOrAddToInventory(craft.CraftItemType, count);
  }

  // No screen shows the slots of the player's own station. A result that found no room stays there, and the
  // next craft asks for it instead of making another.
  bool TryTakeWhatIsLeft(const CraftRequest& craft) {
    // At other stations a finished result waits for the player to take it, so it doesn't hold up a
    // new craft.
    if (StationTypeOf(craft) != StationType::Regular) return false;
    for (const CraftSlotEntity* slot : GetEntitiesWithInContainer(slots_, craft.StationUid)) {
      if (!slot->hasObjectType()) continue;
      // Leaves the taking to TakeCraftedItemSystem, which checks for room itself. One result is
      // asked for at a time, and true tells the caller to make nothing.
      requests_.CreateEntity()->AddTakeCraftedItem(slot->uid().Value);
      return true;
    }
    return false;
  }

  CraftActionContext& requests_;

 private:
  const CraftStationContext& stations_;
  const CraftSlotContext& slots_;
  const IReceiptService& receipts_;
  const IContainerService& containerService_;
};

// Starts a craft once there is a place for its result: room in the inventory for a craft by hand,
// a free slot for one at a station. When the place is missing, the player is offered one, together
// with a repeat of the same request, so the craft goes on by itself afterwards.
class CraftSystem final : public ACraftingSystem {
 public:
  INJECT(CraftSystem(CraftActionContext& requests, SignalContext& signals, ContainerContext& containers,
                     CraftStationContext& stations, CraftSlotContext& slots,
                     ContainerActionContext& containerRequests, ICraftService& craftService,
                     IReceiptService& receipts, IContainerService& containerService, SignalBus& signalBus,
                     PlayerActionContext& deeds))
      : ACraftingSystem(requests, Matcher::Craft(), stations, slots, receipts, containerService),
        signals_(signals),
        containers_(containers),
        containerRequests_(containerRequests),
        craftService_(craftService),
        signalBus_(signalBus),
        deeds_(deeds) {}

 private:
  // The order of the tests matters. A leftover result comes first, then room or a slot, and only
  // then is Craft called, so a request that gets stuck on the way has started nothing.
  void CarryOut(CraftActionEntity& request) override {
    const CraftRequest& craft = request.craft().CraftRequest;
    const bool isByHand = StationTypeOf(craft) == StationType::Regular;
    if (TryTakeWhatIsLeft(craft)) return;
    // Only a craft by hand needs the room now, as its result goes to the player at once. At a
    // station the result can wait in its slot, and room is looked for when it is taken.
    if (isByHand && !HasRoomForResult(craft))
      return OfferInventorySlot(containerRequests_, containers_, Again(craft));
    // Tested ahead of Craft, so that a full station leads to the offer of a slot and not to the
    // offer made for a failed craft.
    if (!isByHand && !craftService_.HasFreeCraftingSlot(craft.StationUid)) return OfferCraftSlot(craft);

    const CraftResponse response = craftService_.Craft(craft.StationUid, craft.CraftItemType);
    if (!response.Success) {
      // Room and slots are settled by now, so the player is offered the way round that makes up
      // for missing ingredients. The signal carries the craft, from which the offer can be built.
      signals_.CreateEntity()->AddSignalFrictionlessCraft(craft);
      return;
    }
    // Counted only after a craft that succeeded, so failed tries and repeats don't count as deeds.
    PlayerAction::CreateCraftItem(deeds_, response.ItemType);
    // Empties the slot of the player's own station right away, since no screen would let him do
    // it.
    if (isByHand) craftService_.TakeItem(response.SlotUid);
    // Reached only on success. The returns for missing room or a missing slot don't lose the
    // action, because the repeated request carries it along.
    Call(craft.ExecuteAction);
  }

  // Offers the station's next locked slot. With all of them open already there is nothing to sell,
  // and the player is only told so.
  void OfferCraftSlot(const CraftRequest& craft) {
    const std::optional<Uid> locked = craftService_.GetLockedCraftingSlot(craft.StationUid);
    if (!locked) return ShowAlert(signalBus_, NoFreeSlots);
    // The repeat is passed as the SuccessAction of the unlock, so it runs once the slot is paid
    // for, or has been paid for already.
    requests_.CreateEntity()->AddUnlockCraftingSlot(*locked, Again(craft));
  }

  // Copies the craft, because the request it came from is gone by the time an offer is answered.
  // The context is held by reference and has to outlive the offer.
  std::function<void()> Again(const CraftRequest& craft) const {
    return [&requests = requests_, craft] { requests.CreateEntity()->AddCraft(craft); };
  }

  SignalContext& signals_;
  const ContainerContext& containers_;
  ContainerActionContext& containerRequests_;
  ICraftService& craftService_;
  SignalBus& signalBus_;
  PlayerActionContext& deeds_;
};

// Takes neither ingredients nor coins.
class CraftImmediatelySystem final : public ACraftingSystem {
 public:
  INJECT(CraftImmediatelySystem(CraftActionContext& requests, CraftStationContext& stations,
                                CraftSlotContext& slots, ICraftService& craftService,
                                IReceiptService& receipts, IContainerService& containerService,
                                SignalBus& signalBus, PlayerActionContext& deeds))
      : ACraftingSystem(requests, Matcher::CraftImmediately(), stations, slots, receipts, containerService),
        craftService_(craftService),
        signalBus_(signalBus),
        deeds_(deeds) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    const CraftRequest& craft = request.craftImmediately().CraftRequest;
    // A result that is still waiting replaces the craft altogether: no second item is made and
    // ExecuteAction isn't called.
    if (TryTakeWhatIsLeft(craft)) return;
    if (!HasRoomForResult(craft)) ShowAlert(signalBus_, "ERROR! No space in the inventory");

    // InstantCraft wants a way of paying, so this names coins with a price of 0. No request to
    // change coins is made here.
    const CraftResponse response =
        craftService_.InstantCraft(craft.StationUid, craft.CraftItemType, CompleteActionSourceType::Coins, 0);
    if (response.Success)
      PlayerAction::CreateCraftItem(deeds_, response.ItemType);
    else
      ShowAlert(signalBus_, "ERROR! Instant craft failed");
    if (response.StationType == StationType::Regular) craftService_.TakeItem(response.SlotUid);
    Call(craft.ExecuteAction);
  }

  ICraftService& craftService_;
  SignalBus& signalBus_;
  PlayerActionContext& deeds_;
};

// Hands over a finished result. When it doesn't fit, the player is offered another inventory slot
// first, and the result stays where it is until then.
class TakeCraftedItemSystem final : public ACraftRequestSystem {
 public:
  INJECT(TakeCraftedItemSystem(CraftActionContext& requests, CraftSlotContext& slots,
                               ContainerContext& containers, ContainerActionContext& containerRequests,
                               IContainerService& containerService, ICraftService& craftService))
      : ARequestSystem(requests, Matcher::TakeCraftedItem()),
        slots_(slots),
        containers_(containers),
        containerRequests_(containerRequests),
        containerService_(containerService),
        craftService_(craftService) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    const Uid uid = request.takeCraftedItem().CraftingSlotUid;
    const CraftSlotEntity& slot = GetCraftSlot(slots_, uid);
    // A second press, or a repeat from CraftSystem, may find the result taken already. An empty
    // slot ends the request quietly.
    if (!slot.hasObjectType()) return;

    // Runs at once or after the inventory has grown, so it keeps the uid and not the slot, which
    // may have changed by then.
    const auto take = [&craftService = craftService_, uid] { craftService.TakeItem(uid); };
    // There is always room for coins.
    if (containerService_.CanEquipItemOrAddToInventory(slot.objectType().Value, slot.count().Value))
      take();
    else
      OfferInventorySlot(containerRequests_, containers_, take);
  }

  const CraftSlotContext& slots_;
  const ContainerContext& containers_;
  ContainerActionContext& containerRequests_;
  const IContainerService& containerService_;
  ICraftService& craftService_;
};

// --- speeding up

bool IsRunning(const CraftSlotEntity& slot) { return slot.isInProcessing() && slot.hasCountdown(); }

// Offers to finish a running craft for its price. Nothing happens to the slot until the player has
// agreed and CompleteSpeedUpSystem runs.
class SpeedUpCraftingItemSystem final : public ACraftRequestSystem {
 public:
  INJECT(SpeedUpCraftingItemSystem(CraftActionContext& requests, CraftSlotContext& slots,
                                   IExecuteActionService& paidActions))
      : ARequestSystem(requests, Matcher::SpeedUpCraftingItem()),
        requests_(requests),
        slots_(slots),
        paidActions_(paidActions) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    const CraftSlotEntity& slot = GetCraftSlot(slots_, request.speedUpCraftingItem().CraftingSlotUid);
    // The craft may have ended before the request is carried out; the player isn't asked to pay
    // for that.
    if (!IsRunning(slot)) return;
    // Uid and price are copied out of the slot, as the callback may run after the slot has
    // changed.
    const SpeedUpCraftingItemRequest offer{slot.uid().Value, slot.coins().Value};
    paidActions_.Execute(
        "Do you want to take an item now?", offer.CoinPrice, "SpeedUp",
        [&requests = requests_, offer](CompleteActionSourceType paidWith) {
          // Only notes how it was paid. The slot is looked at again when this request is carried
          // out, since the craft may have ended in the meantime.
          requests.CreateEntity()->AddCompleteSpeedUp(offer.CraftSlotUid, paidWith);
        },
        EIapSourceType::SpeedUpCrafting);
  }

  CraftActionContext& requests_;
  const CraftSlotContext& slots_;
  IExecuteActionService& paidActions_;
};

// Finishes the craft that was paid for, or returns the coins if it has ended without help.
class CompleteSpeedUpSystem final : public ACraftRequestSystem {
 public:
  INJECT(CompleteSpeedUpSystem(CraftActionContext& requests, CraftSlotContext& slots,
                               AttributeContext& attributes, AttributeActionContext& attributeRequests,
                               ICraftService& craftService, SignalBus& signalBus))
      : ARequestSystem(requests, Matcher::CompleteSpeedUp()),
        slots_(slots),
        attributes_(attributes),
        attributeRequests_(attributeRequests),
        craftService_(craftService),
        signalBus_(signalBus) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    const auto [uid, paidWith] = request.completeSpeedUp();
    const CraftSlotEntity& slot = GetCraftSlot(slots_, uid);
    // The state is read again, because the countdown goes on while the offer is open. The return
    // keeps the refund for crafts that can't be sped up any more.
    if (IsRunning(slot)) return signalBus_.Fire(craftService_.SpeedUpItem(uid, paidWith));

    // The craft has ended by itself while the offer stood, so the coins have bought nothing.
    if (paidWith == CompleteActionSourceType::Coins && slot.hasCoins()) {
      // A positive change, so a slot with 12 coins on it returns 12. The price is read from the
      // slot, as the request has only the uid and the way of paying; a payment by other means
      // returns nothing.
      attributeRequests_.CreateEntity()->AddChangeCoins(
          {"SpeedUpRefund", {}}, Survival::RequirePlayer(attributes_).uid().Value, slot.coins().Value);
    }
  }

  const CraftSlotContext& slots_;
  const AttributeContext& attributes_;
  AttributeActionContext& attributeRequests_;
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
        paid_(Waiting(requests, Matcher::CompleteUnlockCraftingSlot())),
        slots_(slots),
        stations_(stations),
        stationSettings_(stationSettings),
        paidActions_(paidActions) {}

 private:
  // Asks for the price of a locked slot. What the slot was wanted for, such as the craft that
  // CraftSystem repeats, waits in SuccessAction.
  void CarryOut(CraftActionEntity& request) override {
    const auto& unlock = request.unlockCraftingSlot();
    const CraftSlotEntity& slot = GetCraftSlot(slots_, unlock.CraftingSlotUid);
    // There is nothing to sell when the slot is open, and SuccessAction isn't called either.
    if (slot.isAvailable()) return;
    // A repeated craft can run before the completion, as CraftSystem comes first in the order. It
    // finds the slot still locked and asks for it again. The waiting completion shows that it is
    // paid for, so the craft is repeated once more and the player isn't charged twice.
    if (IsPaidFor(unlock.CraftingSlotUid)) return Call(unlock.SuccessAction);

    const CraftStationEntity& station = GetCraftStation(stations_, slot.inContainer().Uid);
    // Both the kind of station and the index of the slot go into the price. It is fixed here, so
    // that the question, the completion and the signal name the same sum.
    const int price =
        stationSettings_.GetStationSetting(station.objectType().Value).GetUnlockPrice(slot.index().Value);
    paidActions_.Execute(
        "Do you want to unlock the craft slot?", price, "UnlockCraftSlot",
        [&requests = requests_, unlock, type = station.station().Type,
         price](CompleteActionSourceType paidWith) {
          // Has to come before SuccessAction, so that a repeat of the request finds the completion
          // waiting and knows the slot is paid for.
          requests.CreateEntity()->AddCompleteUnlockCraftingSlot(unlock.CraftingSlotUid, type, price,
                                                                 paidWith);
          Call(unlock.SuccessAction);
        },
        EIapSourceType::UnlockCraftingSlot);
  }

  // Its completion runs after this system.
  bool IsPaidFor(Uid slotUid) const {
    // Compares uids, so a payment for one slot doesn't let another one through.
    return std::ranges::any_of(paid_, [slotUid](const CraftActionEntity* completion) {
      return completion->completeUnlockCraftingSlot().CraftingSlotUid == slotUid;
    });
  }

  CraftActionContext& requests_;
  // Paid unlocks that wait for CompleteUnlockCraftingSlotSystem. An entry leaves the group once
  // its request is marked as destroyed.
  const ecs::Group<CraftActionEntity>& paid_;
  const CraftSlotContext& slots_;
  const CraftStationContext& stations_;
  const ::Db::Objects::IStationsSettingBase& stationSettings_;
  IExecuteActionService& paidActions_;
};

// Opens a slot after payment and announces it. The price and the way of paying come with the
// request and are not worked out again.
class CompleteUnlockCraftingSlotSystem final : public ACraftRequestSystem {
 public:
  INJECT(CompleteUnlockCraftingSlotSystem(CraftActionContext& requests, CraftSlotContext& slots,
                                          SignalBus& signalBus))
      : ARequestSystem(requests, Matcher::CompleteUnlockCraftingSlot()),
        slots_(slots),
        signalBus_(signalBus) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    const auto& paid = request.completeUnlockCraftingSlot();
    CraftSlotEntity& slot = GetCraftSlot(slots_, paid.CraftingSlotUid);
    // Set before the signal is fired, so that whoever hears it finds the slot open. From here on
    // HasFreeCraftingSlot can count on it, and a repeated craft can go on.
    slot.isAvailable(true);
    signalBus_.Fire(::Game::Signals::SignalUnlockCraftSlot{slot.index().Value, paid.StationType, paid.Price,
                                                           paid.SourceType});
  }

  const CraftSlotContext& slots_;
  SignalBus& signalBus_;
};

// --- making up for missing ingredients

// Sees to it that the player can pay.
class FrictionlessCraftSystem final : public ACraftRequestSystem {
 public:
  INJECT(FrictionlessCraftSystem(CraftActionContext& requests, AttributeContext& attributes,
                                 SignalContext& signals, ContainerContext& containers,
                                 ContainerItemContext& items, ContainerActionContext& containerRequests,
                                 IContainerService& containerService))
      : ARequestSystem(requests, Matcher::FrictionlessCraft()),
        requests_(requests),
        accepted_(Waiting(requests, Matcher::CompleteFrictionlessCraft())),
        attributes_(attributes),
        signals_(signals),
        ingredients_(containers, items, containerRequests, containerService) {}

 private:
  // Ends in one of three ways when coins are offered: a new offer if ingredients are missing, the
  // purchase of coins if the player has too few, or acceptance. Nothing is charged or removed
  // here; CompleteFrictionlessCraftSystem does that.
  void CarryOut(CraftActionEntity& request) override {
    // A second press within a frame would spend the same coins and ingredients again.
    if (!accepted_.empty()) return;

    const auto& offer = request.frictionlessCraft();
    const FrictionlessCraftRequest& craft = offer.FrictionlessCraftRequest;
    // Copies the whole offer, as buying coins can take longer than the request lives. It is used
    // for each way of accepting, so the completion gets the same data.
    const auto accept = [&requests = requests_, offer] {
      requests.CreateEntity()->AddCompleteFrictionlessCraft(offer.FrictionlessCraftRequest, offer.SourceType,
                                                            offer.CompleteAction);
    };
    // Only a payment in coins has to be covered by the player's purse. Other ways are accepted
    // without a look at coins or ingredients.
    if (offer.SourceType != CompleteActionSourceType::Coins) return accept();

    // The offer stays open after an ad that failed, with a price that counts on what that craft has used up.
    if (!ingredients_.AreAtHand(craft.ItemsToRemove)) {
      // Passes on the craft without a price, so that a new offer can be worked out from what the
      // inventory holds now.
      signals_.CreateEntity()->AddSignalFrictionlessCraft(
          {craft.StationUid, craft.CraftItemType, craft.ExecuteAction});
    } else if (Survival::RequirePlayer(attributes_).coins().Value < craft.CoinsPrice) {
      // With 12 coins and a price of 30 this comes up, and with exactly 30 it doesn't. The signal
      // names the full price, not the missing 18. Acceptance waits in the callback and takes place
      // without another look at the purse.
      signals_.CreateEntity()->AddSignalFrictionPurchase(
          {::Db::Reward::ERewardType::Coins, craft.CoinsPrice}, [accept](int /*bought*/) { accept(); },
          EIapSourceType::FrictionlessCraft);
    } else {
      accept();
    }
  }

  CraftActionContext& requests_;
  // Accepted crafts that are not carried out yet. While there is one, further offers are dropped,
  // whichever item they are for.
  const ecs::Group<CraftActionEntity>& accepted_;
  const AttributeContext& attributes_;
  SignalContext& signals_;
  // Used only for checking here. It counts out the items that waiting removals will take, so an
  // earlier craft's ingredients aren't promised again.
  Ingredients ingredients_;
};

// Carries out an accepted offer: makes the item, then takes the coins and ingredients, then hands
// the result over or leaves it in its slot.
class CompleteFrictionlessCraftSystem final : public ACraftRequestSystem {
 public:
  INJECT(CompleteFrictionlessCraftSystem(
      CraftActionContext& requests, CraftSlotContext& slots, ContainerContext& containers,
      ContainerItemContext& items, ContainerActionContext& containerRequests, PlayerActionContext& deeds,
      AttributeContext& attributes, AttributeActionContext& attributeRequests,
      IContainerService& containerService, ICraftService& craftService, SignalBus& signalBus))
      : ARequestSystem(requests, Matcher::CompleteFrictionlessCraft()),
        slots_(slots),
        containers_(containers),
        containerRequests_(containerRequests),
        deeds_(deeds),
        attributes_(attributes),
        attributeRequests_(attributeRequests),
        ingredients_(containers, items, containerRequests, containerService),
        craftService_(craftService),
        signalBus_(signalBus) {}

 private:
  // The craft comes before the payment on purpose. InstantCraft can fail, and in that order a
  // failure costs the player nothing.
  void CarryOut(CraftActionEntity& request) override {
    const auto& [craft, paidWith, completeAction] = request.completeFrictionlessCraft();
    const CraftResponse response =
        craftService_.InstantCraft(craft.StationUid, craft.CraftItemType, paidWith, craft.CoinsPrice);
    // Neither coins nor ingredients are touched yet, so it is enough to tell the player.
    // CompleteAction isn't called, as nothing has been completed.
    if (!response.Success) return ShowAlert(signalBus_, NoFreeSlots);

    if (paidWith == CompleteActionSourceType::Coins) Charge(craft);
    // Takes the ingredients that the player did have, however the rest was paid for. These are
    // only requests; until they are carried out, AreAtHand leaves the items out of its count.
    ingredients_.Spend(craft.ItemsToRemove,
                       ::Game::Models::Container::ItemFromContainerSource::FrictionlessCraft);
    PlayerAction::CreateCraftItem(deeds_, response.ItemType);

    // The craft itself stands for one of the items promised for an ad: 3 promised means 2 on top.
    // A promise of 1 gives 0 and a promise of 0 gives -1, and the tests for more than 0 below
    // ignore both.
    const int extra = paidWith == CompleteActionSourceType::Ads ? craft.AddedCountForAd - 1 : 0;
    if (response.StationType == StationType::Regular) {
      // Taken before the extra items are added, and at once, since the slot of the player's own
      // station has no screen.
      craftService_.TakeItem(response.SlotUid);
      Call(craft.ExecuteAction);
      // The slot has been emptied by now, so the extra items go to the inventory by a request of
      // their own.
      if (extra > 0) AddToInventory(craft.CraftItemType, extra);
    } else if (extra > 0) {
      // At a station the result still waits in its slot, so the extra items join it there: 4 made
      // and 2 on top leave 6 to take.
      GetCraftSlot(slots_, response.SlotUid).ReplaceCount(response.ItemCount + extra);
    }
    // Comes last, at the player's own station and elsewhere alike, whereas ExecuteAction runs only
    // for a craft by hand.
    Call(completeAction);
  }

  // Coins change by a signed amount, so a price of 30 is sent as -30. The name of the item goes
  // along with the reason for the change.
  void Charge(const FrictionlessCraftRequest& craft) {
    attributeRequests_.CreateEntity()->AddChangeCoins({"InstantCraft", types::EnumName(craft.CraftItemType)},
                                                      Survival::RequirePlayer(attributes_).uid().Value,
                                                      -craft.CoinsPrice);
  }

  void AddToInventory(::Db::EObjectType type, int count) {
    // Only makes the request; the items arrive when the container systems carry it out. The source
    // marks them as crafted.
    CreateAddItemInContainer(containerRequests_,
                             {.ObjectType = type,
                              .Count = count,
                              .ContainerUid = GetInventoryUid(containers_),
                              .Source = ::Game::Models::Container::ItemToContainerSource::Craft});
  }

  const CraftSlotContext& slots_;
  const ContainerContext& containers_;
  ContainerActionContext& containerRequests_;
  PlayerActionContext& deeds_;
  const AttributeContext& attributes_;
  AttributeActionContext& attributeRequests_;
  // Used only for spending here; FrictionlessCraftSystem has its own and does the checking before
  // it accepts a payment in coins.
  Ingredients ingredients_;
  ICraftService& craftService_;
  SignalBus& signalBus_;
};

}  // namespace
}  // namespace Ecs::CraftAction::Systems

void Modules::Crafting::RegisterCraftRequestSystems(SystemRegistry& registry) {
  using namespace Ecs::CraftAction::Systems;
  // The order is part of the logic. CompleteUnlockCraftingSlotSystem must follow
  // UnlockCraftingSlotSystem, which looks for completions still waiting.
  // CompleteFrictionlessCraftSystem must follow FrictionlessCraftSystem, whose test for accepted
  // crafts works the same way.
  registry.Add<CraftSystem, CraftImmediatelySystem, TakeCraftedItemSystem, SpeedUpCraftingItemSystem,
               CompleteSpeedUpSystem, UnlockCraftingSlotSystem, CompleteUnlockCraftingSlotSystem,
               FrictionlessCraftSystem, CompleteFrictionlessCraftSystem>();
}
