#pragma once

#include <vector>

#include "core/systems/give_turn.h"
#include "ecs/reactive_system.h"

// Deals, one by one, with the entities that have been flagged destroyed, while they still have their
// components. Those flagged after its turn are gone before the next, and it never hears of them.
template <class TEntity>
class ADestroyedSystem : public ecs::AReactiveSystemWithPool<TEntity> {
 protected:
  explicit ADestroyedSystem(ecs::Context<TEntity>& context)
      : ecs::AReactiveSystemWithPool<TEntity>(
            context, ecs::Matcher<TEntity>::AllOf(TEntity::Lookup::Destroyed).Added()) {}

  virtual void OnDestroyed(TEntity& entity) = 0;

 private:
  bool Filter(TEntity* entity) final { return entity->isDestroyed(); }
  void Execute(const std::vector<TEntity*>& entities) final {
    for (TEntity* entity : entities) GiveTurn(*this, [&] { OnDestroyed(*entity); });
  }
};
