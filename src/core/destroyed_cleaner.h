#pragma once

#include <vector>

#include "ecs/context.h"
#include "ecs/systems.h"
#include "inject/container.h"
#include "inject/service.h"

// Destroys, at the end of each frame, the entities that were flagged as finished.
template <class TContext, class UEntity>
class DestroyedCleaner final : public Implements<ecs::ICleanupSystem> {
 public:
  INJECT(DestroyedCleaner(TContext& context, ecs::Matcher<UEntity> destroyed))
      : group_(context.GetGroup(destroyed)) {}

  void Cleanup() override {
    group_.CopyTo(list_);
    for (UEntity* entity : list_) {
      // Whoever hears of one entity's end may have ended another.
      if (group_.Contains(entity)) entity->Destroy();
    }
  }

 private:
  const ecs::Group<UEntity>& group_;
  std::vector<UEntity*> list_;
};

// Takes the matcher of the context's flag.
template <class TContext, class UEntity>
void BindDestroyedCleanup(inject::Container& container, const ecs::Matcher<UEntity>& destroyed) {
  container.BindSelfAndInterfaces<DestroyedCleaner<TContext, UEntity>>()
      .WithArguments(destroyed)
      .Single()
      .NonLazy();
}
