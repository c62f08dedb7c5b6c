/*
 * Copies the clock's readings once per turn, so that they stay the same until the next frame or
 * physics step; only the time scale is read afresh at each call.
 */
#include "core/loop/engine_time_provider.h"

#include "engine/device/device.h"

namespace MvUtils::TimeProvider::Impl {

float EngineTimeProvider::TimeScale() const { return engine::Device::Current().clock().timeScale(); }

void EngineTimeProvider::Execute() {
  const engine::Clock& clock = engine::Device::Current().clock();
  time_ = static_cast<float>(clock.time());
  deltaTime_ = clock.deltaTime();
}

void EngineTimeProvider::Fixed() { fixedDeltaTime_ = engine::Device::Current().clock().fixedDeltaTime(); }

}  // namespace MvUtils::TimeProvider::Impl
