#pragma once

#include "core/loop/time_provider.h"

// A clock for systems whose frames are as long as the test says.
struct ManualTime final : MvUtils::TimeProvider::ITimeProvider {
  float Time() const override { return time; }
  float DeltaTime() const override { return deltaTime; }
  float FixedDeltaTime() const override { return 0.02f; }
  float TimeScale() const override { return 1; }

  void Pass(float seconds) { time += deltaTime = seconds; }

  float time = 0;
  float deltaTime = 0;
};
