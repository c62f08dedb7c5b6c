#pragma once

#include "types/enums.h"

namespace Core::Models::MatchMode {

ENUM(EMatchMode, (Regular, 1), (Sandbox, 2))

// The mode that the player chose in the menu. It outlives the run of the app; what is composed for a mode
// follows a change at the next entry into the game.
struct IMatchModeService {
  virtual ~IMatchModeService() = default;
  // Regular until another mode was set.
  virtual EMatchMode CurrentMode() const = 0;
  // Returns when the choice is safe.
  virtual void SetMode(EMatchMode mode) = 0;
};

// Marks of the systems that run in one mode alone.
struct IRegularModeOnly {
  virtual ~IRegularModeOnly() = default;
};
struct ISandboxModeOnly {
  virtual ~ISandboxModeOnly() = default;
};

// A JSON file of each mode, which the cloud copies. The game itself is kept elsewhere.
namespace MatchModeConstants {
inline constexpr const char* RegularSaveFile = "gameState";
inline constexpr const char* SandboxSaveFile = "gameState.sandbox";
}  // namespace MatchModeConstants

}  // namespace Core::Models::MatchMode
