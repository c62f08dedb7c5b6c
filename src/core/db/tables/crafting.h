#pragma once

#include "core/db/fast_building.h"
#include "core/db/receipts.h"
#include "core/db/tools.h"
#include "engine/assets.h"
#include "types/interfaces.h"

namespace Db::Objects::Impls {

struct ToolForHarvestBase final : Extends<engine::DataAsset, IToolForHarvestBase> {
  std::vector<ToolHarvestVo> ToolHarvests;

  EObjectType GetToolTypeByResource(EObjectType resource) const override;
  const ToolHarvestVo& GetToolSettings(EObjectType tool) const override;
  bool IsTool(EObjectType type) const override;

  RECORD(ToolForHarvestBase, (ToolHarvests))
};

}  // namespace Db::Objects::Impls

namespace Db::Receipts::Impls {

struct ReceiptsBase final : Extends<engine::DataAsset, IReceiptsBase> {
  std::vector<ReceiptVo> receipts;

  std::vector<ReceiptVo>& Receipts() override { return receipts; }

  RECORD(ReceiptsBase, (receipts, types::StoredName{"Receipts"}))
};

struct DefaultItemsBase final : Extends<engine::DataAsset, IDefaultItemsBase> {
  std::vector<ItemVo> items;

  const std::vector<ItemVo>& Items() const override { return items; }

  RECORD(DefaultItemsBase, (items, types::StoredName{"Items"}))
};

}  // namespace Db::Receipts::Impls

namespace Db::Building::Impls {

struct FastBuildingBase final : Extends<engine::DataAsset, IFastBuildingBase> {
  std::vector<PrimitiveStructureVo> primitiveStructures;

  const std::vector<PrimitiveStructureVo>& PrimitiveStructures() const override {
    return primitiveStructures;
  }

  RECORD(FastBuildingBase, (primitiveStructures))
};

}  // namespace Db::Building::Impls
