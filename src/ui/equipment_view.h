#pragma once

#include "core/values/objects.h"

namespace Game::Ui::Container {
class EquipmentContainerItemSlot;
}

struct EquipmentSlotInfo {
  // Also the Index of the stack that is worn there.
  int Index = 0;
  Game::Ui::Container::EquipmentContainerItemSlot* Value = nullptr;
};

// The screen of what the player wears.
struct IEquipmentView {
  virtual ~IEquipmentView() = default;
  // As many as the equipment holds.
  virtual int EquipmentSlotsCount() const = 0;
  // A KeyNotFoundError for a type without a slot.
  virtual EquipmentSlotInfo GetItem(Db::Objects::EEquipmentType type) const = 0;
};
