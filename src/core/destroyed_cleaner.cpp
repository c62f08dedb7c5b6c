#include "core/destroyed_cleaner.h"

#include "inject/container.h"

void DestroyedCleaner::Cleanup() {
  ecs::Entities<ecs::Entity>(group_).CopyTo(list_);
  for (ecs::Entity* entity : list_) {
    // Whoever hears of one entity's end may have ended another.
    if (group_.Contains(entity)) entity->Destroy();
  }
}

void BindDestroyedCleanup(inject::Container& container, ecs::AnyGroup& destroyed) {
  container.BindInterfaces<DestroyedCleaner>().WithArguments(&destroyed).Cached().NonLazy();
}
