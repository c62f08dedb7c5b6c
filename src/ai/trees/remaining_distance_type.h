#pragma once

#include "types/enums.h"
#include "types/errors.h"
#include "types/text.h"

namespace Game::Models::Ai {

// What "is remaining distance low" measures the rest of the way against.
ENUM(RemainingDistanceType, (UseThresholdValue, 0), (UseMaxAttackDistance, 1))

// By a member's name, or any number; every other text means the threshold.
inline RemainingDistanceType ReadRemainingDistanceType(std::string_view text) {
  if (const auto named = types::TryParseEnum<RemainingDistanceType>(text)) return *named;
  try {
    return static_cast<RemainingDistanceType>(types::ParseInt(text));
  } catch (const types::FormatError&) {
    return RemainingDistanceType::UseThresholdValue;
  }
}

}  // namespace Game::Models::Ai
