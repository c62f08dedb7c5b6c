#pragma once

#include "core/values/player.h"

namespace Game::Models::Graphics {

// Hands the player's choices on to the engine.
struct IGraphicsService {
  virtual ~IGraphicsService() = default;
  virtual void ShadowEnabled(bool enabled) = 0;
  virtual void AntiAliasing(::Db::InGameSettings::EAntiAliasingType type) = 0;
  // In world units. It is not kept: while no virtual camera follows the player, it does nothing.
  virtual void ViewDistance(float distance) = 0;
};

}  // namespace Game::Models::Graphics
