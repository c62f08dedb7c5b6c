// What worn and held things do for the player.

#include "core/db/items/equipment_buffs.h"

#include <algorithm>
#include <span>
#include <utility>

#include "actions/action_requests.h"
#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/container_item_matcher.h"
#include "survival/attribute_requests.h"
#include "survival/buff_model.h"
#include "survival/buffs/apply_or_remove_buff_service.h"
#include "survival/buffs/registration.h"
#include "survival/equipment_buff_handler.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_model_component.h"
#include "survival/worn_slots.h"

namespace Ecs::Buff::Services {
namespace {

using namespace Db::Equipment::Vo;
using namespace ::Game::Models::Buffs;
using Db::Equipment::IEquipmentBuffsSettingsBase;

// --- what each kind of record does

template <class Record>
class AEquipmentBuffHandler : public Implements<IEquipmentBuffHandler> {
 public:
  // Each handler is offered records of all kinds, and the cast picks out its own; the rest are
  // passed over silently. The service gets a function instead of a finished model, so a model is
  // built only if it asks for one. That function borrows the locals of this call and must not be
  // kept beyond it.
  void TryApply(const AEquipmentBuff& buff) final {
    const auto* const record = dynamic_cast<const Record*>(&buff);
    const AttributeEntity* const player = attributes_.playerEntity();
    if (!record || !player) return;
    service_.TryApplyBuff(*player, buff.name, [&] { return CreateBuff(*record, player->uid().Value); });
  }
  // Goes by the record's type and name alone, so unlike TryApply it works without a player.
  void TryRemove(const AEquipmentBuff& buff) final {
    if (dynamic_cast<const Record*>(&buff)) service_.TryRemoveBuff(buff.name);
  }

 protected:
  AEquipmentBuffHandler(IApplyOrRemoveBuffService& service, AttributeContext& attributes)
      : service_(service), attributes_(attributes) {}

  // Called from within TryApply, so the record is of the right kind and the player exists. Has to
  // return a new model, since the actions set on it belong to one run of the buff.
  virtual std::shared_ptr<BuffModel> CreateBuff(const Record& record, Uid player) const = 0;

 private:
  IApplyOrRemoveBuffService& service_;
  AttributeContext& attributes_;
};

// For a buff that asks for a change when it starts, and for the opposite when it ends.
template <class Record, float Record::*delta, void (*change)(AttributeActionContext&, Uid, float)>
class RequestingBuffHandler final : public AEquipmentBuffHandler<Record> {
 public:
  INJECT(RequestingBuffHandler(IApplyOrRemoveBuffService& service, AttributeContext& attributes,
                               AttributeActionContext& requests))
      : AEquipmentBuffHandler<Record>(service, attributes), requests_(requests) {}

 private:
  // Both actions come from one number: a record with 5 asks for +5 at the start and -5 at the end.
  // The amount and the player's uid are copied into the actions, so a later change to the record
  // cannot unbalance the pair. The uid passed to the action is ignored in favour of the copied
  // one.
  std::shared_ptr<BuffModel> CreateBuff(const Record& record, Uid player) const override {
    const auto askFor = [&](float amount) {
      return [&requests = requests_, player, amount](Uid) { change(requests, player, amount); };
    };
    auto model = MakeEndlessBuff(record.name);
    model->ApplyAction = askFor(record.*delta);
    model->RemoveAction = askFor(-(record.*delta));
    return model;
  }

  AttributeActionContext& requests_;
};

// Both are without effect: the player's armour has a maximum of 0, and no rule reads the other request.
using DamageProtectionBuffHandler =
    RequestingBuffHandler<DamageProtectionEquipmentBuff, &DamageProtectionEquipmentBuff::armorDelta,
                          AttributeAction::ChangeArmor>;
using StaminaRegenerationBuffHandler =
    RequestingBuffHandler<StaminaRegEquipmentBuff, &StaminaRegEquipmentBuff::delta,
                          AttributeAction::ChangeStaminaRegeneration>;

class StealthBuffHandler final : public AEquipmentBuffHandler<StealthEquipmentBuff> {
 public:
  INJECT(StealthBuffHandler(IApplyOrRemoveBuffService& service, AttributeContext& attributes,
                            ActionContext& actions))
      : AEquipmentBuffHandler(service, attributes), actions_(actions) {}

