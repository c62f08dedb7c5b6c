#pragma once

#include <span>
#include <string_view>

namespace Ecs::Match::Services {

namespace Fps {

struct FpsData {
  double MinFps = 0;
  double MaxFps = 0;
  double AvgFps = 0;
};

struct IFpsService {
  virtual ~IFpsService() = default;
  // Of this frame, by its scaled length; infinite when no time passes.
  virtual float GetFps() const = 0;
  // Rounded to hundredths. Of no frames at all: the largest double, 0, and no number.
  virtual FpsData CalcMatchFpsData(std::span<const float> fpsList) const = 0;
};

}  // namespace Fps

struct ISkyService {
  virtual ~ISkyService() = default;
  // An error for a name that the table of materials lacks.
  virtual void SetSky(std::string_view materialName) = 0;
};

}  // namespace Ecs::Match::Services
