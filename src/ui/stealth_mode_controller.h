#pragma once

// What the HUD shows of sneaking.
struct IStealthModeController {
  virtual ~IStealthModeController() = default;
  // A sneaking player has no buttons for jumping and building.
  virtual void SetStealthMode(bool isSneaking) = 0;
  virtual void SetStealthButtonState(bool isEnabled) = 0;
};
