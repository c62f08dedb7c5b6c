// Which entities each section of a snapshot holds, and what they get back at a load besides their records.

#include <algorithm>
#include <tuple>

#include "core/db/container_settings.h"
#include "core/db/equipment_buffs.h"
#include "core/db/location.h"
#include "core/db/objects.h"
#include "core/generated/capacity_component.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/container_id_component.h"
#include "game_model/generated/container_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/initial_position_component.h"
#include "game_model/generated/keys_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_item_factory.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/container_item_matcher.h"
#include "inventory/generated/container_matcher.h"
#include "inventory/generated/in_container_component.h"
#include "persistence/access/entity_access.h"
#include "persistence/access/property_accesses.h"
#include "persistence/general_state_pool.h"
#include "persistence/module.h"
#include "presentation/location_view_holder.h"
#include "survival/buffs/worn_slots.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/attribute_matcher.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/experience_component.h"
#include "survival/generated/health_component.h"
#include "survival/generated/hunger_component.h"
#include "survival/generated/oxygen_component.h"
#include "survival/generated/skill_context.h"
#include "survival/generated/skill_matcher.h"
#include "survival/generated/skill_points_component.h"
#include "survival/generated/stamina_component.h"
#include "survival/generated/stamina_skill_points_component.h"
#include "survival/generated/stealth_skill_points_component.h"
#include "survival/generated/strength_skill_points_component.h"
#include "survival/generated/thirst_component.h"
#include "survival/generated/vitality_skill_points_component.h"
#include "world/generated/environment_context.h"
#include "world/generated/environment_matcher.h"
#include "world/generated/time_total_seconds_component.h"

namespace Ecs::Access {
namespace {

using namespace ::Generated::Components;
using ::Db::EObjectType;
using ::Db::Container::IGlobalContainerSettingsBase;
using ::Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;

// --- containers and their stacks

using InventoryPropertyAccess = ObjectPropertyAccess<ContainerEntity, InventoryState, UidPropertyAccess,
                                                     OwnerPropertyAccess, CapacityPropertyAccess>;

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
    ASingleEntityAccess::WriteState(record);
    if (record.Capacity)
      record.Capacity =
          ::Ecs::Buff::Services::InventoryCapacityToSave(containers_, items_, buffs_, buffTable_);
  }

 private:
  void OnEntitySetState(ContainerEntity& inventory) override {
    inventory.AddContainerSettings(settings_.ContainerSettings());
    inventory.AddName("inventory");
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

class InboxAccess final : public ASingleEntityAccess<ContainerEntity, InboxState> {
 public:
  INJECT(InboxAccess(ContainerContext& containers, const ObjectAccess& objectAccess))
      : ASingleEntityAccess(containers, ContainerMatcher::Inbox().NoneOf(ContainerMatcher::Destroyed()),
                            objectAccess) {}

 private:
  void OnEntitySetState(ContainerEntity& inbox) override {
    inbox.AddContainerSettings({});
    inbox.AddName("inbox");
    inbox.isInbox(true);
  }
};

void GiveSlots(ContainerEntity& container, int capacity) {
  container.AddCapacity(capacity);
  container.AddContainerSettings({.StartCapacity = capacity});
}

using DropContainerPropertyAccess =
    ObjectPropertyAccess<ContainerEntity, DropContainerState, UidPropertyAccess, OwnerPropertyAccess,
                         LockedPropertyAccess, ContainerIDPropertyAccess>;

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
    GiveSlots(container, settings_.ContainerCapacity());
  }

  const IGlobalContainerSettingsBase& settings_;
};

using InnerDropContainerPropertyAccess =
    ObjectPropertyAccess<ContainerEntity, InnerDropContainerState, UidPropertyAccess, OwnerPropertyAccess,
                         LockedPropertyAccess, ContainerIDPropertyAccess, CoinsPropertyAccess>;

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
  void OnEntitySetState(ContainerItemEntity& stack) override {
    const auto& settings = objects_.GetObject(stack.objectType().Value);
    factory_.InitializeEntity(stack, settings);
    // A stack may have been made with a higher limit than the table's.
    stack.AddCapacity(std::max(settings.MaxItemCountInSlot, stack.hasCount() ? stack.count().Value : 0));
  }

  const ::Db::Objects::IObjectsSettingBase& objects_;
  ::Game::Models::Container::IContainerItemFactory& factory_;
};

// --- the player and the clock

