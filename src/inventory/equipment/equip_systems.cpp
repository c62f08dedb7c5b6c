// What the player wears and holds, and what his character shows of it.

#include <utility>
#include <vector>

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/equip_item_component.h"
#include "core/binding/system_registry.h"
#include "core/db/items/equipment_buffs.h"
#include "core/signals/container.h"
#include "core/systems/destroyed_system.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/owner_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/equipment/registration.h"
#include "inventory/equipment_handler.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_matcher.h"
#include "inventory/generated/disable_equipment_model_component.h"
#include "inventory/generated/enable_equipment_model_component.h"
#include "inventory/generated/equippable_component.h"
#include "inventory/stacks.h"
#include "survival/equipment_buff_handler.h"

namespace {

using Db::Equipment::IEquipmentBuffsSettingsBase;
using Db::Objects::EEquipmentType;
using Ecs::Buff::Services::IEquipmentBuffHandler;
using Game::Models::Container::IsInHands;
using Game::Models::Equipment::IEquipmentHandler;

// --- putting on and taking off

// Weapons and tools go into the hands. A tool stays Equipped when another takes its place there.
class EquipItemSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(EquipItemSystem(ActionContext& actions, GameContext& game, ContainerContext& containers,
                         ContainerItemContext& items, inject::SignalBus& signalBus))
      : ARequestSystem(actions, ActionMatcher::EquipItem()),
        game_(game),
        containers_(containers),
        items_(items),
        signalBus_(signalBus) {}

 private:
  // The one place in these systems where Equipped is set. It takes the mark from what was worn in
  // the slot, fills the hands if need be, then marks the new stack; the systems below react to the
  // marks with hands and meshes.
  void CarryOut(ActionEntity& request) override {
    ContainerItemEntity* stack = GetEntityWithUid(items_, request.equipItem().ItemUid);
    GameEntity* player = game_.playerEntity();
    if (!stack || !player) return;

    // A tool need not have an equipment type. It then counts as None here and reaches the hands
    // through isTool.
    const EEquipmentType slotType = stack->hasEquippable() ? stack->equippable().Value : EEquipmentType::None;
    ContainerItemEntity* worn = FindEquippedItem(containers_, items_, slotType);
    // The stack may already be the one that is worn. Taking its mark away and giving it back would
    // set off the systems that watch for the loss of Equipped.
    if (worn && worn != stack) worn->isEquipped(false);
    // Skipped when the hands already hold this very stack, so that the component is not replaced
    // by an equal one.
    if ((slotType == EEquipmentType::Weapon || stack->isTool()) && !IsInHands(*player, *stack)) {
      player->ReplaceItemInHands(stack->uid().Value);
    }
    // The owner is how the systems that empty the hands find the player again, so a stack that is
    // put on has to have one.
    stack->ReplaceOwner(player->uid().Value);
    stack->isEquipped(true);
    signalBus_.Fire(Game::Signals::SignalEquipItem{stack->objectType().Value, slotType});
  }

  const GameContext& game_;
  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  inject::SignalBus& signalBus_;
};

// What enters the equipment is put on, and what enters another container is taken off, whatever moved it. A
// tool is at hand in the inventory, too.
class EquipItemIntoEquipmentSlotSystem final : public AAddedSystem<ContainerItemEntity> {
 public:
  INJECT(EquipItemIntoEquipmentSlotSystem(ContainerItemContext& items, ContainerContext& containers,
                                          ActionContext& actions))
      : AAddedSystem(items, ContainerItemMatcher::InContainer()),
        containers_(containers),
        actions_(actions) {}

 private:
  // A jacket moved into the equipment gets an EquipItem request; moved on into a chest, it loses
  // Equipped. A tool moved from the equipment to the inventory keeps its mark. A container that
  // cannot be found counts as neither, so the stack is taken off.
  void OnAdded(ContainerItemEntity& stack) override {
    const ContainerEntity* container = GetEntityWithUid(containers_, stack.inContainer().Uid);
    const bool isInEquipment = container && container->isEquipment();
    const bool isAtHand = isInEquipment || (stack.isTool() && container && container->isInventory());
    if (stack.hasEquippable() && isInEquipment) {
      // A request and not the mark itself, because EquipItemSystem also has to take off what was
      // worn there, set the owner and see to the hands.
      actions_.CreateEntity()->AddEquipItem(stack.uid().Value);
    } else if (!isAtHand && stack.isEquipped() && stack.count().Value > 0) {
      // An empty one is gone before anybody would hear of this; it is taken off by being destroyed.
      stack.isEquipped(false);
    }
  }

