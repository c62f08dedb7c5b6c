#pragma once

#include <string>

#include "types/enums.h"

// Offers to help the player out for a price.
namespace Core::Models::Hint {

ENUM(EHintType, (InventoryExpand, 0), (AddRequiredTool, 1), (AddFuelItemsToBalloon, 2), (EquipWeapon, 3))

struct HintTexts {
  // "{0}" stands for what the player would get.
  std::string Message;
  std::string ButtonText;

  static const HintTexts& GetTexts(EHintType type);
};

}  // namespace Core::Models::Hint
