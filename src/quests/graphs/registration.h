#pragma once

// The nodes that the graphs of missions consist of.
namespace Modules::Quests::Graphs {

void RegisterNodes();

}  // namespace Modules::Quests::Graphs
