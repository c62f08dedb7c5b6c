#pragma once

#include "engine/objects/object.h"
#include "presentation/linkable.h"

class GameEntity;

namespace Ecs::Utils {

template <class TEntity, class TView>
struct ISpawnService {
  virtual ~ISpawnService() = default;
  // A view where the entity is, not yet linked to it. Empty, after an error in the log, when its pool gives
  // none; an error is raised when the entity does not say what it looks like.
  virtual engine::Handle<TView> Spawn(TEntity& entity) = 0;
};

using IGameSpawnService = ISpawnService<GameEntity, Views::Linkable::ILinkable>;

}  // namespace Ecs::Utils
