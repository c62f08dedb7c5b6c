#pragma once

#include <array>

#include "types/interfaces.h"
#include "types/maths.h"

class GameEntity;

namespace Game::Models::Constructions {

// For a world that is divided into tiles with a building each.
struct IMapConstructionContainerHolder {
  virtual ~IMapConstructionContainerHolder() = default;
  virtual void Add(GameEntity& container) = 0;
  virtual void Remove(GameEntity& container) = 0;
  // Null when the tile has none.
  virtual GameEntity* Get(const types::Vector3Int& cell) const = 0;
};

// The game's locations are not divided so. It keeps no building, and nobody asks it for one.
class MapConstructionContainerHolder final : public Implements<IMapConstructionContainerHolder> {
 public:
  static constexpr std::array<types::Vector3Int, 4> Directions{
      {{0, 0, 1}, {0, 0, -1}, {1, 0, 1}, {-1, 0, 1}}};

  void Add(GameEntity& /*container*/) override {}
  void Remove(GameEntity& /*container*/) override {}
  GameEntity* Get(const types::Vector3Int& /*cell*/) const override { return nullptr; }
};

}  // namespace Game::Models::Constructions
