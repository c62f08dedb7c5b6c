/*
 * Answers which tool harvests a resource and which settings belong to a tool, by linear searches
 * through the list ToolHarvests.
 */
#include "core/db/tables/crafting.h"

#include "core/db/find.h"

namespace Db::Objects::Impls {

EObjectType ToolForHarvestBase::GetToolTypeByResource(EObjectType resource) const {
  for (const ToolHarvestVo& tool : ToolHarvests) {
    // The first tool in list order wins, so the order matters when two tools list the same
    // resource.
    if (std::ranges::find(tool.Resources, resource) != tool.Resources.end()) return tool.Tool;
  }
  // A resource that no tool lists is a normal answer here, not an error.
  return EObjectType::None;
}

const ToolHarvestVo& ToolForHarvestBase::GetToolSettings(EObjectType tool) const {
  return Get(ToolHarvests, &ToolHarvestVo::Tool, tool, "[ToolForHarvestBase] No settings for tool: ");
}

bool ToolForHarvestBase::IsTool(EObjectType type) const {
  return Find(ToolHarvests, &ToolHarvestVo::Tool, type);
}

}  // namespace Db::Objects::Impls
