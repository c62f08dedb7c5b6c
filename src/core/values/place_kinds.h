#pragma once

#include "types/enums.h"

namespace Game::Models::Location {

// The kind of a loot place.
ENUM(EResourceType, (Resource, 0), (Medicine, 1), (Clothing, 2), (Food, 3), (Drink, 4), (Weapon, 5),
     (Module, 6), (Trap, 7), (Book, 8))

ENUM(EHouseType, (Resource, 0), (Food, 1), (Medicine, 2), (Clothing, 3), (Weapon, 4))

ENUM(EContainerRarity, (Regular, 0), (Special, 1))

}  // namespace Game::Models::Location
