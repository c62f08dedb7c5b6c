// What the rules tell the screens about items and containers.

#include "core/binding/system_registry.h"
#include "core/db/items/container_settings.h"
#include "core/generated/capacity_component.h"
#include "core/signals/hints.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/max_capacity.h"
#include "inventory/stacks.h"
#include "monetization/revenue_targeting_holder.h"
#include "ui/generated/signal_add_item_in_container_component.h"
#include "ui/generated/signal_complete_container_expand_component.h"
#include "ui/generated/signal_fail_add_item_to_container_component.h"
#include "ui/generated/signal_remove_item_from_container_component.h"
#include "ui/generated/signal_split_item_in_container_component.h"
#include "ui/signals/container_listeners.h"
#include "ui/signals/registration.h"
#include "ui/signals/signal_system.h"

namespace Ecs::Signal::Systems {
namespace {

namespace Signals = ::Game::Signals;
using inject::SignalBus;

// Passes on each item that came or went, and then, once a frame, lets the screens look at their containers.
class AItemsChangedSystem : public ASignalSystem {
 protected:
  AItemsChangedSystem(SignalContext& signal, const ecs::Matcher<SignalEntity>& kind, SignalBus& signalBus,
                      std::vector<ICraftStartViewController*> craftPanels,
                      std::vector<ITakeButtonsViewController*> takeButtons)
      : ASignalSystem(signal, kind, signalBus),
        craftPanels_(std::move(craftPanels)),
        takeButtons_(std::move(takeButtons)) {}

  // Takes one request: the derived system fires its payload and tells its own handlers. Craft
  // panels and take buttons are left to Execute(), which refreshes them after the last request.
  virtual void PassOn(SignalEntity& request) = 0;

 private:
  // Final, so that a derived system cannot pass a request on without raising the flag that
  // Execute() looks at.
  void CarryOut(SignalEntity& request) final {
    hasChanges_ = true;
    PassOn(request);
  }

  using ecs::AReactiveSystemWithPool<SignalEntity>::Execute;
  // The base call works through the waiting requests by way of CarryOut, so it has to come before
  // the flag is read. Three items added in one run give three PassOn calls but a single refresh.
  void Execute() final {
    ecs::AReactiveSystemWithPool<SignalEntity>::Execute();
    // Reads the flag and lowers it in one step, so a run without requests ends here and old
    // changes cause no second refresh.
    if (!std::exchange(hasChanges_, false)) return;
    for (ICraftStartViewController* panel : craftPanels_) panel->UpdateView();
    for (ITakeButtonsViewController* screen : takeButtons_) screen->InitTakeButtons();
  }

  std::vector<ICraftStartViewController*> craftPanels_;
  std::vector<ITakeButtonsViewController*> takeButtons_;
  bool hasChanges_ = false;
};

class SignalAddItemInContainerSystem final : public AItemsChangedSystem {
 public:
  INJECT(SignalAddItemInContainerSystem(SignalContext& signal, SignalBus& signalBus,
                                        std::vector<IItemAddHandler*> handlers,
                                        std::vector<ICraftStartViewController*> craftPanels,
                                        std::vector<ITakeButtonsViewController*> takeButtons))
      : AItemsChangedSystem(signal, SignalMatcher::SignalAddItemInContainer(), signalBus,
                            std::move(craftPanels), std::move(takeButtons)),
        handlers_(std::move(handlers)) {}

 private:
  void PassOn(SignalEntity& request) override {
    const auto& added = request.signalAddItemInContainer().Value;
    Fire(added);
    for (IItemAddHandler* handler : handlers_)
      handler->HandleAddingItems(added.ObjectType, added.AddedCount, added.IsInventoryOrInbox);
  }

  std::vector<IItemAddHandler*> handlers_;
};

class SignalRemoveItemFromContainerSystem final : public AItemsChangedSystem {
 public:
  INJECT(SignalRemoveItemFromContainerSystem(SignalContext& signal, SignalBus& signalBus,
                                             std::vector<IItemRemoveHandler*> handlers,
                                             std::vector<ICraftStartViewController*> craftPanels,
                                             std::vector<ITakeButtonsViewController*> takeButtons))
      : AItemsChangedSystem(signal, SignalMatcher::SignalRemoveItemFromContainer(), signalBus,
                            std::move(craftPanels), std::move(takeButtons)),
        handlers_(std::move(handlers)) {}

 private:
  // The same path as for added items, but handlers get IsInventory here, while the adding side
  // sends IsInventoryOrInbox. Code that hears both must not treat the two flags as equal.
  void PassOn(SignalEntity& request) override {
    const auto& removed = request.signalRemoveItemFromContainer().Value;
    Fire(removed);
    for (IItemRemoveHandler* handler : handlers_)
      handler->HandleRemovingItems(removed.ObjectType, removed.RemovedCount, removed.IsInventory);
  }

  std::vector<IItemRemoveHandler*> handlers_;
};

// Stands directly on ASignalSystem, so a split by itself refreshes neither the craft panels nor
// the take buttons.
class SignalSplitItemInContainerSystem final : public ASignalSystem {
 public:
  INJECT(SignalSplitItemInContainerSystem(SignalContext& signal, SignalBus& signalBus))
      : ASignalSystem(signal, SignalMatcher::SignalSplitItemInContainer(), signalBus) {}

