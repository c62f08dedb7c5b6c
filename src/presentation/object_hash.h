#pragma once

namespace Ecs::Views::Linkable {

// On an object that shows an entity, or on a collider of it.
struct IObjectHash {
  virtual ~IObjectHash() = default;
  // The identity of the view, by which its entity is found.
  virtual int Hash() const = 0;
};

}  // namespace Ecs::Views::Linkable
