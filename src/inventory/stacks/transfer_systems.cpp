// How items enter containers, pass between them and leave them.

#include <algorithm>
#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <unordered_map>
#include <utility>

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/add_all_rewards_in_container_component.h"
#include "core/binding/system_registry.h"
#include "core/db/items/objects.h"
#include "core/signals/crafting.h"
#include "core/systems/destroyed_system.h"
#include "core/systems/give_turn.h"
#include "core/systems/request_system.h"
#include "crafting/craft_entities.h"
#include "crafting/generated/craft_slot_context.h"
#include "crafting/generated/craft_station_context.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/station_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_item_factory.h"
#include "inventory/container_service.h"
#include "inventory/containers/arrivals.h"
#include "inventory/generated/add_item_to_container_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_matcher.h"
#include "inventory/generated/craft_item_over_component.h"
#include "inventory/generated/move_item_to_another_container_component.h"
#include "inventory/generated/remove_item_from_container_component.h"
#include "inventory/generated/split_item_in_container_component.h"
#include "inventory/generated/subtract_keys_component.h"
#include "inventory/stacks.h"
#include "inventory/stacks/registration.h"
#include "presentation/location_view_holder.h"
#include "survival/coin_purse.h"
#include "types/log.h"
#include "types/numbers.h"
#include "types/text.h"
#include "ui/alerts.h"
#include "ui/generated/signal_context.h"

namespace {

using namespace Game::Models::Container;
using Db::EObjectType;
using Db::Objects::IObjectsSettingBase;
using Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;

int StackLimitOf(const AddItemToContainerData& data, const IObjectsSettingBase& objects) {
  return data.MaxItemCountInSlot ? *data.MaxItemCountInSlot
                                 : objects.GetObject(data.ObjectType).MaxItemCountInSlot;
}

bool BecomesBalance(EObjectType kind, const ContainerEntity& target) {
  return kind == EObjectType::Coin && target.isInventory();
}

Ecs::Utils::VirtualBalanceSource BalanceSource(std::string name,
                                               std::optional<ItemToContainerSource> reason) {
  return {std::move(name), reason ? std::optional(types::EnumName(*reason)) : std::nullopt};
}

// --- the inbox, which has as many slots as it needs

// Makes room in the inbox for what is about to be added to it.
class AddItemToInboxSystem final : public AAddedSystem<ContainerActionEntity> {
 public:
  INJECT(AddItemToInboxSystem(ContainerActionContext& requests, ContainerContext& containers,
                              IObjectsSettingBase& objects))
      : AAddedSystem(requests, ContainerActionMatcher::AddItemToContainer()),
        containers_(containers),
        objects_(objects) {}

 private:
  void OnAdded(ContainerActionEntity& request) override {
    const AddItemToContainerData& data = request.addItemToContainer().Data;
    ContainerEntity* inbox = GetEntityWithUid(containers_, data.ContainerUid);
    if (!inbox || !inbox->isInbox()) return;
    const std::int64_t stacks = StacksNeeded(data.Count, std::max(StackLimitOf(data, objects_), 1));
    inbox->ReplaceCapacity(types::Saturate(inbox->capacity().Value + std::max<std::int64_t>(stacks, 1)));
  }

  const ContainerContext& containers_;
  const IObjectsSettingBase& objects_;
};

// Leaves the inbox as many slots as it has stacks.
class RemoveItemFromInboxSystem final : public AAddedSystem<ContainerActionEntity> {
 public:
  INJECT(RemoveItemFromInboxSystem(ContainerActionContext& requests, ContainerContext& containers,
                                   ContainerItemContext& items))
      : AAddedSystem(requests, ContainerActionMatcher::RemoveItemFromContainer()),
        containers_(containers),
        items_(items) {}

 private:
  // Also those that have been carried out.
  bool Filter(ContainerActionEntity* request) override { return request->hasRemoveItemFromContainer(); }

  void OnAdded(ContainerActionEntity& request) override {
    const Uid uid = request.removeItemFromContainer().ContainerUid;
    ContainerEntity* inbox = GetEntityWithUid(containers_, uid);
    if (!inbox || !inbox->isInbox()) return;
    const auto holdsItems = [](const ContainerItemEntity* stack) {
      return stack->hasObjectType() && stack->objectType().Value != EObjectType::None;
    };
    inbox->ReplaceCapacity(
        static_cast<int>(std::ranges::count_if(GetEntitiesWithInContainer(items_, uid), holdsItems)));
  }

