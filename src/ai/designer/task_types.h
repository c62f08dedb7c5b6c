#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "ai/designer/nodes.h"

namespace BehaviourTreeDesigner {

// A class of nodes, and how the designer shows it.
struct TaskType {
  std::type_index Type;
  std::unique_ptr<Tasks::ATaskScriptable> (*Create)();
  // Names the task in the XML.
  std::string_view Name;
  // These two may be empty.
  std::string_view Description;
  std::string_view Group;
  bool DisplayInContextMenu;
};

namespace BehaviourTreeEditorUtils {

// Null when no class answers to the name.
const TaskType* GetTaskTypeByName(std::string_view name);
// An ArgumentError for a class that the designer does not list.
std::string_view GetTaskName(const std::type_info& type);
// Those of the context menu.
std::vector<TaskType> GetAllTasks();
std::string UppercaseFirst(std::string_view text);

}  // namespace BehaviourTreeEditorUtils
}  // namespace BehaviourTreeDesigner
