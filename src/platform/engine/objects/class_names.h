#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "types/errors.h"

namespace engine {

// Classes that files name: by the short name, or by the full name where two share the short one. An entry has
// a type token called "type".
template <class Entry>
class ClassNames {
 public:
  void Add(const Entry& entry) {
    if (!byFullName_.emplace(entry.type.FullName(), &entry).second) return;
    byName_[entry.type.Name()].push_back(&entry);
  }

  const Entry* Find(std::string_view name) const {
    if (const auto full = byFullName_.find(name); full != byFullName_.end()) return full->second;
    const auto found = byName_.find(name);
    if (found == byName_.end()) return nullptr;
    if (found->second.size() > 1) {
      throw types::InvalidOperationError("Several classes are called " + std::string(name) +
                                         "; use the full name");
    }
    return found->second.front();
  }

  // The short names of the classes that stand right in that namespace.
  std::vector<std::string> NamesIn(std::string_view space) const {
    std::vector<std::string> names;
    for (const auto& [fullName, entry] : byFullName_) {
      const std::string& name = entry->type.Name();
      if (fullName == (space.empty() ? name : std::string(space) + '.' + name)) names.push_back(name);
    }
    return names;
  }

 private:
  std::map<std::string, std::vector<const Entry*>, std::less<>> byName_;
  std::map<std::string, const Entry*, std::less<>> byFullName_;
};

}  // namespace engine
