#pragma once

#include <vector>

#include "core/values/objects.h"
#include "types/field_limits.h"
#include "types/record.h"

// What the fast-building panel offers.
namespace Db::Building {

struct PrimitiveStructureVo {
  EPrimitiveStructureType structureType{};
  // Its receipts say what each piece is made of.
  Stations::StationType stationType = Stations::StationType::None;
  std::vector<EObjectType> outcomeItems;

  RECORD(PrimitiveStructureVo, (structureType, types::Required{}), (stationType),
         (outcomeItems, types::NotEmpty{}))
};

struct IFastBuildingBase {
  virtual ~IFastBuildingBase() = default;
  virtual const std::vector<PrimitiveStructureVo>& PrimitiveStructures() const = 0;
};

}  // namespace Db::Building
