#pragma once

#include "types/enums.h"

namespace engine {

// Where a character controller touched something in its last move.
ENUM(CollisionFlags, (None, 0), (Sides, 1), (Above, 2), (Below, 4))

}  // namespace engine
