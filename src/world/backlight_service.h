#pragma once

#include "types/enums.h"

namespace engine {
class Renderer;
}

namespace Game::Services {

// White for what the player aims at, yellow for what is merely near.
ENUM(EBacklightColor, (White, 0), (Yellow, 1))

// Highlights objects by lending their renderers another material.
struct IBacklightService {
  virtual ~IBacklightService() = default;
  // Also for one that is highlighted already.
  virtual void Backlight(engine::Renderer& renderer, EBacklightColor color) = 0;
  // Gives it its own material back. Does nothing for one that is not highlighted.
  virtual void RemoveBacklight(engine::Renderer& renderer) = 0;
};

}  // namespace Game::Services
