#pragma once

// Does what a press on a button of the HUD's action area does.
struct IInteractButtons {
  virtual ~IInteractButtons() = default;
  virtual void Interact() = 0;
  virtual void OpenInventory() = 0;
  virtual void OpenCraft() = 0;
};
