#pragma once

#include <functional>
#include <utility>

#include "presentation/linking/object_view.h"

namespace Ecs::Views::Linkable::Impl::Ai {

// Shows an enemy, and comes from the pool of its type.
class AAiView : public ObjectView {
 public:
  // Called by its pool each time that it is handed out.
  void SetDespawn(std::function<void(AAiView&)> despawn) { despawn_ = std::move(despawn); }
  // Its agent on the navigation mesh, which would not let it be parked.
  virtual void EnableAgent(bool enabled) = 0;

  // Returns to its pool, if it has one.
  void DestroyObject() override {
    if (despawn_) despawn_(*this);
  }

 private:
  std::function<void(AAiView&)> despawn_;
};

}  // namespace Ecs::Views::Linkable::Impl::Ai
