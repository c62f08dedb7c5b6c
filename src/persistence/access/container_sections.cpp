// The sections of the containers and their stacks.

#include <algorithm>

#include "core/db/items/container_settings.h"
#include "core/db/items/equipment_buffs.h"
#include "core/db/items/objects.h"
#include "core/generated/capacity_component.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/container_id_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "inventory/container_item_factory.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/container_item_matcher.h"
#include "inventory/generated/container_matcher.h"
#include "inventory/generated/in_container_component.h"
#include "persistence/access/entity_access.h"
#include "persistence/access/property_accesses.h"
#include "persistence/access/registration.h"
#include "persistence/general_state.h"
#include "survival/generated/buff_context.h"
#include "survival/worn_slots.h"

namespace Ecs::Access {
namespace {

using namespace ::Generated::Components;
using ::Db::Container::IGlobalContainerSettingsBase;

using InventoryPropertyAccess = ObjectPropertyAccess<ContainerEntity, InventoryState, UidPropertyAccess,
                                                     OwnerPropertyAccess, CapacityPropertyAccess>;

// The player's inventory as one record. It differs from the other single sections in its capacity,
// which is worked out anew at a save instead of being copied from the entity.
class InventoryAccess final : public ASingleEntityAccess<ContainerEntity, InventoryState> {
 public:
  INJECT(InventoryAccess(ContainerContext& containers, const ObjectAccess& objectAccess,
                         const ::Db::Container::IInventorySettingsBase& settings, ContainerItemContext& items,
                         BuffContext& buffs, const ::Db::Equipment::IEquipmentBuffsSettingsBase& buffTable))
      : ASingleEntityAccess(containers, ContainerMatcher::Inventory().NoneOf(ContainerMatcher::Destroyed()),
                            objectAccess),
        containers_(containers),
        settings_(settings),
        items_(items),
        buffs_(buffs),
        buffTable_(buffTable) {}

  void WriteState(InventoryState& record) override {
    // The base call comes first because it fills the record, and it throws when more than one
    // inventory matches. The capacity it copies is only a first value, replaced below.
    ASingleEntityAccess::WriteState(record);
    // Without an inventory the record is still blank here, so no capacity is made up for it. The
    // same holds for an inventory that has no capacity component.
    if (record.Capacity)
      record.Capacity =
          ::Ecs::Buff::Services::InventoryCapacityToSave(containers_, items_, buffs_, buffTable_);
  }

 private:
  // Runs after the record's components are on the entity. The capacity has come from the record by
  // then, so only the settings, the name and the mark are added.
  void OnEntitySetState(ContainerEntity& inventory) override {
    inventory.AddContainerSettings(settings_.ContainerSettings());
    inventory.AddName("inventory");
    // This mark is what the matcher in the constructor looks for; without it a loaded inventory
    // would be left out of the next save.
    inventory.isInventory(true);
  }

  const ContainerContext& containers_;
  const ::Db::Container::IInventorySettingsBase& settings_;
  const ContainerItemContext& items_;
  const BuffContext& buffs_;
  const ::Db::Equipment::IEquipmentBuffsSettingsBase& buffTable_;
};

using EquipmentPropertyAccess =
    ObjectPropertyAccess<ContainerEntity, EquipmentState, UidPropertyAccess, OwnerPropertyAccess>;

// The record holds a uid and an owner, and a load adds no capacity or container settings, unlike
// the other containers here. Destroyed entities are kept out of the group, so they are neither
// saved nor counted when WriteState checks that there is one at most.
class EquipmentAccess final : public ASingleEntityAccess<ContainerEntity, EquipmentState> {
 public:
  INJECT(EquipmentAccess(ContainerContext& containers, const ObjectAccess& objectAccess))
      : ASingleEntityAccess(containers, ContainerMatcher::Equipment().NoneOf(ContainerMatcher::Destroyed()),
                            objectAccess) {}

 private:
  void OnEntitySetState(ContainerEntity& equipment) override {
    equipment.AddName("equipment");
    equipment.isEquipment(true);
  }
};

using InboxPropertyAccess = ObjectPropertyAccess<ContainerEntity, InboxState, UidPropertyAccess,
                                                 OwnerPropertyAccess, CapacityPropertyAccess>;

// Like the inventory, this section takes its capacity from the record, but a save copies the
// component's value unchanged.
class InboxAccess final : public ASingleEntityAccess<ContainerEntity, InboxState> {
 public:
  INJECT(InboxAccess(ContainerContext& containers, const ObjectAccess& objectAccess))
      : ASingleEntityAccess(containers, ContainerMatcher::Inbox().NoneOf(ContainerMatcher::Destroyed()),
                            objectAccess) {}

