/*
 * Holds the lists of harvest tools, receipts, default items, default structures and fast building
 * parts, and hands them out by reference to the table's own storage. All but the fast building
 * table derive from APatchableTable, so a patch of the same class can overwrite their records. The
 * key named in Patched decides which stored record a patch record replaces; patching leaves the
 * length and order of a list as they were.
 */
#pragma once

#include "core/db/items/fast_building.h"
#include "core/db/items/receipts.h"
#include "core/db/items/tools.h"
#include "core/db/tables/patchable_table.h"
#include "core/db/world/default_structures.h"
#include "engine/content/assets.h"
#include "types/field_limits.h"
#include "types/interfaces.h"

namespace Db::Objects::Impls {

struct ToolForHarvestBase final
    : SettingsPatch::APatchableTable<ToolForHarvestBase, RemoteConfigParameter::HarvestTools,
                                     IToolForHarvestBase> {
  std::vector<ToolHarvestVo> ToolHarvests;

  EObjectType GetToolTypeByResource(EObjectType resource) const override;
  const ToolHarvestVo& GetToolSettings(EObjectType tool) const override;
  bool IsTool(EObjectType type) const override;

  // Tool is both the patch key and the lookup key, so a patch record for a tool that is not stored
  // has no effect.
  RECORD(ToolForHarvestBase, (ToolHarvests, SettingsPatch::Patched{"Tool"}))
};

}  // namespace Db::Objects::Impls

namespace Db::Receipts::Impls {

struct ReceiptsBase final
    : SettingsPatch::APatchableTable<ReceiptsBase, RemoteConfigParameter::Receipts, IReceiptsBase> {
  std::vector<ReceiptVo> receipts;

  // The reference is not const: what a caller changes stays in the table and is seen by later
  // callers.
  std::vector<ReceiptVo>& Receipts() override { return receipts; }

  RECORD(ReceiptsBase, (receipts, SettingsPatch::Patched{"Name"}, types::StoredName{"Receipts"}))
};

struct DefaultItemsBase final
    : SettingsPatch::APatchableTable<DefaultItemsBase, RemoteConfigParameter::DefaultItems,
                                     IDefaultItemsBase> {
  std::vector<ItemVo> items;

  const std::vector<ItemVo>& Items() const override { return items; }

  RECORD(DefaultItemsBase, (items, SettingsPatch::Patched{"Type"}, types::StoredName{"Items"}))
};

}  // namespace Db::Receipts::Impls

namespace Db::Constructions::Impls {

struct DefaultStructureBase final
    : SettingsPatch::APatchableTable<DefaultStructureBase, RemoteConfigParameter::DefaultStructures,
                                     IDefaultStructureBase> {
  std::vector<DefaultStructureVo> structures;

  const std::vector<DefaultStructureVo>& Structures() const override { return structures; }

  // Place is the key, so a patch can change what a place holds but cannot move a structure: a
  // record with a new Place matches nothing.
  RECORD(DefaultStructureBase, (structures, types::StoredName{"Structures"}, SettingsPatch::Patched{"Place"}))
};

}  // namespace Db::Constructions::Impls

namespace Db::Building::Impls {

struct FastBuildingBase final : Extends<engine::DataAsset, IFastBuildingBase> {
  std::vector<PrimitiveStructureVo> primitiveStructures;

  const std::vector<PrimitiveStructureVo>& PrimitiveStructures() const override {
    return primitiveStructures;
  }

  RECORD(FastBuildingBase, (primitiveStructures, types::NotEmpty{}))
};

}  // namespace Db::Building::Impls
