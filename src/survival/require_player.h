#pragma once

#include <string>

#include "types/errors.h"

namespace Survival {

// The player's entity of that context, for rules that cannot go on without it.
auto& RequirePlayer(const auto& context) {
  auto* const player = context.playerEntity();
  if (!player)
    throw types::InvalidOperationError("[" + std::string(context.name()) + "Context] There is no player");
  return *player;
}

}  // namespace Survival