  const ContainerContext& containers_;
  ActionContext& actions_;
};

// Empties the hands of whoever holds one of the stacks.
class ARemoveEquippedItemOrToolFromHandsSystem : public ecs::AReactiveSystemWithPool<ContainerItemEntity> {
 protected:
  ARemoveEquippedItemOrToolFromHandsSystem(ContainerItemContext& items,
                                           const ecs::Trigger<ContainerItemEntity>& trigger,
                                           GameContext& game)
      : AReactiveSystemWithPool(items, trigger), game_(game) {}

 private:
  // Reads the owner without asking whether there is one, so the Filter of each subclass has to let
  // through stacks with an owner only.
  void Execute(const std::vector<ContainerItemEntity*>& stacks) final {
    for (const ContainerItemEntity* stack : stacks) {
      GameEntity* owner = GetEntityWithUid(game_, stack->owner().Uid);
      // The hands may hold something else by now. If a weapon has taken the place of a tool,
      // taking the tool off must leave the weapon there.
      if (owner && IsInHands(*owner, *stack)) owner->RemoveItemInHands();
    }
  }

  const GameContext& game_;
};

// Covers stacks that are taken off and live on. Those that are destroyed belong to the next
// system.
class RemoveEquippedItemFromHandsByDisarmSystem final : public ARemoveEquippedItemOrToolFromHandsSystem {
 public:
  INJECT(RemoveEquippedItemFromHandsByDisarmSystem(ContainerItemContext& items, GameContext& game))
      : ARemoveEquippedItemOrToolFromHandsSystem(items, ContainerItemMatcher::Equipped().Removed(), game) {}

 private:
  bool Filter(ContainerItemEntity* stack) override {
    // Equipped is asked for again because the mark may have come back between its removal and this
    // run; such a stack stays in the hands.
    return (stack->hasEquippable() || stack->isTool()) && !stack->isEquipped() && stack->hasOwner() &&
           !stack->isDestroyed();
  }
};

// Needed beside the system above because a stack destroyed while worn keeps its Equipped mark, so
// no removal of it would be noticed.
class RemoveEquippedItemOrToolFromHandsByDestroySystem final
    : public ARemoveEquippedItemOrToolFromHandsSystem {
 public:
  INJECT(RemoveEquippedItemOrToolFromHandsByDestroySystem(ContainerItemContext& items, GameContext& game))
      : ARemoveEquippedItemOrToolFromHandsSystem(items, ContainerItemMatcher::Destroyed().Added(), game) {}

 private:
  bool Filter(ContainerItemEntity* stack) override {
    const bool worn = stack->hasEquippable() && stack->isEquipped();
    // A tool counts whether or not it is Equipped, as it can be in the hands either way. IsInHands
    // decides in the end.
    return (worn || stack->isTool()) && stack->hasOwner() && stack->isDestroyed();
  }
};

// --- the meshes on the character

class EquippedAddedContainerItemSystem final : public AAddedSystem<ContainerItemEntity> {
 public:
  INJECT(EquippedAddedContainerItemSystem(ContainerItemContext& items, ContainerActionContext& requests))
      : AAddedSystem(items, ContainerItemMatcher::Equipped()), requests_(requests) {}

 private:
  // Watches the mark and not the request, so the mesh follows whatever set Equipped. A stack
  // without an equipment type, such as a plain tool, asks for no mesh.
  void OnAdded(ContainerItemEntity& stack) override {
    if (!stack.hasEquippable() || !stack.hasObjectType()) return;
    requests_.CreateEntity()->AddEnableEquipmentModel(stack.objectType().Value);
  }

