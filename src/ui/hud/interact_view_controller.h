#pragma once

namespace Game::Ui::Interact {

// The buttons of the HUD's action area.
struct IInteractViewController {
  virtual ~IInteractViewController() = default;
  // The mark on the inventory's button that tells of new items.
  virtual void SetInventoryNotificationVisible(bool visible) = 0;
};

}  // namespace Game::Ui::Interact
