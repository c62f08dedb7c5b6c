#pragma once

#include <memory>

#include "engine/objects/component.h"
#include "types/enums.h"
#include "types/maths.h"

namespace engine {

class Material;

// Shines along its object's forward axis.
class Light final : public Component {
 public:
  float intensity() const { return intensity_; }
  void intensity(float intensity) { intensity_ = intensity; }

  RECORD(Light, (intensity_))

 private:
  float intensity_ = 1;
};

// The sky, and the light that comes from everywhere.
struct RenderSettings {
  // Those of the current device.
  static RenderSettings& Current();

  types::Color ambientSkyColor = types::Color::Gray;
  types::Color ambientEquatorColor = types::Color::Gray;
  std::shared_ptr<Material> skybox;
};

ENUM(Shadows, (None, 0), (HardAndSoft, 2))

class QualitySettings {
 public:
  // Those of the current device.
  static QualitySettings& Current();

  Shadows shadows() const { return shadows_; }
  void shadows(Shadows shadows) { shadows_ = shadows; }
  // Samples for each pixel: 0, 2, 4 or 8. Any other number is an ArgumentOutOfRangeError.
  int antiAliasing() const { return antiAliasing_; }
  void antiAliasing(int samples);

 private:
  Shadows shadows_ = Shadows::HardAndSoft;
  int antiAliasing_ = 0;
};

}  // namespace engine