using PlayerAttributePropertyAccess =
    ObjectPropertyAccess<AttributeEntity, PlayerAttributeState, HealthPropertyAccess, ThirstPropertyAccess,
                         HungerPropertyAccess, OxygenPropertyAccess, StaminaPropertyAccess,
                         CoinsPropertyAccess>;

class PlayerAttributeAccess final : public ASingleEntityAccess<AttributeEntity, PlayerAttributeState> {
 public:
  INJECT(PlayerAttributeAccess(AttributeContext& attributes, const ObjectAccess& objectAccess))
      : ASingleEntityAccess(attributes, AttributeMatcher::Player().NoneOf(AttributeMatcher::Destroyed()),
                            objectAccess) {}

 private:
  void OnEntitySetState(AttributeEntity& player) override {
    player.isPlayer(true);
    player.isLoaded(true);
  }
};

using EnvironmentPropertyAccess =
    ObjectPropertyAccess<EnvironmentEntity, EnvironmentState, TimeTotalSecondsPropertyAccess>;

class EnvironmentAccess final : public ASingleEntityAccess<EnvironmentEntity, EnvironmentState> {
 public:
  INJECT(EnvironmentAccess(EnvironmentContext& environment, const ObjectAccess& objectAccess))
      : ASingleEntityAccess(environment,
                            EnvironmentMatcher::Environment().NoneOf(EnvironmentMatcher::Destroyed()),
                            objectAccess) {}

 private:
  void OnEntitySetState(EnvironmentEntity& environment) override {
    environment.isEnvironment(true);
    environment.isLoaded(true);
  }
};

using SkillPropertyAccess =
    ObjectPropertyAccess<SkillEntity, SkillState, UidPropertyAccess, SkillPointsPropertyAccess,
                         StaminaSkillPointsPropertyAccess, StealthSkillPointsPropertyAccess,
                         StrengthSkillPointsPropertyAccess, VitalitySkillPointsPropertyAccess,
                         ExperiencePropertyAccess>;

class SkillAccess final : public ASingleEntityAccess<SkillEntity, SkillState> {
 public:
  INJECT(SkillAccess(SkillContext& skills, const ObjectAccess& objectAccess))
      : ASingleEntityAccess(skills, SkillMatcher::Player().NoneOf(SkillMatcher::Destroyed()), objectAccess) {}

 private:
  void OnEntitySetState(SkillEntity& progress) override {
    progress.isPlayer(true);
    progress.isLoaded(true);
    progress.AddLevel(0);
  }
};

// --- the world

using DoorPropertyAccess = ObjectPropertyAccess<GameEntity, DoorState, UidPropertyAccess, IndexPropertyAccess,
                                                OpenedPropertyAccess, LockedPropertyAccess>;

class DoorAccess final : public AMultipleEntityAccess<GameEntity, DoorState> {
 public:
  INJECT(DoorAccess(GameContext& game, const ObjectAccess& objectAccess))
      : AMultipleEntityAccess(game, GameMatcher::Door().NoneOf(GameMatcher::Destroyed()), objectAccess) {}

 private:
  void OnEntitySetState(GameEntity& door) override {
    door.isDoor(true);
    door.AddObjectType(EObjectType::Door);
    door.isCanBeInteracted(true);
  }
};

using GameDropContainerPropertyAccess =
    ObjectPropertyAccess<GameEntity, GameDropContainerState, UidPropertyAccess, OwnerPropertyAccess,
                         ContainerIDPropertyAccess, ContainerTypePropertyAccess, KeysPropertyAccess,
                         PositionPropertyAccess, RotationPropertyAccess, LockedPropertyAccess,
                         IndexPropertyAccess, InspectedPropertyAccess>;

class GameDropContainerAccess final : public AMultipleEntityAccess<GameEntity, GameDropContainerState> {
 public:
  INJECT(GameDropContainerAccess(GameContext& game, const ObjectAccess& objectAccess))
      : AMultipleEntityAccess(game, GameMatcher::DropContainer().NoneOf(GameMatcher::Destroyed()),
                              objectAccess) {}

 private:
  void OnEntitySetState(GameEntity& container) override {
    container.isDropContainer(true);
    container.isCanBeInteracted(true);
    container.AddObjectType(EObjectType::DropContainer);
    // The views of simple ones stand in the location's scene.
    container.isInstantiate(container.containerType().Value !=
                            ::Db::DropContainer::EDropContainerType::Simple);
  }
};

