#include "inventory/stacks/item_services.h"

#include "core/uid_generator.h"
#include "crafting/generated/craft_station_context.h"
#include "crafting/generated/craft_station_matcher.h"
#include "inventory/container_entities.h"
#include "inventory/stacks.h"

namespace Game::Models::Container::Impl {

using ::Db::EObjectType;
using ::Db::Objects::ObjectGroupType;
using ::Db::Objects::Vo::ObjectSettingVo;

ContainerItemEntity* ContainerItemFactory::Create(EObjectType type) {
  const ObjectSettingVo& settings = objects_.GetObject(type);
  ContainerItemEntity* entity = items_.CreateEntity();
  entity->AddUid(UidGenerator::Next());
  entity->AddObjectType(type);
  try {
    InitializeEntity(*entity, settings);
  } catch (...) {
    entity->Destroy();  // or it would be saved, as a stack that lies nowhere
    throw;
  }
  if (settings.Durability > 0) entity->AddDurability(static_cast<float>(settings.Durability));
  return entity;
}

void ContainerItemFactory::InitializeEntity(ContainerItemEntity& entity, const ObjectSettingVo& settings) {
  InitGroup(entity, settings.ObjectGroup);
  if (settings.EquipmentType != ::Db::Objects::EEquipmentType::None)
    entity.AddEquippable(settings.EquipmentType);
  if (settings.Durability > 0) entity.AddMaxDurability(static_cast<float>(settings.Durability));
  if (weapons_.IsWeapon(settings.type)) entity.AddWeapon(&weapons_.Get(settings.type));
}

void ContainerItemFactory::InitGroup(ContainerItemEntity& entity, ObjectGroupType group) const {
  switch (group) {
    case ObjectGroupType::Item:
      return;
    case ObjectGroupType::Resource:
      return entity.isResource(true);
    case ObjectGroupType::Consumable:
      return InitConsumable(entity);
    case ObjectGroupType::Structure:
      return entity.isFurniture(true);
    case ObjectGroupType::Station:
      return InitStation(entity);
    case ObjectGroupType::Tool:
      return entity.isTool(true);
    case ObjectGroupType::Container:
      break;
  }
  types::ThrowUnhandled(group);
}

void ContainerItemFactory::InitConsumable(ContainerItemEntity& entity) const {
  entity.isConsumable(true);
  const auto& consumable = consumables_.GetConsumable(entity.objectType().Value);
  if (consumable.Health > 0) entity.AddHealth(consumable.Health);
  if (consumable.Hunger > 0) entity.AddHunger(consumable.Hunger);
  if (consumable.Thirst > 0) entity.AddThirst(consumable.Thirst);
  if (consumable.Stamina > 0) entity.AddStamina(consumable.Stamina);
}

void ContainerItemFactory::InitStation(ContainerItemEntity& entity) const {
  const auto& station = stations_.GetStationSetting(entity.objectType().Value);
  entity.isFurniture(true);
  entity.AddStation(station.StationType);
}

ContainerItemService::ContainerItemService(ContainerItemContext& items, ContainerContext& containers,
                                           CraftStationContext& stations)
    : items_(items),
      containers_(containers),
      stations_(stations.GetGroup(CraftStationMatcher::Station().NoneOf(CraftStationMatcher::Destroyed()))) {}

ContainerItemEntity* ContainerItemService::GetFirstItemFromInventoryOrChests(EObjectType objectType) const {
  if (auto* stack = GetFirstItemFromContainer(objectType, GetInventoryUid(containers_))) return stack;
  for (const CraftStationEntity* station : stations_) {
    if (auto* stack = GetFirstItemFromContainer(objectType, station->uid().Value)) return stack;
  }
  return nullptr;
}

ContainerItemEntity* ContainerItemService::GetFirstItemFromContainer(EObjectType objectType,
                                                                     Uid containerUid) const {
  return FindStackOfKind(items_, containerUid, objectType);
}

}  // namespace Game::Models::Container::Impl
