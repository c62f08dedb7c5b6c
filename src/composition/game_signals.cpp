/*
 * Declares on the container's signal bus the signals that parts of the game send each other. Most
 * go by the default options, a few by options that allow firing without a subscriber.
 * LocationDespawnReporter shows the use: it subscribes to SignalStart and later fires
 * SignalLocationDespawned, both declared here.
 */
#include "composition/game_signals.h"

#include "core/signals/actions.h"
#include "core/signals/construction.h"
#include "core/signals/container.h"
#include "core/signals/crafting.h"
#include "core/signals/game.h"
#include "core/signals/hints.h"
#include "core/signals/location.h"
#include "core/signals/markers.h"
#include "core/signals/messages.h"
#include "core/signals/missions.h"
#include "inject/container.h"
#include "inject/signal_bus.h"

namespace Installers {

// A new signal belongs in one of the lists below, in an optional one if it may be fired while
// nobody listens. No type stands in two lists.
void DeclareGameSignals(inject::Container& container) {
  using namespace Game::Signals;
  inject::SignalBus& signals = container.signals();
  // Changes this one setting and leaves any others at their defaults.
  const inject::SignalOptions optional{.needsSubscriber = false};
  signals.Declare<SignalRoundTimerUpdate, SignalStart, SignalPlayerDead>();
  // Has a call of its own because the options apply to all types of a Declare call, not to single
  // ones.
  signals.Declare<SignalGameStored>(optional);
  signals.Declare<SignalPlayAgain, SignalMarkerAdd, SignalMarkerUpdate, SignalMarkerRemove,
                  SignalContainerExpand, SignalInfoMessage, SignalOpenStation, SignalNew, SignalPause,
                  SignalRevive, DropContainer::SignalOpenDropContainer,
                  DropContainer::SignalOpenComplexContainer, SignalToolRequired>();
  signals.Declare<SignalTakeCraftedItem, SignalTakeAllItemsFromContainer, Actions::SignalOfferIsOver>(
      optional);
  signals
      .Declare<DropContainer::SignalUnlockDropContainer, SignalUnlockCraftSlot, Location::SignalEnterLocation,
               Location::SignalExitLocation, Location::SignalLocationDespawned, SignalPlaceObject,
               SignalChangeVirtualCurrencyBalance, Actions::SignalVideoAdOrCoins,
               Actions::SignalActionForCoins, Actions::SignalActionForAd, Actions::SignalKeysCoinsOrAds,
               Container::SignalAddItemInContainer, Container::SignalRemoveItemFromContainer>();
  // Only the failure may go unheard; the signals for adding and removing items, declared above,
  // keep the default options.
  signals.Declare<Container::SignalFailAddItemToContainer>(optional);
  signals.Declare<Container::SignalSplitItemInContainer, SignalDisplayLog, Hint::SignalDisplayHint,
                  Hint::SignalAcceptHint, SignalSeekerAppear, SignalShowNotification, SignalShowItemInfo,
                  SignalCloseItemInfo, SignalUnlockFuelSlot, SignalEquipItem, SignalDealDamageEnemy,
                  SignalFirstPurchase, MissionsAndQuests::SignalMissionStarted,
                  MissionsAndQuests::SignalMissionCompleted, MissionsAndQuests::SignalMissionCreated,
                  MissionsAndQuests::SignalMissionStopped, MissionsAndQuests::SignalMissionQuestCompleted,
                  MissionsAndQuests::SignalMissionQuestStarted, Door::SignalDoorLocked,
                  Door::SignalDoorInteracted, SignalAddItemToFuelSlot, SignalDisplayConsent>();
  signals.Declare<Construction::SignalShowConstructionInfo, Construction::SignalHideConstructionInfo,
                  SignalShowDialogPopup, SignalPlayerLevelUp>();
}

}  // namespace Installers
