// Wearing out. A stack's durability is that of its top item: at 0 that item is removed in the next frame, and
// then the next of the stack, or a spare from the inventory, takes its place.

#include <limits>

#include "actions/generated/action_context.h"
#include "core/binding/system_registry.h"
#include "core/systems/mode_only.h"
#include "core/systems/request_system.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/max_durability_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/drop_slot_strategies.h"
#include "inventory/equipment/registration.h"
#include "inventory/generated/change_item_durability_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_matcher.h"
#include "inventory/generated/equippable_component.h"
#include "inventory/stacks.h"
#include "types/numbers.h"

namespace {

using namespace Game::Models::Container;
using Ecs::ContainerAction::Systems::DragAndDrop::Strategy::EquipmentDropStrategy;

// A stack without durability does not wear, so it never counts as worn out, whatever its count.
bool IsWornOut(const ContainerItemEntity& stack) {
  return stack.hasDurability() && stack.durability().Value <= 0;
}

// Applies a relative change to a stack and copies the result to the game entity with the same uid,
// if there is one, so the item in the world and the one in the container agree. A request for an
// unknown stack, or for one without durability, has no effect.
class ChangeItemDurabilitySystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(ChangeItemDurabilitySystem(ContainerActionContext& requests, ContainerItemContext& items,
                                    GameContext& game))
      : ARequestSystem(requests, ContainerActionMatcher::ChangeItemDurability()),
        items_(items),
        game_(game) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    const auto& change = request.changeItemDurability();
    ContainerItemEntity* stack = GetEntityWithUid(items_, change.ItemUid);
    if (!stack || !stack->hasDurability()) return;
    // With 3 left and a Delta of -5 the sum is -2 and the result 0; a Delta far above the maximum
    // ends exactly at the maximum. RestoreEquippedItemDurabilityWhenCountChangedSystem relies on
    // that upper stop to refill a stack without knowing its maximum.
    const float durability =
        types::Clamp(stack->durability().Value + change.Delta, 0.0f, stack->maxDurability().Value);
    stack->ReplaceDurability(durability);
    if (GameEntity* held = GetEntityWithUid(game_, change.ItemUid)) held->ReplaceDurability(durability);
  }

  const ContainerItemContext& items_;
  const GameContext& game_;
};

// Answers a durability that has reached 0 with a request to remove one item. It leaves the count
// alone itself; the change of count that follows wakes the two systems below.
class DurabilityContainerItemDestroySystem final : public AAddedSystem<ContainerItemEntity> {
 public:
  INJECT(DurabilityContainerItemDestroySystem(ContainerItemContext& items, ContainerActionContext& requests))
      : AAddedSystem(items, ContainerItemMatcher::Durability()), requests_(requests), removals_(requests) {}

 private:
  void OnAdded(ContainerItemEntity& stack) override {
    // When waiting removals already claim the whole stack, another request would ask for more
    // items than it holds.
    if (!IsWornOut(stack) || !stack.hasInContainer() || removals_.UnclaimedOf(stack) == 0) return;
    // Only the top item goes. A stack of 3 is left with 2, which are then refilled; a stack of 1
    // is left with 0, which calls for a spare.
    requests_.CreateEntity()->AddRemoveItemFromContainer(stack.uid().Value, 1, stack.inContainer().Uid,
                                                         ItemFromContainerSource::DestroyByDurability);
  }

  ContainerActionContext& requests_;
  WaitingRemovals removals_;
};

// After the top item is removed, the stack still carries the 0 that belonged to it. This gives the
// next item its full durability.
class RestoreEquippedItemDurabilityWhenCountChangedSystem final : public AAddedSystem<ContainerItemEntity> {
 public:
  INJECT(RestoreEquippedItemDurabilityWhenCountChangedSystem(ContainerItemContext& items,
                                                             ContainerActionContext& requests))
      : AAddedSystem(items, ContainerItemMatcher::Count()), requests_(requests) {}

 private:
  // Whatever the maximum is, the change stops there.
  static constexpr float ToTheFull = std::numeric_limits<float>::max();

