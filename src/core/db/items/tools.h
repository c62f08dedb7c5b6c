#pragma once

#include <vector>

#include "core/db/patch.h"
#include "core/values/objects.h"
#include "types/interfaces.h"
#include "types/record.h"

// Which tool harvests what.
namespace Db::Objects {

struct ToolHarvestVo {
  EObjectType Tool = EObjectType::None;
  std::vector<EObjectType> Resources;

  RECORD(ToolHarvestVo, (Tool, types::Required{}), (Resources))
};

struct IToolForHarvestBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  // Of the first tool that harvests it; None where none does.
  virtual EObjectType GetToolTypeByResource(EObjectType resource) const = 0;
  // An error for what is no tool.
  virtual const ToolHarvestVo& GetToolSettings(EObjectType tool) const = 0;
  virtual bool IsTool(EObjectType type) const = 0;
};

}  // namespace Db::Objects
