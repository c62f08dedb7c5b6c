#pragma once

#include <cstddef>
#include <initializer_list>
#include <vector>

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

  std::vector<void*> listeners_;
};

// In the order in which they subscribed; one that subscribed twice stands in it twice.
template <class Listener>
class ListenerList : public AnyListenerList {
 public:
  ListenerList() = default;
  ListenerList(std::initializer_list<Listener*> listeners) {
    listeners_.assign(listeners.begin(), listeners.end());
  }

  Listener* operator[](std::size_t index) const { return static_cast<Listener*>(listeners_[index]); }
};

}  // namespace ecs
