#pragma once

#include <vector>

#include "engine/objects/scene_object.h"
#include "presentation/scenery_services.h"

namespace Game::Trees {

// Tilts each crown near its target to and fro, by a wave that runs outward from the world's origin. Crowns
// further away keep their pose.
class TreesAnimationBehaviour final : public engine::Component, public ITreeAnimationService {
 public:
  engine::SceneObject* TargetTransform() const override { return target_.Get(); }
  void TargetTransform(engine::SceneObject* target) override { target_ = target; }

  void OnUpdate() override;

  std::vector<engine::Handle<engine::SceneObject>> crowns;
  // The largest tilt either way, in degrees.
  float amplitudeAngle = 15;
  // Radians of the wave for a second, and for a unit of distance.
  float speed = 0.5f;
  float detail = 1;

  RECORD(TreesAnimationBehaviour, (crowns), (amplitudeAngle), (speed), (detail))

 private:
  engine::Handle<engine::SceneObject> target_;
};

// Names the crowns of a tree, for whoever builds a location.
class TreeCrownView final : public engine::Component {
 public:
  std::vector<engine::Handle<engine::SceneObject>> crowns;

  RECORD(TreeCrownView, (crowns))
};

}  // namespace Game::Trees
