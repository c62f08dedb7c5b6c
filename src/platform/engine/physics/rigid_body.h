#pragma once

#include "engine/objects/scene_object.h"

namespace engine {

// Marks an object as a body whose place the game reads back. No forces act on it: it is where its object is.
class RigidBody final : public Component {
 public:
  static constexpr bool OnePerObject = true;

  types::Vector3 position() const { return object().position(); }
};

}  // namespace engine