 private:
  void OnEntitySetState(ContainerEntity& inbox) override {
    // The settings are all defaults, so the slots of a loaded inbox depend on the capacity in its
    // record and not on a table.
    inbox.AddContainerSettings({});
    inbox.AddName("inbox");
    inbox.isInbox(true);
  }
};

// Keeps the capacity component and the settings' StartCapacity equal: 10 slots give 10 in both.
// Use it only for containers whose record holds no capacity, since it adds the component itself.
void GiveSlots(ContainerEntity& container, int capacity) {
  container.AddCapacity(capacity);
  container.AddContainerSettings({.StartCapacity = capacity});
}

using DropContainerPropertyAccess =
    ObjectPropertyAccess<ContainerEntity, DropContainerState, UidPropertyAccess, OwnerPropertyAccess,
                         LockedPropertyAccess, ContainerIDPropertyAccess>;

// Outer drop containers only. Inner ones carry the drop container mark too, so without the
// InnerContainer exclusion they would be saved in both sections and come back twice.
class DropContainerAccess final : public AMultipleEntityAccess<ContainerEntity, DropContainerState> {
 public:
  INJECT(DropContainerAccess(ContainerContext& containers, const ObjectAccess& objectAccess,
                             const IGlobalContainerSettingsBase& settings))
      : AMultipleEntityAccess(containers,
                              ContainerMatcher::DropContainer().NoneOf(ContainerMatcher::InnerContainer(),
                                                                       ContainerMatcher::Destroyed()),
                              objectAccess),
        settings_(settings) {}

 private:
  void OnEntitySetState(ContainerEntity& container) override {
    container.isDropContainer(true);
    // The number of slots is not in the record, so a loaded container gets what the settings say
    // now, even if they said something else at the save.
    GiveSlots(container, settings_.ContainerCapacity());
  }

  const IGlobalContainerSettingsBase& settings_;
};

using InnerDropContainerPropertyAccess =
    ObjectPropertyAccess<ContainerEntity, InnerDropContainerState, UidPropertyAccess, OwnerPropertyAccess,
                         LockedPropertyAccess, ContainerIDPropertyAccess, CoinsPropertyAccess>;

// Inner drop containers have their own section because their records also hold coins and their
// slots come from another setting. The matcher needs just the InnerContainer mark, which is the
// one that the outer section excludes.
class InnerDropContainerAccess final
    : public AMultipleEntityAccess<ContainerEntity, InnerDropContainerState> {
 public:
  INJECT(InnerDropContainerAccess(ContainerContext& containers, const ObjectAccess& objectAccess,
                                  const IGlobalContainerSettingsBase& settings))
      : AMultipleEntityAccess(containers,
                              ContainerMatcher::InnerContainer().NoneOf(ContainerMatcher::Destroyed()),
                              objectAccess),
        settings_(settings) {}

 private:
  void OnEntitySetState(ContainerEntity& container) override {
    // Both marks are needed. The first makes it a drop container like the outer ones; the second
    // brings it into this section at the next save and keeps it out of the outer one.
    container.isDropContainer(true);
    container.isInnerContainer(true);
    GiveSlots(container, settings_.InnerContainerCapacity());
  }

  const IGlobalContainerSettingsBase& settings_;
};

using ContainerItemPropertyAccess =
    ObjectPropertyAccess<ContainerItemEntity, ContainerItemState, UidPropertyAccess, ObjectTypePropertyAccess,
                         InContainerPropertyAccess, CountPropertyAccess, IndexPropertyAccess,
                         DurabilityPropertyAccess>;

// The stacks of all containers in one list; a stack names its container by the uid in InContainer.
// Any item entity with an object type that is not destroyed is saved.
class ContainerItemAccess final : public AMultipleEntityAccess<ContainerItemEntity, ContainerItemState> {
 public:
  INJECT(ContainerItemAccess(ContainerItemContext& items, const ObjectAccess& objectAccess,
                             const ::Db::Objects::IObjectsSettingBase& objects,
                             ::Game::Models::Container::IContainerItemFactory& factory))
      : AMultipleEntityAccess(items,
                              ContainerItemMatcher::ObjectType().NoneOf(ContainerItemMatcher::Destroyed()),
                              objectAccess),
        objects_(objects),
        factory_(factory) {}

 private:
  // The base class calls this after it has made every stack of the section, with the record's
  // components in place. The capacity is the larger of the table's limit and the saved count: a
  // limit of 20 with a count of 35 gives 35, while a count of 5, or none, gives 20.
  void OnEntitySetState(ContainerItemEntity& stack) override {
    // The settings are looked up by the object type from the record, so a stack's record has to
    // hold one.
    const auto& settings = objects_.GetObject(stack.objectType().Value);
    factory_.InitializeEntity(stack, settings);
    // A stack may have been made with a higher limit than the table's.
    stack.AddCapacity(std::max(settings.MaxItemCountInSlot, stack.hasCount() ? stack.count().Value : 0));
  }

  const ::Db::Objects::IObjectsSettingBase& objects_;
  ::Game::Models::Container::IContainerItemFactory& factory_;
};

}  // namespace
}  // namespace Ecs::Access

void Modules::Persistence::Access::BindContainerSections(inject::Container& container) {
  using namespace Ecs::Access;
  // These copy single records. The accesses bound below take them in their constructors as
  // ObjectAccess, so a section needs an entry in both lists.
  container
      .BindInterfaces<InventoryPropertyAccess, EquipmentPropertyAccess, InboxPropertyAccess,
                      DropContainerPropertyAccess, InnerDropContainerPropertyAccess,
                      ContainerItemPropertyAccess>()
      .Single();
  // Bound by interface, which is how GeneralStateAccess finds them: it asks for the IAccess of a
  // section's type. A new section has to be added here to be copied.
  container
      .BindInterfaces<InventoryAccess, EquipmentAccess, InboxAccess, DropContainerAccess,
                      InnerDropContainerAccess, ContainerItemAccess>()
      .Single();
}
