#pragma once

class GameEntity;

namespace Game::Models::Container {

struct IContainerDestroyService {
  virtual ~IContainerDestroyService() = default;
  // Ends a drop container with its Container entity, if it has one, and its stacks. A compartment stays.
  virtual void DestroyContainer(GameEntity& gameContainer) = 0;
};

}  // namespace Game::Models::Container
