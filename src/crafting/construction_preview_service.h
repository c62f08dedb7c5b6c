#pragma once

#include <optional>

#include "core/uid.h"
#include "core/values/construction_place.h"
#include "core/values/objects.h"
#include "types/maths.h"

class GameEntity;

namespace Game::Models::Constructions {

// The ghost of the piece that is being placed. It follows the player's look, snapped to the building grid.
struct IConstructionPreviewService {
  virtual ~IConstructionPreviewService() = default;

  // --- of the cell that was shown last
  virtual bool IsValidPlacement() const = 0;
  // The building that it belongs to, or null.
  virtual GameEntity* ContainerEntity() const = 0;
  virtual ::Db::Constructions::ConstructionPlace Place() const = 0;
  virtual types::Quaternion Rotation() const = 0;
  // Where the ghost is to be seen, in the world. Nothing while the look meets no level.
  virtual std::optional<types::Vector3> GhostPosition() const = 0;

  // In every frame of placing. A construction that is being moved is to be ignored.
  virtual void Show(::Db::EObjectType objectType, const types::Quaternion& objectRotation,
                    std::optional<Uid> ignoredUid) = 0;
  virtual void RotateLeft() = 0;
  virtual void RotateRight() = 0;
  virtual void Hide() = 0;
};

}  // namespace Game::Models::Constructions
