#pragma once

#include "engine/objects/component.h"

namespace ecs {
class Entity;
}

namespace engine {

// Ties a scene object to the entity that it shows. While linked it retains the entity, which is therefore not
// used again for something else, even after it is destroyed. A destroyed link lets go by itself; the entity's
// context must last until then.
class EntityLink final : public Component {
 public:
  static constexpr bool OnePerObject = true;

  // An InvalidOperationError when it is linked already.
  void Link(ecs::Entity& entity);
  // Harmless when it is not linked.
  void Unlink();
  bool IsLinked() const { return entity_ != nullptr; }
  // Null while it is not linked.
  ecs::Entity* entity() const { return entity_; }

  void OnDestroyCertain() override { Unlink(); }

 private:
  ~EntityLink() override { Unlink(); }

  ecs::Entity* entity_ = nullptr;
};

}  // namespace engine
