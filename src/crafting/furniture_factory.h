#pragma once

#include "core/values/construction_place.h"
#include "core/values/objects.h"
#include "types/maths.h"

class GameEntity;

namespace Game::Models::Constructions {

struct IFurnitureFactory {
  virtual ~IFurnitureFactory() = default;
  // A construction of the player's in that cell of the building, whether or not it may stand there. An error
  // for a kind that cannot be built.
  virtual GameEntity* Create(const GameEntity& container, ::Db::EObjectType objectType,
                             const ::Db::Constructions::ConstructionPlace& place,
                             const types::Quaternion& rotation) = 0;
};

}  // namespace Game::Models::Constructions
