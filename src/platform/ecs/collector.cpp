/*
 * Enters collectors in the lists of the groups they watch, which call Collect on them, and takes
 * them out again.
 */
#include "ecs/collector.h"

namespace ecs {

AnyCollector::~AnyCollector() { AnyCollector::Deactivate(); }

void AnyCollector::Watch(AnyGroup& group, GroupEvent event) { watched_.push_back({&group, event}); }

void AnyCollector::Activate() {
  if (active_) return;
  active_ = true;
  for (const Watched& watched : watched_) {
    // An event that is neither Added nor Removed enters both lists.
    if (watched.event != GroupEvent::Removed) watched.group->added_.push_back(this);
    if (watched.event != GroupEvent::Added) watched.group->removed_.push_back(this);
  }
}

void AnyCollector::Deactivate() {
  if (active_) {
    for (const Watched& watched : watched_) {
      // Erases every entry of this collector, even when it watches the group more than once.
      std::erase(watched.group->added_, this);
      std::erase(watched.group->removed_, this);
    }
  }
  active_ = false;
  ClearCollectedEntities();
}

std::vector<Entity*> AnyCollector::GetCollectedEntities() const {
  return {collected_.entities().begin(), collected_.entities().end()};
}

}  // namespace ecs
