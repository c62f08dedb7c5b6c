/*
 * Holds the process-wide list of marked signal types. It starts with the types named here and
 * grows through RegisterMarkedSignal. MarkedSignalTypes lends it out read-only, and
 * SignalTypesWith copies and filters it, so a type registered later does not appear in a result
 * obtained earlier.
 */
#include "core/signals/signal_types.h"

#include <algorithm>

#include "core/signals/container.h"
#include "core/signals/crafting.h"
#include "core/signals/game.h"
#include "core/signals/hints.h"
#include "core/signals/iap.h"
#include "core/signals/location.h"
#include "core/signals/missions.h"
#include "core/signals/start_offers.h"

namespace Game::Signals {
namespace {

// Expands to one address per type, in the order given. The pointers are kept, so each RecordType
// must outlive the list.
template <class... Signals>
std::vector<const types::RecordType*> TypesOf() {
  return {&types::RecordTypeOf<Signals>()...};
}

// Being a local static, the list is built on the first call, so registration may come from another
// file's static initializer. A marked signal that is neither named here nor registered stays
// unknown to SignalTypesWith.
std::vector<const types::RecordType*>& Marked() {
  static auto signals =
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
              Container::SignalFailAddItemToContainer, Container::SignalRemoveItemFromContainer>();
  return signals;
}

}  // namespace

// Refers to the live list: a later registration can reallocate it, so don't register while
// iterating.
const std::vector<const types::RecordType*>& MarkedSignalTypes() { return Marked(); }

void RegisterMarkedSignal(const types::RecordType& signal) {
  // Compares addresses, not names, so a repeated type is found and skipped.
  if (!std::ranges::count(Marked(), &signal)) Marked().push_back(&signal);
}

}  // namespace Game::Signals
