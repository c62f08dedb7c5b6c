#pragma once

#include "core/utils/random/random.h"
#include "types/interfaces.h"
#include "types/random.h"

namespace MvUtils::RandomProvider::Impl {

class ARandomProvider : public Implements<IRandomProvider> {
 public:
  float Value() override { return Source().Value(); }
  int Range(int min, int max) override { return Source().Range(min, max); }
  float Range(float min, float max) override { return Source().Range(min, max); }
  types::Vector2 GetNormalizedVector2() override { return Source().InsideUnitCircle(); }

 protected:
  virtual types::Random& Source() = 0;
};

// Draws from the device's own generator, as the engine does.
class EngineRandomProvider final : public Extends<ARandomProvider> {
  types::Random& Source() override;
};

// Draws from a generator of its own.
class SystemRandomProvider final : public Extends<ARandomProvider> {
 public:
  SystemRandomProvider();

 private:
  types::Random& Source() override { return random_; }

  types::Random random_;
};

}  // namespace MvUtils::RandomProvider::Impl
