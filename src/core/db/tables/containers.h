/*
 * Tables for container sizes and for the containers that drop. The inventory and chest tables are
 * patchable, each under its own remote parameter, and check their slot counts in OnLoaded; the
 * others are plain data assets. Settings and drop lookups return references or pointers into the
 * table itself, so they must not outlive it.
 */
#pragma once

#include <optional>

#include "core/db/find.h"
#include "core/db/items/container_settings.h"
#include "core/db/items/drop_containers.h"
#include "core/db/tables/patchable_table.h"
#include "engine/content/assets.h"
#include "types/field_limits.h"

namespace Db::Container::Impls {

struct InventorySettingsBase final
    : SettingsPatch::APatchableTable<InventorySettingsBase, RemoteConfigParameter::InventorySettings,
                                     IInventorySettingsBase> {
  // Written with its namespace because the method below has the same name as the type and would
  // hide it in this struct.
  std::optional<Container::ContainerSettings> Settings;

  // Throws std::bad_optional_access while Settings is empty.
  const Container::ContainerSettings& ContainerSettings() const override { return Settings.value(); }
  void OnLoaded() override;

  RECORD(InventorySettingsBase, (Settings, SettingsPatch::Patched{}, types::Required{}))
};

struct ChestVo {
  EObjectType Type = EObjectType::None;
  ContainerSettings Settings;

  RECORD(ChestVo, (Type, types::Required{}), (Settings))
};

struct ChestsBase final
    : SettingsPatch::APatchableTable<ChestsBase, RemoteConfigParameter::Chests, IChestsBase> {
  std::vector<ChestVo> Chests;

  const ContainerSettings& GetSettingsByType(EObjectType type) const override;
  void OnLoaded() override;

  // The string spells the name of ChestVo::Type; the compiler will not notice if that field is
  // renamed and this is not.
  RECORD(ChestsBase, (Chests, SettingsPatch::Patched{"Type"}))
};

struct GlobalContainerSettingsBase final : Extends<engine::DataAsset, IGlobalContainerSettingsBase> {
  int containerCapacity = 0;
  int lockedContainerCapacity = 0;

  int ContainerCapacity() const override { return containerCapacity; }
  // The contract says inner where the field says locked; both mean the same number. Content files
  // use the field's name.
  int InnerContainerCapacity() const override { return lockedContainerCapacity; }

  RECORD(GlobalContainerSettingsBase, (containerCapacity, types::Within{1, 100}),
         (lockedContainerCapacity, types::Within{1, 100}))
};

}  // namespace Db::Container::Impls

namespace Db::DropContainer::Impls {

// Shared by the three drop tables below. Record has to derive from ADropContainerVo, as the lookup
// compares the id declared there.
template <class Contract, class Record>
struct ADropContainersBase : Extends<engine::DataAsset, Contract> {
  std::vector<Record> dropContainers;

  const std::vector<Record>& DropContainers() const override { return dropContainers; }
  // Null when no container has the id, so callers must test the result.
  const Record* TryGetByID(::Game::Models::Location::EContainerID id) const override {
    return Find(dropContainers, &ADropContainerVo::id, id);
  }

  RECORD(ADropContainersBase, (dropContainers))
};

// This and the next two add no members; they give each pair of contract and record a type of its
// own, which RegisterSpawnTables can name.
struct SimpleDropContainersBase final
    : ADropContainersBase<ISimpleDropContainersBase, SimpleDropContainerVo> {};
struct LockedDropContainersBase final
    : ADropContainersBase<ILockedDropContainersBase, LockedDropContainerVo> {};
struct ComplexDropContainersBase final
    : ADropContainersBase<IComplexDropContainersBase, ComplexDropContainerVo> {};

// Ties an enemy type to what it leaves behind; the type is the key that AiContainersBase::Get
// searches by.
struct AiContainerVo {
  Ai::EEnemyType enemyType{};
  SimpleDropContainerVo container;

  RECORD(AiContainerVo, (enemyType, types::Required{}), (container))
};

struct AiContainersBase final : Extends<engine::DataAsset, IAiContainersBase> {
  std::vector<AiContainerVo> containers;

  // Null for an enemy type without an entry, unlike the chest lookup, which returns a reference.
  const SimpleDropContainerVo* Get(Ai::EEnemyType type) const override;

  RECORD(AiContainersBase, (containers))
};

}  // namespace Db::DropContainer::Impls
