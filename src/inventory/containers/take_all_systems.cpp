// Taking all that a container holds into the inventory. The moves are asked for early in the frame; what
// still lies in the container late in the frame did not fit.

#include "core/binding/system_registry.h"
#include "core/signals/container.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "inventory/containers/registration.h"
#include "inventory/containers/take_items_handler.h"
#include "inventory/generated/complete_take_all_items_from_container_component.h"
#include "inventory/generated/complete_take_double_items_from_container_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/take_all_items_from_container_component.h"
#include "inventory/generated/take_double_items_from_container_component.h"
#include "inventory/stacks.h"
#include "types/log.h"
#include "ui/alerts.h"

namespace {

using namespace Game::Models::Container;

// Multipliers handed to the service with a move. The compartment of a container is moved Once even
// when its main container is moved Double.
constexpr int Once = 1;
constexpr int Double = 2;

// First half of taking all: it asks for the move and leaves a completion request behind, which
// CompleteTakeAllItemsFromContainerSystem answers by looking at what is still in the container.
class TakeAllItemsFromContainerSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(TakeAllItemsFromContainerSystem(ContainerActionContext& requests, ContainerContext& containers,
                                         GameContext& game, IContainerService& service))
      : ARequestSystem(requests, ContainerActionMatcher::TakeAllItemsFromContainer()),
        requests_(requests),
        containers_(containers),
        game_(game),
        service_(service) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    const Uid uid = request.takeAllItemsFromContainer().ContainerUid;
    const ContainerEntity* container = GetEntityWithUid(containers_, uid);
    // A container that is gone or locked ends the request here, without a completion, so that no
    // slots are offered for it.
    if (!container || container->isLocked()) return;

    // Worked out once, before the move, and passed on in the completion request, so that a rest
    // moved later goes under the same source as the first part.
    const ItemToContainerSource source = GetAddItemSource(game_, *container);
    service_.MoveItemsFromOneContainerToAnother(uid, GetInventoryUid(containers_), source, nullptr, Once);
    // A compartment's rest counts with that of its main container.
    if (!container->isInnerContainer())
      requests_.CreateEntity()->AddCompleteTakeAllItemsFromContainer(uid, source);
  }

  ContainerActionContext& requests_;
  const ContainerContext& containers_;
  const GameContext& game_;
  IContainerService& service_;
};

// Like taking all, but with the multiplier 2, for drop containers, and once for each container:
// the isDoubled mark on the container refuses a second request.
class TakeDoubleItemsFromContainerSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(TakeDoubleItemsFromContainerSystem(ContainerActionContext& requests, ContainerContext& containers,
                                            GameContext& game, IContainerService& service,
                                            inject::SignalBus& signalBus))
      : ARequestSystem(requests, ContainerActionMatcher::TakeDoubleItemsFromContainer()),
        requests_(requests),
        containers_(containers),
        game_(game),
        service_(service),
        signalBus_(signalBus) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    const Uid uid = request.takeDoubleItemsFromContainer().ContainerUid;
    ContainerEntity* container = GetEntityWithUid(containers_, uid);
    if (!container) return;
    if (!container->isDropContainer())
      return types::Log::Info("Cannot take double items, not a drop container");
    if (container->isDoubled()) return ShowAlert(signalBus_, "Already obtained double amount of items");

    const ItemToContainerSource source = GetAddItemSource(game_, *container);
    service_.MoveItemsFromOneContainerToAnother(uid, GetInventoryUid(containers_), source, nullptr, Double);
    // Marked even when part of the items did not fit. The rest does not need a second request,
    // which the mark would refuse: MoveRest moves it with the multiplier kept in the completion
    // request.
    container->isDoubled(true);
    requests_.CreateEntity()->AddCompleteTakeDoubleItemsFromContainer(uid, source, Double);
  }

  ContainerActionContext& requests_;
  ContainerContext& containers_;
  const GameContext& game_;
  IContainerService& service_;
  inject::SignalBus& signalBus_;
};

