#pragma once

#include <optional>

#include "core/uid.h"
#include "core/values/construction_place.h"
#include "core/values/objects.h"
#include "types/maths.h"

class GameEntity;

namespace Game::Models::Constructions {

class ConstructionsMap;

// A cell, and the building that it belongs to.
struct FindContainerResult {
  GameEntity* ContainerEntity = nullptr;
  ::Db::Constructions::ConstructionPlace LocalPlace;

  // Of that building.
  Constructions::ConstructionsMap& ConstructionsMap() const;
};

// Leads from a building to its neighbours, for cells beyond its bounds.
struct IAttachedContainerService {
  virtual ~IAttachedContainerService() = default;
  // Of the buildings that are attached to this one, the nearest that has the cell. Otherwise false, and the
  // result is empty.
  virtual bool Find(const GameEntity& from, const ::Db::Constructions::ConstructionPlace& place,
                    FindContainerResult& result) = 0;
};

// Where the pieces of buildings may stand, and which hold up which. Cells are local to the building that is
// given; a kind of object that is no construction is an error.
struct IConstructionsService {
  virtual ~IConstructionsService() = default;
  // The building that the player stands in, or null.
  virtual GameEntity* GetClosestContainer() = 0;
  virtual bool IsFloor(const GameEntity& construction) const = 0;
  // The result tells where the piece would stand, which may be in a neighbouring building. One that is
  // being moved gives its Uid: it is neither in its own way nor its own support, and what rests on it alone
  // must do so there too.
  virtual bool CanBuild(GameEntity& container, ::Db::EObjectType objectType,
                        const ::Db::Constructions::ConstructionPlace& place, int rotationPlace,
                        FindContainerResult& result, std::optional<Uid> ownUid) = 0;
  // Not a floor on which another piece rests. Walls and stairs can always be taken up, or nobody could leave
  // a house that he has closed.
  virtual bool CanMove(GameEntity& container, ::Db::EObjectType objectType,
                       const ::Db::Constructions::ConstructionPlace& place,
                       const types::Quaternion& rotation) = 0;
  // Frees its cell, and sees to the pieces that it held up. Also for a piece in the player's hands whose cell
  // has lost its support.
  virtual void ConstructionDestroyed(GameEntity& construction) = 0;
};

}  // namespace Game::Models::Constructions
