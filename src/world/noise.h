#pragma once

#include "core/db/player/noise.h"

namespace Ecs::Game::Components::Ai::Noise {

// A noise in the world while it lasts.
class Noise {
 public:
  Noise() = default;
  explicit Noise(const ::Db::Noise::NoiseVo& settings)
      : RemainedTimeS(settings.TimerLengthS), radius_(settings.Radius) {}

  // How far it carries.
  float Radius() const { return radius_; }
  // May leave less than nothing.
  void SubtractTime(float time) { RemainedTimeS -= time; }

  float RemainedTimeS = 0;

 private:
  float radius_ = 0;
};

}  // namespace Ecs::Game::Components::Ai::Noise
