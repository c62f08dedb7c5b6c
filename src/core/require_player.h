#pragma once

#include <fmt/format.h>

#include "types/errors.h"

// The player's entity of that context, for rules that cannot go on without it.
auto& RequirePlayer(const auto& context) {
  auto* const player = context.playerEntity();
  if (!player)
    throw types::InvalidOperationError(fmt::format("[{}Context] There is no player", context.name()));
  return *player;
}
