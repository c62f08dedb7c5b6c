#pragma once

#include "engine/physics/colliders.h"

namespace Ecs::Views::Linkable::Impl {

// The room that a piece of a building takes. On a ghost it tells whether something is in the way; on a placed
// piece it is that something.
class BuildingTriggerView final : public engine::Component {
 public:
  engine::Handle<engine::Collider> buildingTrigger;

  // Arms it. What it overlaps already counts too.
  void Initialize() { isArmed_ = true; }
  void Dispose() { isArmed_ = false; }
  // As of the last physics step; false unless it is armed.
  bool HasCollisions() const;

  RECORD(BuildingTriggerView, (buildingTrigger))

 private:
  bool isArmed_ = false;
};

}  // namespace Ecs::Views::Linkable::Impl
