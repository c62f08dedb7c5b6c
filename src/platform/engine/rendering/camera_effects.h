#pragma once

#include "engine/objects/component.h"
#include "types/maths.h"

// What cameras do to their pictures while these components are enabled. The headless engine keeps no more of
// it than what the game sets.
namespace engine {

class BlurEffect final : public Component {
 public:
  RECORD(BlurEffect, (iterations_), (spread_))

 private:
  int iterations_ = 3;
  float spread_ = 0.6f;
};

// Draws clouds behind the world. Stands on a camera or above it.
class CloudsEffect final : public Component {
 public:
  const types::Color& lightColor() const { return lightColor_; }
  void lightColor(const types::Color& color) { lightColor_ = color; }
  const types::Color& shadowColor() const { return shadowColor_; }
  void shadowColor(const types::Color& color) { shadowColor_ = color; }

  RECORD(CloudsEffect, (lightColor_), (shadowColor_))

 private:
  types::Color lightColor_ = types::Color::White;
  types::Color shadowColor_ = types::Color::Gray;
};

}  // namespace engine
