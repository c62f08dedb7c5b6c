#pragma once

#include "core/db/items/objects.h"
#include "core/db/items/weapons.h"
#include "core/uid.h"
#include "ecs/group.h"
#include "inject/service.h"
#include "inventory/container_item_factory.h"
#include "inventory/container_item_service.h"

class ContainerContext;
class ContainerItemContext;
class CraftStationContext;
class CraftStationEntity;

namespace Game::Models::Container::Impl {

class ContainerItemFactory final : public Implements<IContainerItemFactory> {
 public:
  INJECT(ContainerItemFactory(ContainerItemContext& items, ::Db::Objects::IConsumableObjectsBase& consumables,
                              ::Db::Objects::IObjectsSettingBase& objects,
                              ::Db::Weapons::IWeaponBase& weapons,
                              ::Db::Objects::IStationsSettingBase& stations))
      : items_(items), consumables_(consumables), objects_(objects), weapons_(weapons), stations_(stations) {}

  void InitializeEntity(ContainerItemEntity& entity,
                        const ::Db::Objects::Vo::ObjectSettingVo& settings) override;
  ContainerItemEntity* Create(::Db::EObjectType type) override;

 private:
  void InitGroup(ContainerItemEntity& entity, ::Db::Objects::ObjectGroupType group) const;
  void InitConsumable(ContainerItemEntity& entity) const;
  void InitStation(ContainerItemEntity& entity) const;

  ContainerItemContext& items_;
  const ::Db::Objects::IConsumableObjectsBase& consumables_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
  const ::Db::Weapons::IWeaponBase& weapons_;
  const ::Db::Objects::IStationsSettingBase& stations_;
};

class ContainerItemService final : public Implements<IContainerItemService> {
 public:
  INJECT(ContainerItemService(ContainerItemContext& items, ContainerContext& containers,
                              CraftStationContext& stations));

  ContainerItemEntity* GetFirstItemFromInventoryOrChests(::Db::EObjectType objectType) const override;
  // Null when there is none.
  ContainerItemEntity* GetFirstItemFromContainer(::Db::EObjectType objectType, Uid containerUid) const;

 private:
  const ContainerItemContext& items_;
  const ContainerContext& containers_;
  const ecs::Group<CraftStationEntity>& stations_;
};

}  // namespace Game::Models::Container::Impl