 private:
  std::shared_ptr<BuffModel> CreateBuff(const StealthEquipmentBuff& record, Uid) const override {
    auto model = MakeEndlessBuff<StealthBuffModel>(record.name);
    // The amount travels in the model, not in a request. The start and the end ask for the same
    // recalculation, which is why one action serves for both.
    model->ChangeDelta = record.delta;
    model->ApplyAction = [&actions = actions_](Uid) { Action::RecalculateStealth(actions); };
    model->RemoveAction = model->ApplyAction;
    return model;
  }

  ActionContext& actions_;
};

// Remembers how many slots the buff has given, so that its end takes back that number. The type
// also lets InventoryCapacityToSave pick these buffs out from all others.
struct IncreaseCapacityBuffModel final : BuffModel {
  // 0 before it has started and after it has ended.
  int LentSlots = 0;
};

// Whatever lies in slots that go stays there.
void ChangeInventoryCapacity(const ContainerContext& containers, int slots) {
  // Adds to the present capacity, and a negative number takes away: 20 with -5 becomes 15. Nothing
  // holds the result above 0, so callers must take back no more than was given. For 0 the
  // component is not replaced at all, which spares those who react to it a change that is none.
  ContainerEntity* const inventory = containers.inventoryEntity();
  if (inventory && slots != 0) inventory->ReplaceCapacity(inventory->capacity().Value + slots);
}

class IncreaseCapacityBuffHandler final : public AEquipmentBuffHandler<IncreaseCapacityEquipmentBuff> {
 public:
  INJECT(IncreaseCapacityBuffHandler(IApplyOrRemoveBuffService& service, AttributeContext& attributes,
                                     ContainerContext& containers))
      : AEquipmentBuffHandler(service, attributes), containers_(containers) {}

 private:
  // The actions refer to LentSlots inside the model that stores them. Holding the shared pointer
  // instead would make the model own itself, and it would never be freed. The reference is good
  // for as long as this very model lives; a copy of the model would still write to the original.
  std::shared_ptr<BuffModel> CreateBuff(const IncreaseCapacityEquipmentBuff& record, Uid) const override {
    auto model = MakeEndlessBuff<IncreaseCapacityBuffModel>(record.name);
    model->ApplyAction = [&containers = containers_, &lent = model->LentSlots,
                          slots = record.additionalSlots](Uid) {
      lent = slots;
      ChangeInventoryCapacity(containers, slots);
    };
    model->RemoveAction = [&containers = containers_, &lent = model->LentSlots](Uid) {
      // Reads the number and sets it to 0 in one step, so ending twice does no harm: with 5 lent,
      // the first call takes 5 slots away and the second takes 0.
      ChangeInventoryCapacity(containers, -std::exchange(lent, 0));
    };
    return model;
  }

  ContainerContext& containers_;
};

// --- which records count

// The records of several items; of those that share a name, the first.
class DistinctBuffs {
 public:
  // Keeps the table by reference and later points at the records in it, so the table must outlive
  // this object.
  explicit DistinctBuffs(const IEquipmentBuffsSettingsBase& table) : table_(table) {}

  // Those of the stack's records that are new, until the next call.
  std::span<const AEquipmentBuff* const> Add(const ContainerItemEntity& stack) {
    // What is known before the stack is added marks where the result starts. With three records
    // known and a stack that brings one old name and one new, the result is the single record at
    // index 3. The next call may move the vector's storage, which is why the span must not be
    // kept.
    const std::size_t known = records_.size();
    if (const EquipmentBuffs* buffs = table_.TryGet(stack.objectType().Value)) {
      for (const auto& buff : *buffs) {
        // Also compares with records added a moment ago from the same stack, so a name repeated
        // within one stack counts once as well.
        if (!std::ranges::count(records_, buff->name, &AEquipmentBuff::name)) records_.push_back(buff.get());
      }
    }
    return std::span(records_).subspan(known);
  }
  void Clear() { records_.clear(); }