  void OnAdded(ContainerItemEntity& stack) override {
    // The worn-out test keeps other changes of count from repairing anything: adding two items to
    // a stack whose top item is half worn leaves that item half worn. A count of 0 is left to
    // EquipNewItemAfterDestroyOldSystem.
    if (stack.isEquipped() && stack.hasInContainer() && stack.count().Value > 0 && IsWornOut(stack)) {
      ChangeItemDurability(requests_, stack.uid().Value, ToTheFull);
    }
  }

  ContainerActionContext& requests_;
};

// Puts a spare into the slot of a held item that has run out; from there it goes into the hands.
class EquipNewItemAfterDestroyOldSystem final : public RegularModeOnly<AAddedSystem<ContainerItemEntity>> {
 public:
  INJECT(EquipNewItemAfterDestroyOldSystem(ContainerItemContext& items, ContainerContext& containers,
                                           GameContext& game, ContainerActionContext& requests,
                                           ActionContext& actions, inject::SignalBus& signalBus))
      : Extends(items, ContainerItemMatcher::Count()),
        items_(items),
        containers_(containers),
        game_(game),
        requests_(requests),
        actions_(actions),
        signalBus_(signalBus),
        removals_(requests),
        toolsAndWeapons_(
            items.GetGroup(ContainerItemMatcher::Count()
                               .AnyOf(ContainerItemMatcher::Tool(), ContainerItemMatcher::Weapon())
                               .NoneOf(ContainerItemMatcher::Destroyed()))) {}

 private:
  // Lets through stacks that have just reached 0. OnAdded reads their container and object type
  // without testing again, so both have to be checked here.
  bool Filter(ContainerItemEntity* stack) override {
    return AAddedSystem::Filter(stack) && stack->count().Value == 0 && stack->hasEquippable() &&
           stack->hasInContainer() && stack->hasObjectType();
  }

  void OnAdded(ContainerItemEntity& spent) override {
    const GameEntity* player = game_.playerEntity();
    // Only what the player has in hand is replaced. The group test saves the search through the
    // inventory when there is no tool or weapon left at all.
    if (!player || !IsInHands(*player, spent) || toolsAndWeapons_.empty()) return;
    ContainerItemEntity* spare = FindSpare(spent.objectType().Value);
    if (!spare) return;
    // The drop strategy is built from the spare's Equippable, so a spare without one goes through
    // an ordinary equip request instead.
    if (!spare->hasEquippable()) return actions_.CreateEntity()->AddEquipItem(spare->uid().Value);
    // The container and index are those of the spent stack, so the spare lands in the very slot
    // that has become free.
    EquipmentDropStrategy(requests_, items_, spare->equippable().Value, signalBus_)
        .PutItemToEmptySlot(*spare, spent.inContainer().Uid, spent.index().Value);
  }

  // Takes the first stack of the same kind that fits, in the order the inventory yields them, not
  // the least worn one. Null means that the slot stays empty.
  ContainerItemEntity* FindSpare(Db::EObjectType kind) const {
    for (ContainerItemEntity* stack : GetEntitiesWithInContainer(items_, GetInventoryUid(containers_))) {
      if (stack->objectType().Value != kind || !stack->hasDurability() || IsWornOut(*stack)) continue;
      // A stack that a waiting removal is still to take from is passed over, since it may be gone
      // or smaller by the time it is equipped.
      if (removals_.IsWhole(*stack)) return stack;
    }
    return nullptr;
  }

  const ContainerItemContext& items_;
  const ContainerContext& containers_;
  const GameContext& game_;
  ContainerActionContext& requests_;
  ActionContext& actions_;
  inject::SignalBus& signalBus_;
  WaitingRemovals removals_;
  const ecs::Group<ContainerItemEntity>& toolsAndWeapons_;
};

}  // namespace

void Modules::Inventory::Equipment::RegisterWearSystems(SystemRegistry& registry) {
  registry.Add<ChangeItemDurabilitySystem, DurabilityContainerItemDestroySystem,
               RestoreEquippedItemDurabilityWhenCountChangedSystem, EquipNewItemAfterDestroyOldSystem>();
}
