#pragma once

// The HUD's controls for swimming.
struct ISwimController {
  virtual ~ISwimController() = default;
  // 1 while the up button is held, -1 while the down button is, else 0.
  virtual float VerticalSwimVelocity() const = 0;
  // Shows these two buttons in place of those for jumping and sneaking, or the reverse.
  virtual void SetSwimmingMode(bool enable) = 0;
};
