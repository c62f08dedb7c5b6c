#pragma once

#include <vector>

#include "core/systems/give_turn.h"
#include "ecs/reactive_system.h"

// Deals, one by one, with the entities that came to match or had a matching component replaced, as long as
// they still match and are not flagged destroyed. For requests that it only reads, and for changes of state.
template <class TEntity>
class AAddedSystem : public ecs::AReactiveSystemWithPool<TEntity> {
 protected:
  AAddedSystem(ecs::Context<TEntity>& context, const ecs::Matcher<TEntity>& matcher)
      : ecs::AReactiveSystemWithPool<TEntity>(context, matcher.Added()), matcher_(matcher) {}

  // Asked for all entities when the pass begins. Whoever wants fewer overrides it and asks this one first.
  bool Filter(TEntity* entity) override {
    return matcher_.Matches(entity->components()) && !entity->isDestroyed();
  }
  virtual void OnAdded(TEntity& entity) = 0;

 private:
  void Execute(const std::vector<TEntity*>& entities) final {
    for (TEntity* entity : entities) GiveTurn(*this, [&] { OnAdded(*entity); });
  }

  ecs::Matcher<TEntity> matcher_;
};

// Takes each request of one kind, flags it destroyed and carries it out: no later system sees it, and one
// that fails is not tried again.
//
//   class RemoveBuffSystem final : public ARequestSystem<BuffActionEntity> {
//    public:
//     INJECT(RemoveBuffSystem(BuffActionContext& requests))
//         : ARequestSystem(requests, BuffActionMatcher::RemoveBuff()) {}
//
//    private:
//     void CarryOut(BuffActionEntity& request) override { … }
template <class TEntity>
class ARequestSystem : public AAddedSystem<TEntity> {
 protected:
  ARequestSystem(ecs::Context<TEntity>& context, const ecs::Matcher<TEntity>& kind)
      : AAddedSystem<TEntity>(context, kind) {}

  virtual void CarryOut(TEntity& request) = 0;

 private:
  void OnAdded(TEntity& request) final {
    request.isDestroyed(true);
    CarryOut(request);
  }
};
