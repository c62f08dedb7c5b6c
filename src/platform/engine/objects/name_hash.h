#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

// A number that stands for a name, the same on every device and in every version.
constexpr int NameHash(std::string_view name) {
  std::uint32_t hash = 2166136261u;
  for (char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
  return static_cast<int>(hash);
}

}  // namespace engine
