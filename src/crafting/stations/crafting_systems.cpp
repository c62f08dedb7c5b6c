// What the player is asked and charged when he crafts, makes up for missing ingredients or takes a result.

#include <functional>

#include "core/binding/system_registry.h"
#include "core/systems/request_system.h"
#include "crafting/craft_entities.h"
#include "crafting/craft_service.h"
#include "crafting/generated/complete_frictionless_craft_component.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_action_matcher.h"
#include "crafting/generated/craft_component.h"
#include "crafting/generated/craft_immediately_component.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "crafting/generated/frictionless_craft_component.h"
#include "crafting/generated/take_crafted_item_component.h"
#include "crafting/receipt_service.h"
#include "crafting/stations/ingredients.h"
#include "crafting/stations/registration.h"
#include "game_model/generated/station_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "survival/coin_purse.h"
#include "survival/deed_reports.h"
#include "survival/generated/player_action_context.h"
#include "ui/alerts.h"
#include "ui/generated/signal_context.h"

namespace Ecs::CraftAction::Systems {
namespace {

using namespace ::Game::Models::Craft;
using ::Core::Utils::CompleteActionSourceType;
using ::Db::Stations::StationType;
using ::Ecs::Game::Services::IReceiptService;
using ::Game::Models::Container::IContainerService;
using ::Game::Signals::Iap::EIapSourceType;
using inject::SignalBus;
using ::Survival::CoinPurse;
using Matcher = CraftActionMatcher;
using ACraftRequestSystem = ARequestSystem<CraftActionEntity>;

// Shared by an ordinary craft that finds no slot to unlock and by a paid one that finds no free
// slot.
constexpr const char* NoFreeSlots = "No free crafting slots";

// Callbacks in a craft request are optional, and calling an empty std::function would throw
// std::bad_function_call.
void Call(const std::function<void()>& action) {
  if (action) action();
}

// Asks for one more slot in the inventory. The callback is handed on with the request and has to
// start over by itself, since the current request ends here.
void OfferInventorySlot(ContainerActionContext& requests, const ContainerContext& containers,
                        std::function<void()> whenAdded) {
  requests.CreateEntity()->AddExpandContainer(GetInventoryUid(containers), 1, std::move(whenAdded));
}

// --- crafting

// What a craft and a craft at once have in common.
class ACraftingSystem : public ACraftRequestSystem {
 protected:
  // The matcher chooses which kind of request reaches CarryOut, so the two derived systems share
  // these checks without seeing each other's requests.
  ACraftingSystem(CraftActionContext& requests, const ecs::Matcher<CraftActionEntity>& kind,
                  const CraftStationContext& stations, ICraftService& craftService,
                  const IReceiptService& receipts, const IContainerService& containerService)
      : ARequestSystem(requests, kind),
        craftService_(craftService),
        stations_(stations),
        receipts_(receipts),
        containerService_(containerService) {}

  // The regular station stands for crafting by hand: its result is taken at once, while results at
  // other stations wait in their slot.
  bool IsByHand(const CraftRequest& craft) const { return StationTypeOf(craft) == StationType::Regular; }
  // The last result is still on its way to the player.
  bool IsTooHasty(const CraftRequest& craft) const {
    // Such a request is dropped without a word. At other stations a full set of slots is no haste,
    // and CraftSystem offers to unlock one instead.
    return IsByHand(craft) && !craftService_.HasFreeCraftingSlot(craft.StationUid);
  }

  // Asks for the whole yield of the recipe, the same count that the craft service will put on the
  // slot.
  bool HasRoomForResult(const CraftRequest& craft) const {
    const int count = receipts_.GetCount(craft.CraftItemType, StationTypeOf(craft));
    return containerService_.CanEquipItemOrAddToInventory(craft.CraftItemType, count);
  }

  ICraftService& craftService_;

 private:
  StationType StationTypeOf(const CraftRequest& craft) const {
    return GetCraftStation(stations_, craft.StationUid).station().Type;
  }

