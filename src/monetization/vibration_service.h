#pragma once

namespace MvUtils::Vibration {

struct IVibrationService {
  virtual ~IVibrationService() = default;
  // The player's switch, kept between runs; on at first.
  virtual bool Enabled() = 0;
  virtual void Enabled(bool enabled) = 0;
  // Once, unless it is switched off.
  virtual void Vibrate() = 0;
};

}  // namespace MvUtils::Vibration
