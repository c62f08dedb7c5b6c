#pragma once

#include "presentation/object_hash.h"
#include "types/interfaces.h"

namespace ecs {
class AnyContext;
class Entity;
}  // namespace ecs

namespace engine {
class SceneObject;
}

namespace Ecs::Views::Linkable {

// A view that can be bound to an entity and then follows it.
class ILinkable : public Implements<IObjectHash> {
 public:
  // The root of the view; null once it is destroyed.
  virtual engine::SceneObject* Transform() const = 0;
  virtual void Link(ecs::Entity* entity, ecs::AnyContext& context) = 0;
};

}  // namespace Ecs::Views::Linkable