 private:
  void CarryOut(SignalEntity& request) override { Fire(request.signalSplitItemInContainer().Value); }
};

// Offers a free slot more for a full inventory that can still grow.
class SignalFailAddItemInContainerSystem final : public ASignalSystem {
 public:
  INJECT(SignalFailAddItemInContainerSystem(
      SignalContext& signal, SignalBus& signalBus, ContainerContext& container, ContainerItemContext& items,
      ContainerActionContext& containerAction, ::Db::Container::IInventorySettingsBase& inventorySettings,
      ::Game::Models::RevenueTargeting::IRevenueTargetingHolder& playerType))
      : ASignalSystem(signal, SignalMatcher::SignalFailAddItemToContainer(), signalBus),
        container_(container),
        items_(items),
        containerAction_(containerAction),
        inventorySettings_(inventorySettings),
        playerType_(playerType) {}

 private:
  // The failure is fired for every container, so that the bus hears of it even when no slot can be
  // offered. The offer follows only for the inventory.
  void CarryOut(SignalEntity& request) override {
    const auto& failure = request.signalFailAddItemToContainer().Value;
    Fire(failure);
    if (failure.IsInventory) OfferSlot();
  }

  // Works out whether the inventory may still grow, picks the way of paying, and hands both to the
  // hint as an action. Nothing grows here: the expansion is requested only when that action is
  // run.
  void OfferSlot() {
    using namespace ::Core::Models::Hint;
    using ::Core::Utils::CompleteActionSourceType;
    const ContainerEntity& inventory = GetContainer(container_, GetInventoryUid(container_));
    const auto& settings = inventorySettings_.ContainerSettings();
    const int added = ::Game::Models::Container::SlotsToAdd(items_, inventory, 1);
    // Reaching the maximum is allowed, passing it is not. With a maximum of 20 and one slot to
    // add, a capacity of 19 gives 20 and gets the offer; a capacity of 20 gives 21 and ends
    // without a hint.
    if (inventory.capacity().Value + added > MaxCapacity(settings)) return;

    // Paying players are asked for coins, all others for an ad. The same source goes into the hint
    // and into the request, so that both name the same way of paying.
    const bool pays = playerType_.Type() == ::Game::Models::RevenueTargeting::ERevenueTargetingType::Paying;
    const auto source = pays ? CompleteActionSourceType::Coins : CompleteActionSourceType::Ads;
    // May run long after this method has returned, so it holds the uid, the count and the source
    // by value. It also holds this, so the system must outlive any hint that can still run it.
    const auto addSlots = [this, uid = inventory.uid().Value, added, source] {
      containerAction_.CreateEntity()->AddCompleteExpandContainer(uid, added, source, 0, nullptr);
    };
    const HintTexts& texts = HintTexts::GetTexts(EHintType::InventoryExpand);
    Fire(Signals::Hint::SignalDisplayHint{.Message = texts.Message,
                                          .ButtonText = texts.ButtonText,
                                          .Type = EHintType::InventoryExpand,
                                          .CompleteActionSourceType = source,
                                          .CoinPrice = settings.AddSlotsForCoinsPrice,
                                          .IapSourceType = Signals::Iap::EIapSourceType::ExpandContainer,
                                          .ExecuteAction = addSlots});
  }

  ContainerContext& container_;
  const ContainerItemContext& items_;
  ContainerActionContext& containerAction_;
  ::Db::Container::IInventorySettingsBase& inventorySettings_;
  ::Game::Models::RevenueTargeting::IRevenueTargetingHolder& playerType_;
};

class SignalCompleteContainerExpandSystem final : public ASignalSystem {
 public:
  INJECT(SignalCompleteContainerExpandSystem(SignalContext& signal, SignalBus& signalBus,
                                             std::vector<IExpandContainerHandler*> handlers))
      : ASignalSystem(signal, SignalMatcher::SignalCompleteContainerExpand(), signalBus),
        handlers_(std::move(handlers)) {}

 private:
  // Here the handlers come before the bus, the other way round from added and removed items, so
  // that the expand buttons are set up again before the expansion is announced.
  void CarryOut(SignalEntity& request) override {
    const auto& expansion = request.signalCompleteContainerExpand().Value;
    for (IExpandContainerHandler* handler : handlers_) {
      // Views of other containers keep their buttons, and several views of the same container are
      // all set up.
      if (handler->ContainerUid() == expansion.ContainerUid) handler->InitExpandButtons();
    }
    Fire(expansion);
  }

  std::vector<IExpandContainerHandler*> handlers_;
};

}  // namespace
}  // namespace Ecs::Signal::Systems

void Modules::Ui::Signals::RegisterContainerSystems(SystemRegistry& registry) {
  using namespace ::Ecs::Signal::Systems;
  // The classes above lie in an unnamed namespace, so no other file can name them: a new system
  // here has to be added to this list.
  registry.Add<SignalAddItemInContainerSystem, SignalRemoveItemFromContainerSystem,
               SignalSplitItemInContainerSystem, SignalFailAddItemInContainerSystem,
               SignalCompleteContainerExpandSystem>();
}
