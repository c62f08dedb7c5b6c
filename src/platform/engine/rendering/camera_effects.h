#pragma once

#include "engine/objects/component.h"
#include "engine/rendering/picture.h"
#include "types/maths.h"

// What cameras do to their pictures while these components are enabled. The headless engine keeps no more of
// it than what the game sets.
namespace engine {

// Works on each picture of the camera beside it, after the effects that stand before it on the object.
class ImageEffect : public Component {
 public:
  // The target begins as a copy of the source.
  virtual void OnPicture(const Picture& source, Picture& target) = 0;
};

class BlurEffect final : public ImageEffect {
 public:
  void OnPicture(const Picture& source, Picture& target) override {
    target.blurPasses = source.blurPasses + iterations_;
  }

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
