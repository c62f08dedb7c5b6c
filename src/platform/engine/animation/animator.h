#pragma once

#include <cstdint>
#include <string_view>
#include <unordered_map>

#include "engine/objects/component.h"

namespace engine {

// The parameters that drive the animation of its object. A parameter is named by a number made from its name,
// the same on every device and in every version.
class Animator final : public Component {
 public:
  static constexpr int Hash(std::string_view parameter) {
    std::uint32_t hash = 2166136261u;
    for (char letter : parameter) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    return static_cast<int>(hash);
  }

  // 0 until it is set.
  float GetFloat(int parameter) const;
  void SetFloat(int parameter, float value) { floats_[parameter] = value; }

 private:
  std::unordered_map<int, float> floats_;
};

}  // namespace engine