  const ContainerContext& containers_;
  const ContainerItemContext& items_;
};

// --- adding

class AddItemInContainerSystem final : public ecs::AReactiveSystemWithPool<ContainerActionEntity> {
 public:
  INJECT(AddItemInContainerSystem(ContainerActionContext& requests, ContainerContext& containers,
                                  SignalContext& signals, Survival::CoinPurse& purse,
                                  IContainerService& service, IObjectsSettingBase& objects,
                                  ILocationViewHolder& location))
      : AReactiveSystemWithPool(requests, ContainerActionMatcher::AddItemToContainer().Added()),
        containers_(containers),
        signals_(signals),
        purse_(purse),
        service_(service),
        objects_(objects),
        location_(location) {}

 private:
  bool Filter(ContainerActionEntity* request) override {
    return request->hasAddItemToContainer() && !request->isDestroyed();
  }

  // Those that name their slot come first: the rest of an equipped stack must find its own still free.
  void Execute(const std::vector<ContainerActionEntity*>& requests) override {
    for (ContainerActionEntity* request : requests) {
      if (request->addItemToContainer().Data.SlotIndex) CarryOut(*request);
    }
    for (ContainerActionEntity* request : requests) {
      if (!request->isDestroyed()) CarryOut(*request);
    }
  }

  void CarryOut(ContainerActionEntity& request) {
    request.isDestroyed(true);
    GiveTurn(*this, [&] { AddItem(request); });
  }

  void AddItem(ContainerActionEntity& request) {
    const AddItemToContainerData& data = request.addItemToContainer().Data;
    if (data.Count == 0) return;
    const ContainerEntity* container = GetEntityWithUid(containers_, data.ContainerUid);
    if (!container) {
      return types::Log::Error(types::Format("[{0}] No container with uid {1}", "AddItemInContainerSystem",
                                             data.ContainerUid.ToString()));
    }
    if (BecomesBalance(data.ObjectType, *container)) {
      purse_.Credit(data.Count, BalanceSource("AddToInventory", data.Source));
      return request.isSuccess(true);
    }

    // More than once where a saved game has brought more stacks than the container has slots again.
    while (data.MakesRoom && service_.GetFreeSlotIndex(data.ContainerUid) < 0)
      service_.AddNewSlots(data.ContainerUid, 1);
    const AddItemResponse response = service_.AddItem(
        data.ObjectType, data.Count, StackLimitOf(data, objects_), data.ContainerUid, data.SlotIndex);
    if (response.Success) {
      request.isSuccess(true);
      Report(signals_, {data.ObjectType, data.Count, data.Source, nullptr, *container},
             location_.LocationName());
      if (data.SuccessAction) data.SuccessAction(response.CreateOrUpdateItemUid);
    } else {
      if (data.FailAction) data.FailAction();
      signals_.CreateEntity()->AddSignalFailAddItemToContainer(
          {data.ObjectType, data.Count, response.Error, container->isInventory()});
    }
  }

  const ContainerContext& containers_;
  SignalContext& signals_;
  Survival::CoinPurse& purse_;
  IContainerService& service_;
  const IObjectsSettingBase& objects_;
  const ILocationViewHolder& location_;
};

// Empties a craft slot once its item has arrived, and not before.
class CraftItemOverSystem final : public ecs::AReactiveSystemWithPool<ContainerActionEntity> {
 public:
  INJECT(CraftItemOverSystem(ContainerActionContext& requests, CraftSlotContext& slots,
                             CraftStationContext& stations, inject::SignalBus& signalBus))
      : AReactiveSystemWithPool(requests, ContainerActionMatcher::Success().Added()),
        slots_(slots),
        stations_(stations),
        signalBus_(signalBus) {}

 private:
  bool Filter(ContainerActionEntity* request) override {
    return request->hasAddItemToContainer() && request->isSuccess() && request->hasCraftItemOver();
  }

