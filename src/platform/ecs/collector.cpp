#include "ecs/collector.h"

namespace ecs {

AnyCollector::~AnyCollector() { AnyCollector::Deactivate(); }

void AnyCollector::Watch(AnyGroup& group, GroupEvent event) { watched_.push_back({&group, event}); }

void AnyCollector::Activate() {
  if (active_) return;
  active_ = true;
  for (const Watched& watched : watched_) {
    if (watched.event != GroupEvent::Removed) watched.group->added_.push_back(this);
    if (watched.event != GroupEvent::Added) watched.group->removed_.push_back(this);
  }
}

void AnyCollector::Deactivate() {
  if (active_) {
    for (const Watched& watched : watched_) {
      std::erase(watched.group->added_, this);
      std::erase(watched.group->removed_, this);
    }
  }
  active_ = false;
  ClearCollectedEntities();
}

void AnyCollector::ClearCollectedEntities() {
  std::size_t position = 0;
  while (Entity* entity = collected_.Next(position)) entity->Release();
  collected_.Clear();
}

std::vector<Entity*> AnyCollector::GetCollectedEntities() const {
  std::vector<Entity*> entities;
  std::size_t position = 0;
  while (Entity* entity = collected_.Next(position)) entities.push_back(entity);
  return entities;
}

}  // namespace ecs
