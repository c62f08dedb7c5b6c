/*
 * Builds one fixed list of record type descriptions, for the signals and responses named in it,
 * and hands every caller a reference to the same vector. A helper template expands the type names
 * into pointers, so the list is put together from types and needs no object of them.
 */
#include "composition/signal_types.h"

#include "core/signals/container.h"
#include "core/signals/crafting.h"
#include "core/signals/game.h"
#include "core/signals/hints.h"
#include "core/signals/iap.h"
#include "core/signals/location.h"
#include "core/signals/missions.h"
#include "core/signals/start_offers.h"
#include "crafting/craft_service.h"
#include "crafting/placement_service.h"

namespace Game::Signals {
namespace {

// Takes the address of each type's description, in the order of the arguments: TypesOf<A, B>()
// gives {&RecordTypeOf<A>(), &RecordTypeOf<B>()}. The vector holds no copies, so the descriptions
// must outlive it. A type named twice would appear twice.
template <class... Signals>
std::vector<const types::RecordType*> TypesOf() {
  return {&types::RecordTypeOf<Signals>()...};
}

}  // namespace

const std::vector<const types::RecordType*>& MarkedSignalTypes() {
  // Filled on the first call and kept until the process ends, so callers may hold on to the
  // reference. A new entry also needs the header that declares its type, since the description is
  // made from the complete type.
  static const auto signals =
      TypesOf<SignalAddItemToFuelSlot, SignalChangeVirtualCurrencyBalance, SignalContainerExpand,
              SignalDealDamageEnemy, SignalEquipItem, SignalFirstPurchase, SignalStart, SignalNew,
              SignalOpenStation, SignalPause, SignalPlayerDead, SignalPlayerLevelUp, SignalRevive,
              SignalSeekerAppear, SignalTakeAllItemsFromContainer, SignalTakeCraftedItem, SignalToolRequired,
              SignalUnlockCraftSlot, SignalUnlockFuelSlot, StartOffers::SignalStartOfferDisplayed,
              StartOffers::SignalStartIapOfferPurchased, StartOffers::SignalStartSpecialOfferPurchased,
              StartOffers::SignalStartVideoOfferCompleted, StartOffers::SignalStartVideoOfferDisplayed,
              MissionsAndQuests::SignalMissionCompleted, MissionsAndQuests::SignalMissionCreated,
              MissionsAndQuests::SignalMissionQuestCompleted, MissionsAndQuests::SignalMissionQuestStarted,
              MissionsAndQuests::SignalMissionStarted, MissionsAndQuests::SignalMissionStopped,
              Location::SignalEnterLocation, Location::SignalExitLocation, Location::SignalLocationDespawned,
              Iap::SignalIapSuccessPurchase, Hint::SignalAcceptHint, DropContainer::SignalUnlockDropContainer,
              Door::SignalDoorInteracted, Door::SignalDoorLocked, Container::SignalAddItemInContainer,
              Container::SignalFailAddItemToContainer, Container::SignalRemoveItemFromContainer,
              Models::Craft::SpeedUpCraftingItemResponse, Models::Placement::DoPlacementResponse>();
  return signals;
}

}  // namespace Game::Signals
