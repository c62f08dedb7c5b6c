#pragma once

#include <algorithm>

#include "ecs/entity.h"

// How objects subscribe to an entity's events: a component of the entity lists them in its field "value".
namespace ecs {

// Behind those that are there; a listener may subscribe several times.
template <class Component, class Listener>
void AddListener(Entity& entity, int index, Listener* listener) {
  void* const held = entity.HasComponent(index) ? entity.GetComponent(index) : entity.CreateComponent(index);
  static_cast<Component*>(held)->value.push_back(listener);
  entity.ReplaceComponent(index, held);
}

// One subscription of the listener. The component must be there; it goes with its last listener, unless told
// not to.
template <class Component, class Listener>
void RemoveListener(Entity& entity, int index, Listener* listener, bool removeComponentWhenEmpty) {
  void* const held = entity.GetComponent(index);
  auto& listeners = static_cast<Component*>(held)->value;
  const auto found = std::ranges::find(listeners, listener);
  if (found != listeners.end()) listeners.erase(found);
  if (listeners.empty() && removeComponentWhenEmpty)
    entity.RemoveComponent(index);
  else
    entity.ReplaceComponent(index, held);
}

}  // namespace ecs
