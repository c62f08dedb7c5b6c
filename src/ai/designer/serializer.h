#pragma once

#include <string>
#include <string_view>

#include "ai/designer/nodes.h"

namespace BehaviourTreeDesigner::BehaviourTreeSerializer {

// The data must have a root.
std::string Serialize(const BehaviorTreeData& data);
// Appends the node's element with all below it.
void SerializeSubTree(const Tasks::ATaskScriptable& node, io::XmlElement& parent);

// A FormatError where the XML is broken, or "root", "unparented" or a node's position is missing. An unknown
// task is logged as an error, and becomes a NullScriptable.
BehaviorTreeData Deserialize(std::string_view text);
// Adds all the nodes that it makes to the data.
Tasks::ATaskScriptable& DeserializeSubTree(const io::XmlElement& element, BehaviorTreeData& data);

}  // namespace BehaviourTreeDesigner::BehaviourTreeSerializer
