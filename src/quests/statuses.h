#pragma once

#include <cstdint>

#include "types/enums.h"

namespace Game::Models::Mission {

ENUM(EMissionStatus, (Created, 0), (Stopped, 1), (Running, 2), (Completed, 3))

// Written as one byte, though no saved game holds it.
ENUM_OVER(EQuestStatus, std::uint8_t, (Created, 0), (Stopped, 1), (Running, 2), (Completed, 3))

}  // namespace Game::Models::Mission