 private:
  const IEquipmentBuffsSettingsBase& table_;
  std::vector<const AEquipmentBuff*> records_;
};

// Counts from the table and the worn stacks, not from running buffs, so it tells what the slots
// will be once those buffs have started. Two worn packs whose records share a name and give 10
// slots each count as 10, not 20.
int SlotsOfEquipment(const ContainerContext& containers, const ContainerItemContext& items,
                     const IEquipmentBuffsSettingsBase& table) {
  const ContainerEntity* const equipment = containers.equipmentEntity();
  if (!equipment) return 0;
  DistinctBuffs buffs(table);
  int slots = 0;
  for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(items, equipment->uid().Value)) {
    // A stack without a type cannot be looked up in the table, and a destroyed one is on its way
    // out though it still lies in the container.
    if (!stack->hasObjectType() || stack->isDestroyed()) continue;
    for (const AEquipmentBuff* buff : buffs.Add(*stack)) {
      if (auto* pockets = dynamic_cast<const IncreaseCapacityEquipmentBuff*>(buff))
        slots += pockets->additionalSlots;
    }
  }
  return slots;
}

// --- the systems

// Hands each name on once in a pass: the service would not see that it has just been asked for.
class AEquipmentBuffSystem : public ecs::AReactiveSystemWithPool<ContainerItemEntity> {
 protected:
  AEquipmentBuffSystem(ContainerItemContext& items, const ecs::Trigger<ContainerItemEntity>& trigger,
                       const IEquipmentBuffsSettingsBase& table, std::vector<IEquipmentBuffHandler*> handlers)
      : AReactiveSystemWithPool(items, trigger), buffs_(table), handlers_(std::move(handlers)) {}

  // Called once for each pairing of a handler with a new record; the handler itself decides
  // whether the record is its kind.
  virtual void Handle(IEquipmentBuffHandler& handler, const AEquipmentBuff& equipmentBuff) = 0;

 private:
  void Execute(const std::vector<ContainerItemEntity*>& stacks) final {
    // The names are forgotten at the start of each pass; otherwise a buff could be put on or taken
    // off only once in the whole game.
    buffs_.Clear();
    for (const ContainerItemEntity* stack : stacks) {
      // Must stay outside the loop over the handlers. A second Add for the same stack would find
      // all its names known and give the next handler an empty span.
      const auto records = buffs_.Add(*stack);
      for (IEquipmentBuffHandler* handler : handlers_) {
        for (const AEquipmentBuff* record : records) Handle(*handler, *record);
      }
    }
  }

  DistinctBuffs buffs_;
  std::vector<IEquipmentBuffHandler*> handlers_;
};

// Reacts to stacks that lose their equipped mark and asks for the end of their buffs.
class UnequippedBuffSystem final : public AEquipmentBuffSystem {
 public:
  INJECT(UnequippedBuffSystem(ContainerItemContext& items, const IEquipmentBuffsSettingsBase& table,
                              std::vector<IEquipmentBuffHandler*> handlers))
      : AEquipmentBuffSystem(items, ContainerItemMatcher::Equipped().Removed(), table, std::move(handlers)) {}

 private:
  bool Filter(ContainerItemEntity* stack) override {
    // Looks at the mark again, because a stack may have been put back on between the change and
    // this pass. Destroyed stacks are left out; EndEquipmentBuffs can do the same work from the
    // object type alone.
    return stack->hasObjectType() && !stack->isEquipped() && !stack->isDestroyed();
  }
  void Handle(IEquipmentBuffHandler& handler, const AEquipmentBuff& equipmentBuff) override {
    handler.TryRemove(equipmentBuff);
  }
};

class EquippedBuffSystem final : public Extends<AEquipmentBuffSystem, ecs::IInitializeSystem> {
 public:
  INJECT(EquippedBuffSystem(ContainerItemContext& items, ContainerContext& containers, GameContext& game,
                            const IEquipmentBuffsSettingsBase& table,
                            std::vector<IEquipmentBuffHandler*> handlers))
      : Extends(items, ContainerItemMatcher::Equipped().Added(), table, std::move(handlers)),
        items_(items),
        containers_(containers),
        game_(game),
        table_(table) {}

