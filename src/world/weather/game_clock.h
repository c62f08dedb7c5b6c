#pragma once

#include "world/generated/environment_context.h"
#include "world/generated/time_total_seconds_component.h"

namespace Ecs::Environment {

inline constexpr int SECONDS_IN_HOUR = 3600;
inline constexpr int HOURS_IN_DAY = 24;

// Game seconds since the save began. There is a clock from the initialise steps on.
inline int Clock(const EnvironmentContext& environment) {
  return environment.environmentEntity()->timeTotalSeconds().Value;
}

// From 0 to 23.
inline int HourOfDay(int totalSeconds) { return totalSeconds / SECONDS_IN_HOUR % HOURS_IN_DAY; }

// Tables give durations in hours of the game.
inline float HoursToSeconds(float hours) { return hours * SECONDS_IN_HOUR; }

}  // namespace Ecs::Environment
