#pragma once

#include "core/utils/storage/repository.h"
#include "types/interfaces.h"

class GameEntity;

namespace Ecs::Utils {

// Finds the entity behind a scene object, by the hash of its view. An entity leaves when it is destroyed.
struct ILinkedEntityRepository : Implements<MvUtils::IRepository<int, GameEntity*>> {
  // Null when there is none.
  virtual GameEntity* TryGet(int hash) const = 0;
};

}  // namespace Ecs::Utils
