#pragma once

#include "types/enums.h"

namespace Db::DropContainer {

ENUM(EDropContainerType, (Simple, 0), (Locked, 1), (Complex, 2))

}  // namespace Db::DropContainer

namespace Game::Models::Location {

// The kind of a container that a location holds.
ENUM(EContainerID, (None, 0), (Food, 1), (Resource, 2), (Clothing, 3), (Medicine, 4), (Weapon, 5), (Car, 6),
     (TrashCan, 7), (Box, 8), (ShelvesAndCabinets, 9))

}  // namespace Game::Models::Location
