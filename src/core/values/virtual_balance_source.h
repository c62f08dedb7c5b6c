#pragma once

#include <optional>
#include <string>

#include "types/record.h"

namespace Ecs::Utils {

// Where a change of the player's coins came from.
struct VirtualBalanceSource {
  std::optional<std::string> Name;
  // A detail of the source.
  std::optional<std::string> Argument;

  static const VirtualBalanceSource Empty;

  RECORD(VirtualBalanceSource, (Name), (Argument))
};

inline const VirtualBalanceSource VirtualBalanceSource::Empty;

}  // namespace Ecs::Utils
