/*
 * Keeps attributes of different classes in one list by erasing their types and storing a type
 * token beside each.
 */
#include "types/attributes.h"

namespace types {

// The deleter travels with the pointer, so copies of the list share an attribute and the last one
// destroys it.
void AttributeList::Add(TypeToken kind, const void* attribute, void (*destroy)(const void*)) {
  entries_.emplace_back(kind, std::shared_ptr<const void>(attribute, destroy));
}

const void* AttributeList::Find(TypeToken wanted) const {
  for (const auto& [kind, attribute] : entries_) {
    if (kind == wanted) return attribute.get();
  }
  return nullptr;
}

}  // namespace types
