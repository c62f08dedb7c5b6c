#pragma once

#include <memory>

#include "engine/canvas/pointer.h"
#include "engine/device/device.h"
#include "engine/input/keys.h"

namespace Plugins::MvAnalytics {

// Tells whether the player does something in this frame.
struct IInputObserver {
  virtual ~IInputObserver() = default;
  virtual bool HasInput() const = 0;
};

class MobileInputObserver final : public IInputObserver {
 public:
  bool HasInput() const override { return pointers_.AnyTouch(); }

 private:
  const engine::Pointers& pointers_ = engine::Device::Current().Part<engine::Pointers>();
};

// For a machine with keys in place of a touch screen.
class DefaultInputObserver final : public IInputObserver {
 public:
  bool HasInput() const override { return keys_.AnyWentDown(); }

 private:
  const engine::Keys& keys_ = engine::Device::Current().Part<engine::Keys>();
};

namespace InputObserverResolver {

// The game runs on phones alone.
inline std::unique_ptr<IInputObserver> Resolve() { return std::make_unique<MobileInputObserver>(); }

}  // namespace InputObserverResolver

}  // namespace Plugins::MvAnalytics