  ContainerActionContext& requests_;
};

class EquippedRemovedContainerItemSystem final : public ecs::AReactiveSystemWithPool<ContainerItemEntity> {
 public:
  INJECT(EquippedRemovedContainerItemSystem(ContainerItemContext& items, ContainerActionContext& requests))
      : AReactiveSystemWithPool(items, ContainerItemMatcher::Equipped().Removed()), requests_(requests) {}

 private:
  bool Filter(ContainerItemEntity* stack) override {
    // A stack put on again before this runs keeps its mesh. A destroyed one is left to
    // DetachModelOnDestroySystem, which would otherwise ask for the same thing a second time.
    return !stack->isEquipped() && stack->hasObjectType() && !stack->isDestroyed();
  }
  void Execute(const std::vector<ContainerItemEntity*>& stacks) override {
    for (const ContainerItemEntity* stack : stacks) {
      requests_.CreateEntity()->AddDisableEquipmentModel(stack->objectType().Value);
    }
  }

  ContainerActionContext& requests_;
};

// A worn stack that is destroyed never loses Equipped, so its mesh and its buffs end here.
class DetachModelOnDestroySystem final : public ADestroyedSystem<ContainerItemEntity> {
 public:
  // The handlers are plain pointers that this system uses and does not delete, so they have to
  // outlive it.
  INJECT(DetachModelOnDestroySystem(ContainerItemContext& items, ContainerActionContext& requests,
                                    IEquipmentBuffsSettingsBase& buffs,
                                    std::vector<IEquipmentBuffHandler*> buffHandlers))
      : ADestroyedSystem(items), requests_(requests), buffs_(buffs), buffHandlers_(std::move(buffHandlers)) {}

 private:
  void OnDestroyed(ContainerItemEntity& stack) override {
    // What was taken off before it was destroyed is passed over, since its mark, and with it the
    // reason for mesh and buffs, is already gone.
    if (!stack.isEquipped() || !stack.hasObjectType()) return;
    const Db::EObjectType kind = stack.objectType().Value;
    // The mesh is tied to Equippable, as in EquippedAddedContainerItemSystem, but the buffs are
    // ended for an Equipped tool as well.
    if (stack.hasEquippable()) requests_.CreateEntity()->AddDisableEquipmentModel(kind);
    EndEquipmentBuffs(buffs_, buffHandlers_, kind);
  }

  ContainerActionContext& requests_;
  const IEquipmentBuffsSettingsBase& buffs_;
  std::vector<IEquipmentBuffHandler*> buffHandlers_;
};

// Meshes are switched by object type and not by stack, so the request does not need the stack to
// exist any more when it is carried out. The same holds for disabling.
class EnableEquipmentModelSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(EnableEquipmentModelSystem(ContainerActionContext& requests, IEquipmentHandler& models))
      : ARequestSystem(requests, ContainerActionMatcher::EnableEquipmentModel()), models_(models) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    models_.EnableModel(request.enableEquipmentModel().ObjectType);
  }

  IEquipmentHandler& models_;
};

class DisableEquipmentModelSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(DisableEquipmentModelSystem(ContainerActionContext& requests, IEquipmentHandler& models))
      : ARequestSystem(requests, ContainerActionMatcher::DisableEquipmentModel()), models_(models) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    models_.DisableModel(request.disableEquipmentModel().ObjectType);
  }

  IEquipmentHandler& models_;
};

}  // namespace

// Those that change Equipped stand first, then those that empty the hands, then those that ask for
// a change of mesh, and last the two that carry it out. A new system belongs after the ones whose
// marks or requests it reads.
void Modules::Inventory::Equipment::RegisterEquipSystems(SystemRegistry& registry) {
  registry.Add<EquipItemSystem, EquipItemIntoEquipmentSlotSystem, RemoveEquippedItemFromHandsByDisarmSystem,
               RemoveEquippedItemOrToolFromHandsByDestroySystem, EquippedAddedContainerItemSystem,
               EquippedRemovedContainerItemSystem, DetachModelOnDestroySystem, EnableEquipmentModelSystem,
               DisableEquipmentModelSystem>();
}
