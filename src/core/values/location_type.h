/*
 * Gives the types of location their fixed numbers.
 */
#pragma once

#include "types/enums.h"

namespace Game::Models::Location {

ENUM(ELocationType, (FishermanVillage, 0), (Station, 1))

}  // namespace Game::Models::Location