// Reports a container that has been emptied. For one that has not, offers a slot for each stack that is left,
// and moves those once the player has paid.
class ACompleteTakeItemsFromContainerSystem
    : public Extends<ARequestSystem<ContainerActionEntity>, inject::Injected> {
 public:
  // The subclasses pass on the requests alone, so the other services arrive here, after
  // construction. Until this has run the pointers below are null, and no constructor may use them.
  void Inject(inject::Container& container) override {
    container.Fill(containers_, items_, service_, takeItems_);
    signalBus_ = &container.signals();
  }

 protected:
  // By Uid: the container may be gone when the player has paid.
  struct Take {
    Uid containerUid;
    ItemToContainerSource source;
    int multiplier;
    // Passed on in the signal, so that listeners can tell a doubled taking from a plain one.
    bool rewardX2;
  };

  ACompleteTakeItemsFromContainerSystem(ContainerActionContext& requests,
                                        const ecs::Matcher<ContainerActionEntity>& kind)
      : Extends(requests, kind), requests_(requests) {}

  // Looks at the container after the move. With nothing left, the signal goes out at once;
  // otherwise it has to wait for the paid slots and is fired by MoveRest. If the player does not
  // pay, this path fires no signal.
  void Complete(const Take& take) {
    const ContainerEntity* container = GetEntityWithUid(*containers_, take.containerUid);
    // A compartment gets no completion of its own, since SlotsNeeded already counts its stacks
    // with those of the main container. Counting it here as well would offer the same slots twice.
    if (!container || container->isInnerContainer()) return;
    const int needed = SlotsNeeded(take.containerUid);
    if (needed == 0) return FireSignal(*container, take);
    // The callback runs after this request has been dealt with, so it holds its own copy of take.
    // It also holds this system by pointer, which therefore has to outlive the offer.
    requests_.CreateEntity()->AddExpandContainer(GetInventoryUid(*containers_), needed,
                                                 [this, take] { MoveRest(take); });
  }

 private:
  // Without an open compartment, each stack left needs one slot. With one, the handler first pours
  // the compartment's stacks into the main ones on paper: 3 stacks left in the main container and
  // 2 in the compartment, one of which fits wholly into the others, make 4 slots and not 5.
  int SlotsNeeded(Uid containerUid) const {
    const auto left = GetEntitiesWithInContainer(*items_, containerUid);
    const ContainerEntity* inner = OpenCompartmentOf(containerUid);
    if (!inner) return static_cast<int>(left.size());
    return takeItems_->GetTotalItemsCount(left, GetEntitiesWithInContainer(*items_, inner->uid().Value));
  }

  // Looks both containers up anew, as time has passed since the offer. One that has gone is
  // skipped, and a compartment unlocked in the meantime is moved too, though its stacks were not
  // counted in the offer.
  void MoveRest(const Take& take) {
    const auto moveFrom = [&](const ContainerEntity* container, int multiplier) {
      if (!container) return;
      service_->MoveItemsFromOneContainerToAnother(container->uid().Value, GetInventoryUid(*containers_),
                                                   take.source, nullptr, multiplier);
      // Fired for each container moved, with its own Uid, so a container with an open compartment
      // gives two signals.
      FireSignal(*container, take);
    };
    moveFrom(GetEntityWithUid(*containers_, take.containerUid), take.multiplier);
    // The doubling covers the main container; what lies in the compartment comes over once.
    moveFrom(OpenCompartmentOf(take.containerUid), Once);
  }

  // Null both when there is no compartment and when it is locked, so that locked stacks are
  // neither counted nor moved.
  const ContainerEntity* OpenCompartmentOf(Uid containerUid) const {
    const ContainerEntity* inner = TryGetInnerContainer(*containers_, containerUid);
    return inner && !inner->isLocked() ? inner : nullptr;
  }

  void FireSignal(const ContainerEntity& container, const Take& take) {
    signalBus_->Fire(Game::Signals::SignalTakeAllItemsFromContainer{
        container.uid().Value, container.isDropContainer(), take.rewardX2});
  }

  ContainerActionContext& requests_;
  const ContainerContext* containers_ = nullptr;
  const ContainerItemContext* items_ = nullptr;
  IContainerService* service_ = nullptr;
  ITakeItemsHandler* takeItems_ = nullptr;
  inject::SignalBus* signalBus_ = nullptr;
};

class CompleteTakeAllItemsFromContainerSystem final : public ACompleteTakeItemsFromContainerSystem {
 public:
  INJECT(CompleteTakeAllItemsFromContainerSystem(ContainerActionContext& requests))
      : ACompleteTakeItemsFromContainerSystem(requests,
                                              ContainerActionMatcher::CompleteTakeAllItemsFromContainer()) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    const auto& take = request.completeTakeAllItemsFromContainer();
    Complete({.containerUid = take.ContainerUid,
              .source = take.ItemToContainerSource,
              .multiplier = Once,
              .rewardX2 = false});
  }
};

class CompleteTakeDoubleItemsFromContainerSystem final : public ACompleteTakeItemsFromContainerSystem {
 public:
  INJECT(CompleteTakeDoubleItemsFromContainerSystem(ContainerActionContext& requests))
      : ACompleteTakeItemsFromContainerSystem(
            requests, ContainerActionMatcher::CompleteTakeDoubleItemsFromContainer()) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    const auto& take = request.completeTakeDoubleItemsFromContainer();
    // The multiplier comes from the request, so the rest is moved with the same one as the first
    // part.
    Complete({.containerUid = take.ContainerUid,
              .source = take.ItemToContainerSource,
              .multiplier = take.Multiplier,
              .rewardX2 = true});
  }
};

}  // namespace

// The systems that ask for the moves stand before those that look at what is left.
void Modules::Inventory::Containers::RegisterTakeAllSystems(SystemRegistry& registry) {
  registry.Add<TakeAllItemsFromContainerSystem, TakeDoubleItemsFromContainerSystem,
               CompleteTakeAllItemsFromContainerSystem, CompleteTakeDoubleItemsFromContainerSystem>();
}