  // A saved capacity includes the slots of what was worn, which is about to be put on again.
  void Initialize() override {
    // Takes off what the buffs will add again. A saved capacity of 30 with a worn pack of 10 goes
    // down to 20, and the starting buff brings it back to 30. Without this step each load would
    // add another 10. A new game has no such slots in its capacity, hence the condition.
    if (game_.isGameLoaded())
      ChangeInventoryCapacity(containers_, -SlotsOfEquipment(containers_, items_, table_));
  }

 private:
  bool Filter(ContainerItemEntity* stack) override {
    // A stack that has run out goes later in this frame, before there would be a buff to end with it.
    const bool hasRunOut = stack->hasCount() && stack->count().Value == 0;
    // A stack without a count never counts as run out, so single things that carry no count
    // component still get their buffs.
    return stack->hasObjectType() && stack->isEquipped() && !stack->isDestroyed() && !hasRunOut;
  }
  void Handle(IEquipmentBuffHandler& handler, const AEquipmentBuff& equipmentBuff) override {
    handler.TryApply(equipmentBuff);
  }

  ContainerItemContext& items_;
  ContainerContext& containers_;
  GameContext& game_;
  const IEquipmentBuffsSettingsBase& table_;
};

}  // namespace

// Needs only the type, so a caller can use it when the stack is no longer at hand. Handlers pass
// over records of other kinds, so it is enough to offer them everything.
void EndEquipmentBuffs(const IEquipmentBuffsSettingsBase& table,
                       const std::vector<IEquipmentBuffHandler*>& handlers, Db::EObjectType type) {
  const EquipmentBuffs* const buffs = table.TryGet(type);
  if (!buffs) return;
  for (IEquipmentBuffHandler* handler : handlers) {
    for (const auto& buff : *buffs) handler->TryRemove(*buff);
  }
}

// Saves the capacity as if the buffs already matched what is worn, which is what Initialize
// expects to subtract from. The inventory must exist. With 20 slots of its own and a running pack
// buff of 10 it gives 30 - 10 + 10 = 30. If the pack came off but its buff has not ended, it gives
// 30 - 10 + 0 = 20; if it was put on but the buff has not started, 20 - 0 + 10 = 30.
int InventoryCapacityToSave(const ContainerContext& containers, const ContainerItemContext& items,
                            const BuffContext& buffs, const IEquipmentBuffsSettingsBase& table) {
  int capacity = containers.inventoryEntity()->capacity().Value;
  for (const BuffEntity* buff : buffs.entities()) {
    const auto* const pockets = dynamic_cast<const IncreaseCapacityBuffModel*>(buff->buffModel().Value.get());
    if (pockets) capacity -= pockets->LentSlots;
  }
  return capacity + SlotsOfEquipment(containers, items, table);
}

}  // namespace Ecs::Buff::Services

namespace Survival {

using namespace Ecs::Buff::Services;

}  // namespace Survival

// The systems receive these handlers as a list of IEquipmentBuffHandler, so a new kind of record
// needs its handler named here, or it is passed over without a word. The handlers hold nothing but
// references, so several instances of one behave alike.
void Modules::Survival::Buffs::BindEquipmentHandlers(inject::Container& container) {
  using namespace ::Survival;
  container
      .BindInterfaces<DamageProtectionBuffHandler, StaminaRegenerationBuffHandler, StealthBuffHandler,
                      IncreaseCapacityBuffHandler>()
      .Transient();
}

void Modules::Survival::Buffs::RegisterEquipmentSystems(SystemRegistry& registry) {
  using namespace ::Survival;
  // The removing system is named first, so that a change of equipment asks for the end of old
  // buffs before it asks for new ones.
  registry.Add<UnequippedBuffSystem, EquippedBuffSystem>();
}
