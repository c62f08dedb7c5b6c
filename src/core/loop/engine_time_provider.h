#pragma once

#include "core/loop/hooks.h"
#include "core/loop/time_provider.h"

namespace MvUtils::TimeProvider::Impl {

// Reads the device's clock, as the first system of every frame and of every physics step.
class EngineTimeProvider final
    : public Implements<ITimeProvider, ecs::IExecuteSystem, Ecs::Interfaces::IFixedSystem> {
 public:
  float Time() const override { return time_; }
  float DeltaTime() const override { return deltaTime_; }
  float FixedDeltaTime() const override { return fixedDeltaTime_; }
  float TimeScale() const override;

  void Execute() override;
  void Fixed() override;

 private:
  float time_ = 0;
  float deltaTime_ = 0;
  float fixedDeltaTime_ = 0;
};

}  // namespace MvUtils::TimeProvider::Impl
