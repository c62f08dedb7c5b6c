#pragma once

namespace engine {
class SceneObject;
}

// What a location's scene offers to show the world around a target, which is the player. Each of them rests
// while it has no target.

namespace GrassSystem {

struct IGrassEngine {
  virtual ~IGrassEngine() = default;
  // Reads the ground; only the first call does anything.
  virtual void Initialize() = 0;
  virtual engine::SceneObject* TargetTransform() const = 0;
  virtual void TargetTransform(engine::SceneObject* target) = 0;
};

}  // namespace GrassSystem

namespace Game::Sky::Stars {

// What is asked of it happens in its next update.
struct ISkyStarsService {
  virtual ~ISkyStarsService() = default;
  virtual engine::SceneObject* TargetTransform() const = 0;
  virtual void TargetTransform(engine::SceneObject* target) = 0;
  // Adds a sky full of stars to those that there are.
  virtual void RegenerateSky() = 0;
  // How opaque the stars are; clamped to 0..1.
  virtual void SetAlpha(float value) = 0;
  virtual void UpdateImmediately() = 0;
};

}  // namespace Game::Sky::Stars

namespace Game::Optimization::RenderDisabler {

// Hides the objects that are far away.
struct IRendererDisableService {
  virtual ~IRendererDisableService() = default;
  virtual engine::SceneObject* Target() const = 0;
  virtual void Target(engine::SceneObject* target) = 0;
};

}  // namespace Game::Optimization::RenderDisabler

namespace Game::Trees {

// Sways the crowns of the trees nearby.
struct ITreeAnimationService {
  virtual ~ITreeAnimationService() = default;
  virtual engine::SceneObject* TargetTransform() const = 0;
  virtual void TargetTransform(engine::SceneObject* target) = 0;
};

}  // namespace Game::Trees
