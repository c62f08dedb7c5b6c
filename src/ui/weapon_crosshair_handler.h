#pragma once

namespace Game::Ui::Interact {

class InteractView;

// The crosshair of the weapon in the player's hands.
struct IWeaponCrosshairHandler {
  virtual ~IWeaponCrosshairHandler() = default;
  // When the game starts.
  virtual void Initialize(InteractView& view) = 0;
  // After the shots of a ranged weapon.
  virtual void OnShoot() = 0;
  // A blow or shot struck an enemy or an object.
  virtual void OnHit() = 0;
};

}  // namespace Game::Ui::Interact
