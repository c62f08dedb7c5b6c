#pragma once

namespace Game::Models::Rain {

// Whether it rains. Every game scene begins dry, with both times 0; they are readings of the game's clock.
struct IRainService {
  virtual ~IRainService() = default;
  virtual bool HasRain() const = 0;
  // Of the last rain, also when that has ended.
  virtual int RainStartTime() const = 0;
  virtual int LastTimeOfSettingRandomRainState() const = 0;
  // Rolls for rain, with a chance from 0 to 1.
  virtual void SetRandomRainState(float chance) = 0;
  // Tells the clouds, too.
  virtual void SetRainState(bool hasRain) = 0;
};

}  // namespace Game::Models::Rain
