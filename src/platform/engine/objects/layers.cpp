/*
 * Keeps the layer names in one list for the process, where a name's position is its index and its
 * bit in a mask. Layers are only appended, so an index once given stays valid.
 */
#include "engine/objects/layers.h"

#include <algorithm>
#include <string>
#include <vector>

#include "types/errors.h"

namespace engine {

namespace {

// The order must match Layers::Default and Layers::IgnoreRaycast.
std::vector<std::string>& Names() {
  static std::vector<std::string> names{"Default", "Ignore Raycast"};
  return names;
}

// "Default" and "Ignore Raycast" give 1 | 2 = 3, no names give 0, and an unknown name raises from
// Index. Unsigned, so that layer 31 can be shifted too.
int MaskOf(const auto& names) {
  unsigned mask = 0;
  for (std::string_view name : names) mask |= 1u << Layers::Index(name);
  return static_cast<int>(mask);
}

}  // namespace

int Layers::Add(std::string_view name) {
  std::vector<std::string>& names = Names();
  auto found = std::ranges::find(names, name);
  if (found == names.end()) {
    if (names.size() == Count) {
      throw types::InvalidOperationError("No room for the layer \"" + std::string(name) + "\"");
    }
    found = names.emplace(names.end(), name);
  }
  return static_cast<int>(found - names.begin());
}

void Layers::RemoveAdded() { Names().resize(IgnoreRaycast + 1); }

int Layers::Index(std::string_view name) {
  const std::vector<std::string>& names = Names();
  const auto found = std::ranges::find(names, name);
  if (found == names.end()) throw types::KeyNotFoundError("There is no layer \"" + std::string(name) + "\"");
  return static_cast<int>(found - names.begin());
}

int Layers::Mask(std::initializer_list<std::string_view> names) { return MaskOf(names); }

int Layers::Mask(const std::vector<std::string>& names) { return MaskOf(names); }

void Layers::RequireIndex(int layer) {
  if (layer >= 0 && layer < Count) return;
  throw types::ArgumentOutOfRangeError("layer", std::to_string(layer), "There are 32 layers");
}

}  // namespace engine
