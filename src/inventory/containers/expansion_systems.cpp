// How containers gain slots that the player pays for.

#include <cstdint>
#include <string>

#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "core/systems/request_system.h"
#include "game_model/generated/station_component.h"
#include "inventory/container_service.h"
#include "inventory/containers/registration.h"
#include "inventory/generated/complete_expand_container_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_settings_component.h"
#include "inventory/generated/expand_container_component.h"
#include "inventory/max_capacity.h"
#include "inventory/stacks.h"
#include "monetization/execute_action_service.h"
#include "survival/coin_purse.h"
#include "types/text.h"
#include "ui/alerts.h"
#include "ui/generated/signal_context.h"

namespace {

using Core::Utils::CompleteActionSourceType;
using Ecs::Action::Services::ExecuteActionService::IExecuteActionService;
using Game::Models::Container::IContainerService;

// station() may be read only once hasStation() holds. Stations of types other than Chest fall
// through to the last return, as do containers without a station.
std::string AdPlaceOf(const ContainerEntity& container) {
  if (container.isInventory()) return "InventoryExpand";
  if (container.hasStation() && container.station().Type == Db::Stations::StationType::Chest)
    return "ChestExpand";
  return "";
}

// Offers the slots, all of them for one price, unless they would take the container past its limit.
class ExpandContainerSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(ExpandContainerSystem(ContainerActionContext& requests, ContainerContext& containers,
                               ContainerItemContext& items, IExecuteActionService& paidActions,
                               inject::SignalBus& signalBus))
      : ARequestSystem(requests, ContainerActionMatcher::ExpandContainer()),
        requests_(requests),
        containers_(containers),
        items_(items),
        paidActions_(paidActions),
        signalBus_(signalBus) {}

 private:
  // Adds no slots itself. It checks the request and hands a callback to the paid action service;
  // that callback makes the request which CompleteExpandContainerSystem carries out.
  void CarryOut(ContainerActionEntity& request) override {
    const auto& expansion = request.expandContainer();
    const ContainerEntity* container = GetEntityWithUid(containers_, expansion.ContainerUid);
    // The limit and the price both come from the settings, so a container without them cannot be
    // expanded, and the request ends without an alert.
    if (!container || !container->hasContainerSettings()) return;

    const Db::Container::ContainerSettings& settings = container->containerSettings().Value;
    const int limit = MaxCapacity(settings);
    // Held in 64 bits so that adding the new slots to it below cannot overflow.
    const std::int64_t capacity = container->capacity().Value;
    // A container already at its limit gets its own message, before any slots are worked out.
    if (capacity >= limit) return ShowAlert(signalBus_, "Object has max slots.");
    // A step that waits for slots needs free ones.
    const int added = expansion.ExecuteAction
                          ? Game::Models::Container::SlotsToAdd(items_, *container, expansion.AddNewSlots)
                          : expansion.AddNewSlots;
    // Reaching the limit exactly is allowed: with capacity 28 and limit 30, adding 2 goes on to
    // the offer and adding 3 ends in the alert. Nothing is cut down to fit.
    if (capacity + added > limit) {
      return ShowAlert(
          signalBus_,
          types::Format("Cannot add {0} slots. \nThis object  can contain at most {1} slots", added, limit));
    }

    const int price = settings.AddSlotsForCoinsPrice;
    // The callback may run after this request is gone, so it holds the expansion data by value,
    // with the slot count and price as offered. A refund then matches what was asked even if the
    // settings have changed since.
    paidActions_.Execute(
        "Do you want to see advertisement or spend coins and add slots now?", price, AdPlaceOf(*container),
        [&requests = requests_, expansion, added, price](CompleteActionSourceType paidWith) {
          // Passes on the worked-out count rather than the requested one, as the two can differ
          // when a step is waiting for free slots.
          requests.CreateEntity()->AddCompleteExpandContainer(expansion.ContainerUid, added, paidWith, price,
                                                              expansion.ExecuteAction);
        },
        Game::Signals::Iap::EIapSourceType::ExpandContainer);
  }

  // The payment callback refers to this context directly and not to the system, so the context
  // must live until the offer is settled.
  ContainerActionContext& requests_;
  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  IExecuteActionService& paidActions_;
  inject::SignalBus& signalBus_;
};

// Adds the slots that have been paid for, and takes the step that waited for them.
class CompleteExpandContainerSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(CompleteExpandContainerSystem(ContainerActionContext& requests, ContainerContext& containers,
                                       SignalContext& signals, Survival::CoinPurse& purse,
                                       IContainerService& service))
      : ARequestSystem(requests, ContainerActionMatcher::CompleteExpandContainer()),
        containers_(containers),
        signals_(signals),
        purse_(purse),
        service_(service) {}

 private:
  // Runs after payment, so each way out has to either give the slots or settle the price.
  void CarryOut(ContainerActionEntity& request) override {
    const auto& expansion = request.completeExpandContainer();
    const ContainerEntity* container = GetEntityWithUid(containers_, expansion.ContainerUid);
    // This test must come before AddNewSlots, for which a container that does not exist is an
    // error. Only coins can be given back; another way of paying leaves nothing to credit.
    if (!container) {
      // A chest that was destroyed while the offer stood.
      if (expansion.SourceType == CompleteActionSourceType::Coins)
        purse_.Credit(expansion.Price, {"ExpandContainerRefund", {}});
      // The waiting step is dropped here, because the slots it needed were not added.
      return;
    }

    // The slots must be there before the waiting step runs. For a capacity of 20 and 4 added
    // slots, total is 24.
    const int total = service_.AddNewSlots(expansion.ContainerUid, expansion.AddNewSlots);
    // An expansion with no step waiting for it has an empty action, which must not be called.
    if (expansion.ExecuteAction) expansion.ExecuteAction();
    // TotalSlots is the capacity as it was before the waiting step ran. The price is reported as 0
    // unless coins were spent, although the request carries the offered price in either case.
    signals_.CreateEntity()->AddSignalCompleteContainerExpand(
        {.ContainerUid = expansion.ContainerUid,
         .AddedSlots = expansion.AddNewSlots,
         .TotalSlots = total,
         .IsInventory = container->isInventory(),
         .SourceType = expansion.SourceType,
         .Price = expansion.SourceType == CompleteActionSourceType::Coins ? expansion.Price : 0});
  }

  const ContainerContext& containers_;
  SignalContext& signals_;
  // Needed only for the refund; the charge itself is not made in this system.
  Survival::CoinPurse& purse_;
  IContainerService& service_;
};

}  // namespace

void Modules::Inventory::Containers::RegisterExpansionSystems(SystemRegistry& registry) {
  // The first system's callback creates the requests that the second one carries out.
  registry.Add<ExpandContainerSystem, CompleteExpandContainerSystem>();
}