  const CraftStationContext& stations_;
  const IReceiptService& receipts_;
  const IContainerService& containerService_;
};

// Runs an ordinary craft paid for with ingredients. Whatever stands in the way is turned into an
// offer, and once the player accepts, the same request is made anew and passes all checks again.
class CraftSystem final : public ACraftingSystem {
 public:
  INJECT(CraftSystem(CraftActionContext& requests, SignalContext& signals, ContainerContext& containers,
                     CraftStationContext& stations, ContainerActionContext& containerRequests,
                     ICraftService& craftService, IReceiptService& receipts,
                     IContainerService& containerService, SignalBus& signalBus, PlayerActionContext& deeds))
      : ACraftingSystem(requests, Matcher::Craft(), stations, craftService, receipts, containerService),
        requests_(requests),
        signals_(signals),
        containers_(containers),
        containerRequests_(containerRequests),
        signalBus_(signalBus),
        deeds_(deeds) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    const CraftRequest& craft = request.craft().CraftRequest;
    if (IsTooHasty(craft)) return;
    const bool isByHand = IsByHand(craft);
    // Room matters only by hand, since the result is taken right after the craft. Elsewhere it can
    // wait, and TakeCraftedItemSystem looks for room later.
    if (isByHand && !HasRoomForResult(craft))
      return OfferInventorySlot(containerRequests_, containers_, Again(craft));
    if (!isByHand && !craftService_.HasFreeCraftingSlot(craft.StationUid)) return OfferCraftSlot(craft);

    // A free slot has been made sure of on both paths, so a Fail from here means that ingredients
    // are short.
    const CraftResponse response = craftService_.Craft(craft.StationUid, craft.CraftItemType);
    if (!response.Success) {
      // Nothing has been spent yet. The signal opens the offer to make up for the missing
      // ingredients, and the request's callback travels along with it.
      signals_.CreateEntity()->AddSignalFrictionlessCraft(craft);
      return;
    }
    PlayerAction::CreateCraftItem(deeds_, response.ItemType);
    // By hand, the slot has to be emptied right away, because IsTooHasty turns down further crafts
    // until it is free again.
    if (isByHand) craftService_.TakeItem(response.SlotUid);
    // Reached only after a craft that succeeded; a request that ended in an offer passes its
    // callback on to the repeated request.
    Call(craft.ExecuteAction);
  }

  // Gives up with an alert only when no locked slot is left, which means that all slots are
  // unlocked and in use.
  void OfferCraftSlot(const CraftRequest& craft) {
    const std::optional<Uid> locked = craftService_.GetLockedCraftingSlot(craft.StationUid);
    if (!locked) return ShowAlert(signalBus_, NoFreeSlots);
    requests_.CreateEntity()->AddUnlockCraftingSlot(*locked, Again(craft));
  }

  // The craft is copied, since this may run long after the request that holds it is gone. The
  // context is captured by reference and has to outlive the callback.
  std::function<void()> Again(const CraftRequest& craft) const {
    return [&requests = requests_, craft] { requests.CreateEntity()->AddCraft(craft); };
  }

  CraftActionContext& requests_;
  SignalContext& signals_;
  const ContainerContext& containers_;
  ContainerActionContext& containerRequests_;
  SignalBus& signalBus_;
  PlayerActionContext& deeds_;
};

// Takes neither ingredients nor coins.
class CraftImmediatelySystem final : public ACraftingSystem {
 public:
  INJECT(CraftImmediatelySystem(CraftActionContext& requests, CraftStationContext& stations,
                                ICraftService& craftService, IReceiptService& receipts,
                                IContainerService& containerService, SignalBus& signalBus,
                                PlayerActionContext& deeds))
      : ACraftingSystem(requests, Matcher::CraftImmediately(), stations, craftService, receipts,
                        containerService),
        signalBus_(signalBus),
        deeds_(deeds) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    const CraftRequest& craft = request.craftImmediately().CraftRequest;
    // The same guard as in CraftSystem: by hand, a craft has to wait until the slot has been
    // emptied.
    if (IsTooHasty(craft)) return;
    if (!HasRoomForResult(craft)) ShowAlert(signalBus_, "ERROR! No space in the inventory");

