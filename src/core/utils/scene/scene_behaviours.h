#pragma once

// The game itself does not use this.

#include <optional>
#include <vector>

#include "core/loop/hooks.h"
#include "engine/objects/scene_object.h"

namespace Game::Utils {

namespace Map {

// Puts its object back where it first stood when the game begins anew.
class ResetableBehaviour final : public Extends<engine::Component, ::Ecs::Interfaces::IResetable> {
 public:
  void OnCreated() override { pose_ = {object().position(), object().rotation()}; }
  void Reset() override {
    if (pose_) object().SetPose(pose_->position, pose_->rotation);
  }

 private:
  struct Pose {
    types::Vector3 position;
    types::Quaternion rotation;
  };

  // Nothing as long as the object has never been active.
  std::optional<Pose> pose_;
};

}  // namespace Map

// Tells whoever edits the scene which objects are drawn as one; the running game makes nothing of it.
class StaticBatchingBehaviour final : public engine::Component {
 public:
  engine::Handle<engine::SceneObject> root;
  std::vector<engine::Handle<engine::SceneObject>> batched;

  RECORD(StaticBatchingBehaviour, (root), (batched))
};

}  // namespace Game::Utils
