#pragma once

// The screen of what the player wears.
struct IEquipmentView {
  virtual ~IEquipmentView() = default;
  // As many as the equipment holds.
  virtual int EquipmentSlotsCount() const = 0;
};
