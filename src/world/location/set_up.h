#pragma once

#include <map>

#include "ecs/matcher.h"
#include "ecs/systems.h"
#include "inject/service.h"
#include "presentation/linked_entity_repository.h"
#include "presentation/location_view_holder.h"

class GameContext;
class GameEntity;

namespace Ecs::Game::Systems {

using Views::Linkable::Impl::Location::ILocationViewHolder;

// An error before the location has its entity.
GameEntity& GetLocation(const GameContext& game, const ILocationViewHolder& location);

// Fills the location when the game starts.
class ALocationSetUpSystem : public Implements<ecs::IInitializeSystem> {
 public:
  void Initialize() final;

 protected:
  // What a new game has generated lives in the saved game from then on.
  enum class When { EveryStart, NewGame, LoadedGame };

  ALocationSetUpSystem(GameContext& game, ILocationViewHolder& location, When when)
      : game_(game), location_(location), when_(when) {}

  virtual void SetUp() = 0;

  // The live entities of that kind that have an Index, by it: those that a saved game has brought.
  std::map<int, GameEntity*> FindSaved(const ecs::Matcher<GameEntity>& kind) const;
  // For a view that stands in the scene. Nothing happens when the two are linked already.
  void Link(GameEntity& entity, const engine::Handle<Views::Linkable::ILinkable>& view,
            Utils::ILinkedEntityRepository& repository) const;

  GameContext& game_;
  ILocationViewHolder& location_;

 private:
  When when_;
};

}  // namespace Ecs::Game::Systems