  void Execute(const std::vector<ContainerActionEntity*>& requests) override {
    for (const ContainerActionEntity* request : requests) {
      CraftSlotEntity* slot = GetEntityWithUid(slots_, request->craftItemOver().CraftedSlotUid);
      if (slot && slot->hasObjectType()) Empty(*slot);
    }
  }

  void Empty(CraftSlotEntity& slot) {
    const CraftStationEntity* station = GetEntityWithUid(stations_, slot.inContainer().Uid);
    const Game::Signals::SignalTakeCraftedItem taken{
        .CraftSlotIndex = slot.index().Value,
        .StationType = station ? station->station().Type : Db::Stations::StationType::None,
        .ItemType = slot.objectType().Value,
        .ItemCount = slot.count().Value};
    EmptySlot(slot);
    signalBus_.Fire(taken);
  }

  const CraftSlotContext& slots_;
  const CraftStationContext& stations_;
  inject::SignalBus& signalBus_;
};

// Adds a list of rewards, all of them or none. Its coins go to the player's balance, whatever the container.
class AddAllRewardsInContainerSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(AddAllRewardsInContainerSystem(ActionContext& actions, ContainerItemContext& items,
                                        Survival::CoinPurse& purse, IContainerService& service,
                                        IObjectsSettingBase& objects))
      : ARequestSystem(actions, ActionMatcher::AddAllRewardsInContainer()),
        items_(items),
        purse_(purse),
        service_(service),
        objects_(objects) {}

 private:
  void CarryOut(ActionEntity& request) override {
    const auto& list = request.addAllRewardsInContainer();
    const bool added = AddAll(list.Rewards, list.ContainerUid, list.InSource);
    if (list.ResultAction) list.ResultAction(added);
  }

  bool AddAll(const std::deque<Db::Reward::RewardVo>& rewards, Uid containerUid,
              ItemToContainerSource reason) {
    countsBefore_.clear();
    for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(items_, containerUid)) {
      countsBefore_[stack->uid().Value] = stack->count().Value;
    }

    std::int64_t coins = 0;
    for (const Db::Reward::RewardVo& reward : rewards) {
      if (reward.ObjectType == EObjectType::Coin) {
        coins += reward.Amount;
        continue;
      }
      const int limit = objects_.GetObject(reward.ObjectType).MaxItemCountInSlot;
      if (!service_.AddItem(reward.ObjectType, reward.Amount, limit, containerUid, std::nullopt).Success) {
        Undo(containerUid);
        return false;
      }
    }
    if (coins != 0) purse_.Credit(types::Saturate(coins), BalanceSource("AddToInventory", reason));
    return true;
  }

  void Undo(Uid containerUid) {
    for (ContainerItemEntity* stack : ecs::Copy(GetEntitiesWithInContainer(items_, containerUid))) {
      const auto before = countsBefore_.find(stack->uid().Value);
      if (before == countsBefore_.end()) {
        DestroyStack(*stack);
      } else {
        stack->ReplaceCount(before->second);
      }
    }
  }

  const ContainerItemContext& items_;
  Survival::CoinPurse& purse_;
  IContainerService& service_;
  const IObjectsSettingBase& objects_;
  std::unordered_map<Uid, int> countsBefore_;
};

// --- moving and splitting

