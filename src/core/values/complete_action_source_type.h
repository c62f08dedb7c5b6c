#pragma once

#include "types/enums.h"

namespace Core::Utils {

// What paid for an optional step.
ENUM(CompleteActionSourceType, (Ads, 0), (Coins, 1), (Keys, 2))

}  // namespace Core::Utils
