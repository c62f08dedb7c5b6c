/*
 * Holds one reference on the linked entity, taken in Link and given back in Unlink.
 */
#include "engine/objects/entity_link.h"

#include <utility>

#include "ecs/entity.h"
#include "engine/objects/scene_object.h"

namespace engine {

void EntityLink::Link(ecs::Entity& entity) {
  if (entity_) {
    throw types::InvalidOperationError("\"" + object().name() + "\" is already linked to " +
                                       entity_->ToString());
  }
  entity.Retain();
  entity_ = &entity;
}

void EntityLink::Unlink() {
  // Cleared before the release, so the destructor's Unlink after OnDestroyCertain finds null and
  // releases nothing twice.
  if (ecs::Entity* entity = std::exchange(entity_, nullptr)) entity->Release();
}

}  // namespace engine
