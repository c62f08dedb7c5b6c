#pragma once

// The HUD's buttons that are of no use to a swimmer.
struct IWalkingButtons {
  virtual ~IWalkingButtons() = default;
  virtual void SetButtonJumpVisible(bool visible) = 0;
  virtual void SetButtonStealthModeVisible(bool visible) = 0;
};
