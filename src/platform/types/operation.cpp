/*
 * Scans linearly for an exact name; the pointer given back aims into the caller's vector.
 */
#include "types/operation.h"

#include <algorithm>

namespace types {

const Operation* FindOperation(const std::vector<Operation>& operations, std::string_view name) {
  const auto found = std::ranges::find(operations, name, &Operation::name);
  return found == operations.end() ? nullptr : &*found;
}

}  // namespace types
