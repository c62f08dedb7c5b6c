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
  while (listener_ == listeners_.size()) {
    if (holder_ == holders_.size()) return nullptr;
    const Entity* holder = holders_[holder_++];
    if (!holder->HasComponent(component_)) continue;
    listeners_ = static_cast<const AnyListenerList*>(holder->GetComponent(component_))->listeners_;
    listener_ = 0;
  }
  return listeners_[listener_++];
}

}  // namespace ecs