// Adds a stack's items to the target, whole or not at all, and asks for their removal from the stack.
class MoveItemToAnotherContainerSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(MoveItemToAnotherContainerSystem(ContainerActionContext& requests, ContainerContext& containers,
                                          ContainerItemContext& items, SignalContext& signals,
                                          Survival::CoinPurse& purse, IContainerService& service,
                                          IObjectsSettingBase& objects, ILocationViewHolder& location))
      : ARequestSystem(requests, ContainerActionMatcher::MoveItemToAnotherContainer()),
        requests_(requests),
        containers_(containers),
        items_(items),
        signals_(signals),
        purse_(purse),
        removals_(requests),
        service_(service),
        objects_(objects),
        location_(location) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    const auto move = request.moveItemToAnotherContainer().Data;
    const ContainerItemEntity* stack = FindStack(items_, move->SourceUid);
    const ContainerEntity* target = GetEntityWithUid(containers_, move->TargetContainerUid);
    if (!stack || !target || stack->inContainer().Uid == move->TargetContainerUid) return;
    // None are left of a stack that an earlier request of this pass has moved.
    const int taken = removals_.UnclaimedOf(*stack);
    if (taken == 0) return;

    const EObjectType kind = stack->objectType().Value;
    const int count =
        kind == EObjectType::Note ? taken : types::Saturate(std::int64_t{taken} * move->Multiplier);
    if (BecomesBalance(kind, *target)) {
      purse_.Credit(count, BalanceSource("MoveToInventory", move->Source));
      return RemoveFromSource(*move, taken);
    }

    const int limit = objects_.GetObject(kind).MaxItemCountInSlot;
    if (!service_.AddItem(kind, count, limit, move->TargetContainerUid, std::nullopt).Success) return;
    RemoveFromSource(*move, taken);
    request.isSuccess(true);
    Report(signals_,
           {kind, count, move->Source, GetEntityWithUid(containers_, move->SourceContainerUid), *target},
           location_.LocationName());
    if (move->SuccessAction) move->SuccessAction();
  }

  void RemoveFromSource(const MoveItemToAnotherContainerData& move, int count) {
    requests_.CreateEntity()->AddRemoveItemFromContainer(move.SourceUid, count, move.SourceContainerUid,
                                                         std::nullopt);
  }

  ContainerActionContext& requests_;
  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  SignalContext& signals_;
  Survival::CoinPurse& purse_;
  WaitingRemovals removals_;
  IContainerService& service_;
  const IObjectsSettingBase& objects_;
  const ILocationViewHolder& location_;
};

// Sends what lay in a chest to the inbox when the chest falls or is smashed.
class EmptyDestroyedChestSystem final : public ADestroyedSystem<GameEntity> {
 public:
  INJECT(EmptyDestroyedChestSystem(GameContext& game, ContainerContext& containers,
                                   ContainerItemContext& items))
      : ADestroyedSystem(game), containers_(containers), items_(items) {}

 private:
  void OnDestroyed(GameEntity& object) override {
    ContainerEntity* storage = object.hasUid() ? GetEntityWithUid(containers_, object.uid().Value) : nullptr;
    if (!storage || storage->isDropContainer()) return;
    MoveToInbox(containers_, items_, *ecs::Copy(GetEntitiesWithInContainer(items_, object.uid().Value)));
    storage->isDestroyed(true);
  }

  const ContainerContext& containers_;
  const ContainerItemContext& items_;
};

// Puts the smaller half of a stack into the lowest free slot, as new items.
class SplitItemInContainerSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(SplitItemInContainerSystem(ContainerActionContext& requests, ContainerContext& containers,
                                    ContainerItemContext& items, SignalContext& signals,
                                    IContainerService& service, IContainerItemFactory& factory,
                                    inject::SignalBus& signalBus))
      : ARequestSystem(requests, ContainerActionMatcher::SplitItemInContainer()),
        containers_(containers),
        items_(items),
        signals_(signals),
        removals_(requests),
        service_(service),
        factory_(factory),
        signalBus_(signalBus) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    const auto [itemUid, containerUid] = request.splitItemInContainer();
    if (!GetEntityWithUid(containers_, containerUid)) return;
    const int slot = service_.GetFreeSlotIndex(containerUid);
    if (slot < 0) return ShowAlert(signalBus_, "No free space");
    ContainerItemEntity* stack = FindStack(items_, itemUid);
    if (!stack) return;

    const EObjectType kind = stack->objectType().Value;
    const int half = std::min(stack->count().Value / 2, removals_.UnclaimedOf(*stack));
    ContainerItemEntity* splitOff = factory_.Create(kind);
    stack->ReplaceCount(stack->count().Value - half);
    splitOff->AddCount(half);
    splitOff->AddIndex(slot);
    splitOff->AddInContainer(containerUid);
    if (stack->hasCapacity()) splitOff->AddCapacity(stack->capacity().Value);
    types::Log::Info(
        types::Format("[SplitItemInContainerSystem] replace index to {0} for item {1}", slot, kind));
    signals_.CreateEntity()->AddSignalSplitItemInContainer({itemUid, containerUid, true});
  }

  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  SignalContext& signals_;
  WaitingRemovals removals_;
  const IContainerService& service_;
  IContainerItemFactory& factory_;
  inject::SignalBus& signalBus_;
};