// The location has no entity yet, so the owner is not the Uid that it is about to get.
void PutInLocation(GameEntity& object, const ILocationViewHolder& location) {
  object.AddOwner(location.LocationUid());
  object.isInstantiate(true);
  object.isCanBeInteracted(true);
}

using LootPropertyAccess =
    ObjectPropertyAccess<GameEntity, LootState, UidPropertyAccess, ObjectTypePropertyAccess,
                         PositionPropertyAccess, RotationPropertyAccess>;

class LootAccess final : public AMultipleEntityAccess<GameEntity, LootState> {
 public:
  INJECT(LootAccess(GameContext& game, const ObjectAccess& objectAccess, const ILocationViewHolder& location))
      : AMultipleEntityAccess(game, GameMatcher::Loot().NoneOf(GameMatcher::Destroyed()), objectAccess),
        location_(location) {}

 private:
  void OnEntitySetState(GameEntity& loot) override {
    loot.isLoot(true);
    PutInLocation(loot, location_);
  }

  const ILocationViewHolder& location_;
};

using GameResourcePropertyAccess =
    ObjectPropertyAccess<GameEntity, ResourceState, UidPropertyAccess, ObjectTypePropertyAccess,
                         PositionPropertyAccess, RotationPropertyAccess, DurabilityPropertyAccess,
                         CountdownPropertyAccess, InitialPositionPropertyAccess>;

class ResourceAccess final : public AMultipleEntityAccess<GameEntity, ResourceState> {
 public:
  INJECT(ResourceAccess(GameContext& game, const ObjectAccess& objectAccess,
                        const ILocationViewHolder& location,
                        const ::Db::Location::ILocationSettingsBase& settings))
      : AMultipleEntityAccess(game, GameMatcher::Resource().NoneOf(GameMatcher::Destroyed()), objectAccess),
        location_(location),
        settings_(settings) {}

 private:
  void OnEntitySetState(GameEntity& resource) override {
    resource.isResource(true);
    resource.isLoaded(true);
    resource.AddRespawnTime(
        settings_.GetResourceSettings(location_.LocationType(), resource.objectType().Value).respawnTime);
    PutInLocation(resource, location_);
  }

  const ILocationViewHolder& location_;
  const ::Db::Location::ILocationSettingsBase& settings_;
};

// --- the whole

// Has each section copied by the access that is bound for its type.
class GeneralStateAccess final : public Extends<inject::Injected, IAccess<GeneralState>> {
 public:
  void Inject(inject::Container& container) override {
    std::apply([&](auto&... sections) { container.Fill(sections...); }, sections_);
  }

  void ReadState(const GeneralState& state) override {
    ForEachSection(
        state, [this]<class T>(const T& section) { std::get<IAccess<T>*>(sections_)->ReadState(section); });
  }
  void WriteState(GeneralState& state) override {
    ForEachSection(state,
                   [this]<class T>(T& section) { std::get<IAccess<T>*>(sections_)->WriteState(section); });
  }

 private:
  template <class... Sections>
  using AccessesOf = std::tuple<IAccess<Sections>*...>;

  AccessesOf<InventoryState, EquipmentState, InboxState, std::vector<DropContainerState>,
             std::vector<InnerDropContainerState>, PlayerAttributeState, std::vector<ContainerItemState>,
             EnvironmentState, SkillState, std::vector<DoorState>, std::vector<GameDropContainerState>,
             std::vector<LootState>, std::vector<ResourceState>>
      sections_;
};

}  // namespace
}  // namespace Ecs::Access

void Modules::Persistence::BindAccess(inject::Container& container) {
  using namespace Ecs::Access;
  container
      .BindInterfaces<InventoryPropertyAccess, EquipmentPropertyAccess, InboxPropertyAccess,
                      DropContainerPropertyAccess, InnerDropContainerPropertyAccess,
                      PlayerAttributePropertyAccess, ContainerItemPropertyAccess, EnvironmentPropertyAccess,
                      SkillPropertyAccess, DoorPropertyAccess, GameDropContainerPropertyAccess,
                      LootPropertyAccess, GameResourcePropertyAccess>()
      .Single();
  container
      .BindInterfaces<InventoryAccess, EquipmentAccess, InboxAccess, DropContainerAccess,
                      InnerDropContainerAccess, PlayerAttributeAccess, ContainerItemAccess, EnvironmentAccess,
                      SkillAccess, DoorAccess, GameDropContainerAccess, LootAccess, ResourceAccess,
                      GeneralStateAccess>()
      .Single();
  inject::BindPool<GeneralStatePool>(container);
}
