#pragma once

namespace Game::Ui::FastMenu {

// Opens the player's two screens. With isBackWindow the window that has the tabs closes to make way.
struct IFastMenuViewController {
  virtual ~IFastMenuViewController() = default;
  virtual void OpenInventory(bool isBackWindow) = 0;
  virtual void OpenCraft(bool isBackWindow) = 0;
};

}  // namespace Game::Ui::FastMenu
