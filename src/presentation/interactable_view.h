#pragma once

#include <functional>
#include <utility>

#include "engine/objects/component.h"

namespace Ecs::Views::Linkable::Impl {

// Shows loot, a resource or another thing that the player can interact with.
class InteractableView : public engine::Component {
 public:
  // Called by its pool each time that it is handed out.
  void SetDespawn(std::function<void(InteractableView&)> despawn) { despawn_ = std::move(despawn); }

  // Returns to its pool. One that was placed in the scene stays there.
  void DestroyObject() {
    if (despawn_) despawn_(*this);
  }

 private:
  std::function<void(InteractableView&)> despawn_;
};

}  // namespace Ecs::Views::Linkable::Impl