    // The source is coins but the price is 0, and InstantCraft charges nothing by itself, so the
    // craft is free.
    const CraftResponse response =
        craftService_.InstantCraft(craft.StationUid, craft.CraftItemType, CompleteActionSourceType::Coins, 0);
    if (response.Success)
      PlayerAction::CreateCraftItem(deeds_, response.ItemType);
    else
      ShowAlert(signalBus_, "ERROR! Instant craft failed");
    if (response.StationType == StationType::Regular) craftService_.TakeItem(response.SlotUid);
    Call(craft.ExecuteAction);
  }

  SignalBus& signalBus_;
  PlayerActionContext& deeds_;
};

// Takes a result out of a station's slot on the player's demand, or first offers room for it. What
// is put on and what goes into the inventory is decided by the craft service.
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
    // A request for a slot that was emptied in the meantime has nothing left to take and must not
    // read the object type.
    if (!slot.hasObjectType()) return;

    // Holds the Uid and not the slot, because the player may accept the offer of room much later.
    // TakeItem then looks the slot up again and checks that there is still something in it.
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

// --- making up for missing ingredients

// Sees to it that the player can pay.
class FrictionlessCraftSystem final : public ACraftRequestSystem {
 public:
  // Watches accepted crafts that are not destroyed yet. Without the NoneOf, one that is already
  // done could go on blocking new ones.
  INJECT(FrictionlessCraftSystem(CraftActionContext& requests, const CoinPurse& purse, SignalContext& signals,
                                 ContainerContext& containers, ContainerItemContext& items,
                                 ContainerActionContext& containerRequests,
                                 IContainerService& containerService))
      : ARequestSystem(requests, Matcher::FrictionlessCraft()),
        requests_(requests),
        accepted_(requests.GetGroup(Matcher::CompleteFrictionlessCraft().NoneOf(Matcher::Destroyed()))),
        purse_(purse),
        signals_(signals),
        ingredients_(containers, items, containerRequests, containerService) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    // A second press within a frame would spend the same coins and ingredients again.
    if (!accepted_.empty()) return;

    // The offer names the ingredients still to be removed and the coins that stand in for the
    // missing ones.
    const auto& offer = request.frictionlessCraft();
    const FrictionlessCraftRequest& craft = offer.FrictionlessCraftRequest;
    // Copies the whole offer, because after a purchase it runs when this request may no longer
    // exist. Payment and crafting are left to CompleteFrictionlessCraftSystem.
    const auto accept = [&requests = requests_, offer] {
      requests.CreateEntity()->AddCompleteFrictionlessCraft(offer.FrictionlessCraftRequest, offer.SourceType,
                                                            offer.CompleteAction);
    };
    // With any source other than coins there is no price to check, so the offer is accepted as it
    // stands.
    if (offer.SourceType != CompleteActionSourceType::Coins) return accept();

    // The offer stays open after an ad that failed, with a price that counts on what that craft has used up.
    if (!ingredients_.AreAtHand(craft.ItemsToRemove)) {
      // The ingredients no longer match the offer, so nothing is accepted; the player gets a fresh
      // one for the same craft.
      signals_.CreateEntity()->AddSignalFrictionlessCraft(
          {craft.StationUid, craft.CraftItemType, craft.ExecuteAction});
    } else if (!purse_.CanPay(craft.CoinsPrice)) {
      // Too few coins lead to the shop, and the craft goes on by itself after the purchase. The
      // amount bought is not looked at here.
      signals_.CreateEntity()->AddSignalFrictionPurchase(
          {::Db::Reward::ERewardType::Coins, craft.CoinsPrice}, [accept](int /*bought*/) { accept(); },
          EIapSourceType::FrictionlessCraft);
    } else {
      accept();
    }
  }

  CraftActionContext& requests_;
  // Accepted but not yet finished crafts; one entry is enough to hold back every further offer.
  const ecs::Group<CraftActionEntity>& accepted_;
  const CoinPurse& purse_;
  SignalContext& signals_;
  Ingredients ingredients_;
};

