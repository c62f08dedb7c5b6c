/*
 * Names six game modes, with fixed numbers from 0 to 5.
 */
#pragma once

#include "types/enums.h"

namespace Game::Models {

ENUM(GameMode, (Game, 0), (Placement, 1), (PreEditPlacement, 2), (EditPlacement, 3), (PreviewPlacement, 4),
     (Swimming, 5))

}  // namespace Game::Models
