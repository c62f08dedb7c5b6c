#pragma once

// The game itself does not use this.

#include <memory>
#include <vector>

class GameContext;
class GameEntity;

// What objects bring along that the player switches into use and out of it.
namespace Ecs::Utils {

struct IUseResponse {
  virtual ~IUseResponse() = default;
};

// The behaviour of a usable. The owner is the entity that its Owner names, or null when that is gone.
class IUseHandler {
 public:
  virtual ~IUseHandler() = default;
  // Asked at every interaction, and in every frame of use: a refusal ends it.
  virtual bool CanBeUsed(GameEntity& entity, GameEntity* owner) = 0;
  // At every interaction, before CanBeUsed.
  virtual void PreHandleUseBegin(GameEntity& entity, GameEntity* owner) = 0;
  // At every interaction that is allowed, also the one that ends the use.
  virtual std::unique_ptr<IUseResponse> HandleUseBegin(GameEntity& entity, GameEntity* owner) = 0;
  // In every frame of use, unless the usable is locked.
  virtual void HandleUseExecute(GameEntity& entity, GameEntity* owner) = 0;
  virtual std::unique_ptr<IUseResponse> HandleUseComplete(GameEntity& entity, GameEntity* owner) = 0;
  // When the player revives.
  virtual void Reset(GameEntity& entity) = 0;
};

// Builds the fixed parts of a usable that consists of several entities.
class IStaticEntityOwner {
 public:
  virtual ~IStaticEntityOwner() = default;
  // Appends them to the list, each flagged Static, owned by the owner and with the Link of its view. Not
  // called when a saved game has brought them along.
  virtual void CreateStaticEntities(GameEntity& owner, GameContext& game,
                                    std::vector<GameEntity*>& created) = 0;
  virtual void ConfigureStatic(const std::vector<GameEntity*>& entities, GameContext& game) = 0;
};

}  // namespace Ecs::Utils
