/*
 * Walks the listeners of one holder or of a set, one list after another. Start copies the holders
 * and TakeNextList each list, so changes to the originals do not disturb the walk.
 */
#include "ecs/event_system.h"

namespace ecs {

void ListenerWalk::Start(Entity* holder) {
  holders_.assign(1, holder);
  holder_ = listener_ = 0;
  listeners_.clear();
}

void ListenerWalk::Start(const EntitySet& holders) {
  Entities<Entity>(holders).CopyTo(holders_);
  holder_ = listener_ = 0;
  listeners_.clear();
}

void* ListenerWalk::NextListener() {
  do {
    while (listener_ < listeners_.size()) {
      // Entries whose listener is gone give null and are passed over.
      if (void* listener = listeners_[listener_++].Get()) return listener;
    }
  } while (TakeNextList());
  return nullptr;
}

bool ListenerWalk::TakeNextList() {
  while (holder_ < holders_.size()) {
    const Entity* holder = holders_[holder_++];
    if (!holder->HasComponent(component_)) continue;
    listeners_ = static_cast<const AnyListenerList*>(holder->GetComponent(component_))->listeners_;
    listener_ = 0;
    return true;
  }
  return false;
}

}  // namespace ecs
