#pragma once

#include "core/values/environment.h"
#include "types/maths.h"

class GameEntity;

namespace Game::Services::Noise {

// The noises that draw enemies. Each is an entity with a Noise, which lasts as long as the noise table says.
struct INoiseService {
  virtual ~INoiseService() = default;
  // The loudest of those whose circle touches the listener's, of equally loud ones the oldest; or null.
  virtual GameEntity* GetNoiseInRange(const types::Vector3& position, float radius) = 0;
  // An entity of its own, which goes when the noise ends.
  virtual void CreateNoise(const types::Vector3& position, ::Db::Noise::ENoiseType type) = 0;
  // Switches on a silent NoiseSource; nothing happens to an entity that is none.
  virtual void CreateNoiseOnSource(GameEntity& source) = 0;
  virtual void DestroyAllNoise() = 0;
};

}  // namespace Game::Services::Noise
