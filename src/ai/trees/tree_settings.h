#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/values/enemies.h"
#include "types/errors.h"

namespace Db::Ai {

// The parameters of a task, by name.
using TaskValues = std::map<std::string, std::string, std::less<>>;

struct BTreeTask {
  // As its element is called: with underscores for blanks.
  std::string TaskName;
  TaskValues Values;
  std::vector<BTreeTask> ChildTasks;
};

struct BTreeRootTask {
  // Of the asset that it was read from.
  std::string Name;
  BTreeTask Task;
};

// Tells in which asset something is wrong.
inline types::FormatError TreeError(const std::string& treeName, const std::exception& reason) {
  return types::FormatError(std::string(reason.what()) + " (in the tree \"" + treeName + "\")");
}

struct IAiBTreeSettingsBase {
  virtual ~IAiBTreeSettingsBase() = default;
  // The trees of a type of enemy, the most urgent first; they last as long as the table. An error for a type
  // without an entry, and a FormatError that names the asset for a broken text.
  virtual const std::vector<BTreeRootTask>& Get(EEnemyType type) const = 0;
  // Those that have an entry.
  virtual std::vector<EEnemyType> EnemyTypes() const = 0;
};

}  // namespace Db::Ai
