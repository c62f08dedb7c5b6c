#pragma once

#include <vector>

#include "ecs/context.h"
#include "ecs/systems.h"
#include "inject/service.h"

// Destroys, at the end of each frame, the entities of one context that were flagged as finished.
class DestroyedCleaner final : public Implements<ecs::ICleanupSystem> {
 public:
  INJECT(DestroyedCleaner(const ecs::AnyGroup& destroyed)) : group_(destroyed) {}

  void Cleanup() override;

 private:
  const ecs::AnyGroup& group_;
  std::vector<ecs::Entity*> list_;
};

// Binds one more cleaner, for the group of a context's flag.
void BindDestroyedCleanup(inject::Container& container, ecs::AnyGroup& destroyed);
