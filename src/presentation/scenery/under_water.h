#pragma once

#include <memory>

#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/camera_effects.h"
#include "engine/rendering/material.h"
#include "inject/service.h"
#include "rx/subscription.h"

class GameContext;

namespace Game::PostProcessing {

// Tells its material, as "_PlaneDirection", where the water line crosses the picture: by two points of the
// viewport, or as (0.5, s, 0, s) where there is no line, with s 1 above the water and 0 below.
class UnderWaterPostProcessing final : public engine::ImageEffect {
 public:
  // The surface of the water; the effect is enabled exactly while it has one.
  engine::SceneObject* WaterTransform() const { return waterTransform_.Get(); }
  void WaterTransform(engine::SceneObject* surface);
  // For a look at the effect in the editor: lets the camera sink slowly from above.
  void Move();

  void OnCreated() override { ownMaterial_ = underWaterMaterial->Copy(); }
  void OnStart() override { enabled(static_cast<bool>(waterTransform_)); }
  void OnPicture(const engine::Picture& source, engine::Picture& target) override;

  engine::Handle<engine::Camera> camera;
  std::shared_ptr<engine::Material> underWaterMaterial;

  RECORD(UnderWaterPostProcessing, (camera), (underWaterMaterial))
  RECORD_ATTRIBUTES(types::Required{})

 private:
  engine::Material::Vector WaterLine() const;

  std::shared_ptr<engine::Material> ownMaterial_;
  engine::Handle<engine::SceneObject> waterTransform_;
};

// Stands on the surface of a water, and gives it to the effect on the player's camera once that is there.
class WaterAssignAsTargetInPostProcessing final : public engine::Component, public inject::Injected {
 public:
  void Inject(inject::Container& container) override;
  void OnDestroyCertain() override { polling_.Dispose(); }

 private:
  void TryAssign(const GameContext& game);

  rx::SerialSubscription polling_;
};

}  // namespace Game::PostProcessing
