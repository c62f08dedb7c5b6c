#pragma once

#include <memory>

namespace engine {

class Material;

// What a camera has taken. The headless engine keeps no pixels, only what was done to them.
struct Picture {
  int blurPasses = 0;
  // The last one that it was copied through, or null.
  std::shared_ptr<const Material> material;
};

inline void CopyThrough(std::shared_ptr<const Material> material, const Picture& source, Picture& target) {
  target = source;
  target.material = std::move(material);
}

}  // namespace engine
