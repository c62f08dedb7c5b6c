#pragma once

// The game itself does not use this.

#include <vector>

#include "core/loop/hooks.h"
#include "ecs/reactive_system.h"
#include "engine/device/device.h"
#include "io/workers.h"

// Bases of systems that work in the physics step.

// A reactive system whose pass comes with each physics step, not with each frame.
template <class TEntity>
class FixedReactiveSystem
    : public Extends<ecs::AReactiveSystemWithPool<TEntity>, Ecs::Interfaces::IFixedSystem> {
  using Reactive = ecs::AReactiveSystemWithPool<TEntity>;

 public:
  // It stands in the execute phase only so that the system list activates and clears it.
  void Execute() final {}
  void Fixed() final { Reactive::Execute(); }

 protected:
  using Extends<Reactive, Ecs::Interfaces::IFixedSystem>::Extends;
  void Execute(const std::vector<TEntity*>& entities) override = 0;
};

// Shares the entities of a group out among the worker threads and waits for all of them. Of several errors it
// raises that of the first share.
template <class TEntity>
class JobFixedSystem : public Implements<Ecs::Interfaces::IFixedSystem> {
 public:
  void Fixed() override {
    group_.CopyTo(entities_);
    engine::Device::Current().workers().SplitRange(static_cast<int>(entities_.size()),
                                                   [this](int begin, int end) {
                                                     for (int at = begin; at < end; ++at)
                                                       Execute(entities_[static_cast<std::size_t>(at)]);
                                                   });
  }

 protected:
  explicit JobFixedSystem(const ecs::Group<TEntity>& group) : group_(group) {}

  // On any thread. It may read and write this entity's components in place, but not add, replace or remove
  // any.
  virtual void Execute(TEntity* entity) = 0;

 private:
  const ecs::Group<TEntity>& group_;
  std::vector<TEntity*> entities_;
};