// Carries out an accepted offer: it fills the slot first, then charges coins and ingredients, and
// last hands over the result with what an ad adds to it.
class CompleteFrictionlessCraftSystem final : public ACraftRequestSystem {
 public:
  INJECT(CompleteFrictionlessCraftSystem(CraftActionContext& requests, CraftSlotContext& slots,
                                         ContainerContext& containers, ContainerItemContext& items,
                                         ContainerActionContext& containerRequests,
                                         PlayerActionContext& deeds, CoinPurse& purse,
                                         IContainerService& containerService, ICraftService& craftService,
                                         SignalBus& signalBus))
      : ARequestSystem(requests, Matcher::CompleteFrictionlessCraft()),
        slots_(slots),
        containers_(containers),
        containerRequests_(containerRequests),
        deeds_(deeds),
        purse_(purse),
        ingredients_(containers, items, containerRequests, containerService),
        containerService_(containerService),
        craftService_(craftService),
        signalBus_(signalBus) {}

 private:
  void CarryOut(CraftActionEntity& request) override {
    // These names refer to the request's own component and are not copies, so they are valid only
    // while the request lives.
    const auto& [craft, paidWith, completeAction] = request.completeFrictionlessCraft();
    // Comes before any payment: without a free slot, or with a recipe that raises an error,
    // neither coins nor ingredients are lost.
    const CraftResponse response =
        craftService_.InstantCraft(craft.StationUid, craft.CraftItemType, paidWith, craft.CoinsPrice);
    if (!response.Success) return ShowAlert(signalBus_, NoFreeSlots);

    // An ad leaves the purse alone, but the ingredients on the list below are spent with either
    // source.
    if (paidWith == CompleteActionSourceType::Coins)
      purse_.Pay(craft.CoinsPrice, {"InstantCraft", types::EnumName(craft.CraftItemType)});
    ingredients_.Spend(craft.ItemsToRemove,
                       ::Game::Models::Container::ItemFromContainerSource::FrictionlessCraft);
    PlayerAction::CreateCraftItem(deeds_, response.ItemType);

    const bool isByHand = response.StationType == StationType::Regular;
    // The extra belongs to ads only. If the recipe yields 2 and the ad adds 1, all is 3; with
    // coins, extra is 0 and all stays 2.
    int extra = paidWith == CompleteActionSourceType::Ads ? craft.ExtraForAd() : 0;
    const int all = response.ItemCount + extra;
    // Where they can be taken together, the player is told of all at once.
    if (extra > 0 &&
        (!isByHand || containerService_.CanEquipItemOrAddToInventory(craft.CraftItemType, all))) {
      // Has to happen before TakeItem, which reads the count from the slot. At other stations the
      // raised count simply waits there. Setting extra to 0 keeps it from being given a second
      // time below.
      GetCraftSlot(slots_, response.SlotUid).ReplaceCount(all);
      extra = 0;
    }
    if (isByHand) {
      // If all 3 did not fit, the slot still holds the 2 of the recipe, and only these are taken
      // here.
      craftService_.TakeItem(response.SlotUid);
      Call(craft.ExecuteAction);
      // Nobody has seen to room for these.
      if (extra > 0) {
        // The 1 left over goes its own way and falls back to the inbox, so a full inventory does
        // not cost the player the reward.
        CreateAddItemInInventoryOrInbox(containerRequests_, containers_, craft.CraftItemType, extra,
                                        ::Game::Models::Container::ItemToContainerSource::Craft);
      }
    }
    // Runs at every station, whereas the craft's own callback above is called only for a craft by
    // hand.
    Call(completeAction);
  }

  const CraftSlotContext& slots_;
  const ContainerContext& containers_;
  ContainerActionContext& containerRequests_;
  PlayerActionContext& deeds_;
  CoinPurse& purse_;
  Ingredients ingredients_;
  const IContainerService& containerService_;
  ICraftService& craftService_;
  SignalBus& signalBus_;
};

}  // namespace
}  // namespace Ecs::CraftAction::Systems

void Modules::Crafting::Stations::RegisterCraftingSystems(SystemRegistry& registry) {
  using namespace Ecs::CraftAction::Systems;
  // The systems are hidden in an unnamed namespace, so this function is the way by which they get
  // into the registry.
  registry.Add<CraftSystem, CraftImmediatelySystem, TakeCraftedItemSystem, FrictionlessCraftSystem,
               CompleteFrictionlessCraftSystem>();
}