// --- removing

// Only lowers the count; see DestroyItemInContainerSystem.
class RemoveItemFromContainerSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(RemoveItemFromContainerSystem(ContainerActionContext& requests, ContainerContext& containers,
                                       ContainerItemContext& items, SignalContext& signals))
      : ARequestSystem(requests, ContainerActionMatcher::RemoveItemFromContainer()),
        containers_(containers),
        items_(items),
        signals_(signals) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    const auto removal = request.removeItemFromContainer();
    ContainerItemEntity* stack = FindStack(items_, removal.ItemUid);
    if (!stack) return;

    const EObjectType kind = stack->objectType().Value;
    const int newCount = stack->count().Value - removal.RemovedCount;
    types::Log::Info(types::Format("[RemoveFromContainerSystem] item: {0}, newCount: {1}, removed count: {2}",
                                   kind, newCount, removal.RemovedCount));
    stack->ReplaceCount(std::max(newCount, 0));
    const ContainerEntity* container = GetEntityWithUid(containers_, removal.ContainerUid);
    signals_.CreateEntity()->AddSignalRemoveItemFromContainer(
        {.ObjectType = kind,
         .SourceUid = removal.ItemUid,
         .RemovedCount = removal.RemovedCount,
         .ContainerUid = removal.ContainerUid,
         .IsInventory = container && container->isInventory(),
         .Source = removal.Source});
  }

  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  SignalContext& signals_;
};

class SubtractKeysSystem final : public ARequestSystem<ContainerActionEntity> {
 public:
  INJECT(SubtractKeysSystem(ContainerActionContext& requests, ContainerContext& containers,
                            IContainerService& service))
      : ARequestSystem(requests, ContainerActionMatcher::SubtractKeys()),
        containers_(containers),
        service_(service) {}

 private:
  void CarryOut(ContainerActionEntity& request) override {
    service_.RemoveItem(EObjectType::DropContainerKey, request.subtractKeys().Value,
                        GetInventoryUid(containers_), ItemFromContainerSource::Use);
  }

  const ContainerContext& containers_;
  IContainerService& service_;
};

// Clears away the stacks that have run out, whatever took their items. A door's key slots start empty and
// stay.
class DestroyItemInContainerSystem final : public AAddedSystem<ContainerItemEntity> {
 public:
  INJECT(DestroyItemInContainerSystem(ContainerItemContext& items))
      : AAddedSystem(items, ContainerItemMatcher::Count()) {}

 private:
  bool Filter(ContainerItemEntity* stack) override {
    return stack->hasInContainer() && !stack->isDoorLockSlot() && !stack->isDestroyed() &&
           (!stack->hasCount() || stack->count().Value == 0);
  }
  void OnAdded(ContainerItemEntity& stack) override { DestroyStack(stack); }
};

// The player is overloaded while more than half of the inventory's slots are taken. Slots come and go,
// too.
class PlayerOverloadedSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(PlayerOverloadedSystem(ContainerItemContext& items, ContainerContext& containers, GameContext& game))
      : items_(items), containers_(containers), game_(game) {}

  void Execute() override {
    GameEntity* player = game_.playerEntity();
    const ContainerEntity* inventory = containers_.inventoryEntity();
    if (!player || !inventory) return;
    const auto stacks = GetEntitiesWithInContainer(items_, inventory->uid().Value);
    player->isOverloaded(std::ssize(stacks) > inventory->capacity().Value / 2);
  }

 private:
  const ContainerItemContext& items_;
  const ContainerContext& containers_;
  const GameContext& game_;
};

}  // namespace

void Modules::Inventory::Stacks::RegisterTransferSystems(SystemRegistry& registry) {
  registry.Add<AddItemToInboxSystem, AddItemInContainerSystem, CraftItemOverSystem,
               AddAllRewardsInContainerSystem, MoveItemToAnotherContainerSystem, EmptyDestroyedChestSystem,
               SplitItemInContainerSystem, RemoveItemFromContainerSystem, SubtractKeysSystem,
               DestroyItemInContainerSystem, RemoveItemFromInboxSystem, PlayerOverloadedSystem>();
}
