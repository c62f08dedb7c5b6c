#pragma once

#include <cstddef>
#include <initializer_list>
#include <vector>

#include "types/weak_ref.h"

namespace ecs {

// Who listens to a kind of event: without regard to the listeners' class, since there are hundreds of them.
class AnyListenerList {
 public:
  std::size_t size() const { return listeners_.size(); }
  bool empty() const { return listeners_.empty(); }
  void clear() { listeners_.clear(); }

 protected:
  friend class Entity;
  friend class ListenerWalk;

  std::vector<types::WeakRef<void>> listeners_;
};

// In the order in which they subscribed; one that subscribed twice stands in it twice. One that is
// destroyed need not unsubscribe: it hears nothing more.
template <class Listener>
class ListenerList : public AnyListenerList {
 public:
  ListenerList() = default;
  ListenerList(std::initializer_list<Listener*> listeners) {
    for (Listener* listener : listeners) listeners_.emplace_back(types::WeakRef<Listener>(listener));
  }

  // Null for one that is destroyed.
  Listener* operator[](std::size_t index) const { return static_cast<Listener*>(listeners_[index].Get()); }
};

}  // namespace ecs
