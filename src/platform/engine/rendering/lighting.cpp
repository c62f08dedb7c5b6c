/*
 * Looks up both kinds of settings among the parts of the current device, and lets only the listed
 * sample counts into the quality settings.
 */
#include "engine/rendering/lighting.h"

#include <string>

#include "engine/device/device.h"

namespace engine {

RenderSettings& RenderSettings::Current() { return Device::Current().Part<RenderSettings>(); }

QualitySettings& QualitySettings::Current() { return Device::Current().Part<QualitySettings>(); }

void QualitySettings::antiAliasing(int samples) {
  if (samples != 0 && samples != 2 && samples != 4 && samples != 8) {
    // Thrown before the assignment, so a rejected 3 leaves the earlier count.
    throw types::ArgumentOutOfRangeError("samples", std::to_string(samples),
                                         "Anti-aliasing takes 0, 2, 4 or 8 samples");
  }
  antiAliasing_ = samples;
}

}  // namespace engine
