#pragma once

// The game itself does not use this.

#include <vector>

#include "core/uid.h"

class GameEntity;

namespace Game::Models::Container {

struct IContainerFuelService {
  virtual ~IContainerFuelService() = default;
  // What burns among the Game entities with that owner, the most fuel first.
  virtual std::vector<GameEntity*> GetSortedContainerFuelItems(Uid containerUid) const = 0;
};

}  // namespace Game::Models::Container
