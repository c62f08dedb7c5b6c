#pragma once

#include <vector>

#include "engine/objects/object.h"

namespace engine {
class AudioSource;
class ParticleSystem;
class SceneObject;
}  // namespace engine

namespace Game::Utils::Fx {

// Switches together all that shows that a thing is at work; everybody who asks gets a new one.
struct IFxHelper {
  virtual ~IFxHelper() = default;
  virtual void Init(const std::vector<engine::ParticleSystem*>& particleSystems,
                    const std::vector<engine::Handle<engine::SceneObject>>& objects,
                    const std::vector<engine::AudioSource*>& audioSources) = 0;
  virtual void SetInProcess(bool on) = 0;
};

}  // namespace Game::Utils::Fx
