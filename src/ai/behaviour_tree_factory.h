#pragma once

#include <memory>

class GameEntity;

namespace behaviour {
class Tree;
}

namespace Game::Models::Ai {

struct IBehaviourTreeFactory {
  virtual ~IBehaviourTreeFactory() = default;

  // A tree of its own for an entity with an EnemyType, to be ticked only while that entity lives. A tree that
  // cannot be built is an error that names its asset.
  virtual std::shared_ptr<behaviour::Tree> Create(GameEntity& entity) = 0;
};

}  // namespace Game::Models::Ai
