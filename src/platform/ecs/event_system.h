#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "ecs/listeners.h"
#include "ecs/reactive_system.h"

namespace ecs {

// The listeners that hear of one event, one after the other. An entity's list is taken as it stands when its
// turn comes, so a listener that another one unsubscribes is still called; one that is destroyed is not.
class ListenerWalk {
 public:
  explicit ListenerWalk(int component) : component_(component) {}

  void Start(Entity* holder);
  void Start(const EntitySet& holders);
  // Null behind the last one.
  template <class Listener>
  Listener* Next() {
    return static_cast<Listener*>(NextListener());
  }

 private:
  void* NextListener();
  // False behind the last one.
  bool TakeNextList();

  int component_;
  std::vector<Entity*> holders_;
  std::size_t holder_ = 0;
  std::vector<types::WeakRef<void>> listeners_;
  std::size_t listener_ = 0;
};

// Where listeners subscribe: on the entity that changes, or on any entity of the context.
enum class EventTarget { Entity, AllListeners };

// One kind of event of a context. The generated code lists them.
template <class E>
struct Event {
  std::string_view name;
  int component;
  GroupEvent change;
  int listeners;
  EventTarget target;
  // Calls every listener with the entity that changed.
  void (*tell)(E* entity, ListenerWalk& listeners);
};

// Tells the listeners of one kind of event, once a frame, which entities' component was added or replaced, or
// removed.
template <class E>
class EventSystem final : public AReactiveSystemWithPool<E> {
 public:
  EventSystem(Context<E>& context, const Event<E>& event)
      : AReactiveSystemWithPool<E>(context, Trigger<E>{Matcher<E>::AllOf(event.component), event.change}),
        event_(event),
        listeners_(event.listeners) {
    if (event.target == EventTarget::AllListeners) {
      holders_ = &context.GetGroup(Matcher<E>::AllOf(event.listeners));
    }
  }

  std::string ToString() const override { return "ReactiveSystem(" + std::string(event_.name) + ")"; }

 private:
  bool Filter(E* entity) override {
    const bool isThere = entity->HasComponent(event_.component);
    return isThere == (event_.change == GroupEvent::Added) &&
           (holders_ || entity->HasComponent(event_.listeners));
  }

  void Execute(const std::vector<E*>& entities) override {
    for (E* entity : entities) {
      // A listener may have changed it since.
      if (!Filter(entity)) continue;
      if (holders_)
        listeners_.Start(*holders_);
      else
        listeners_.Start(entity);
      event_.tell(entity, listeners_);
    }
  }

  Event<E> event_;
  ListenerWalk listeners_;
  Group<E>* holders_ = nullptr;
};

// The event systems of a context, in the order of the events.
template <class E>
void AddEventSystems(Systems& systems, Context<E>& context, std::span<const Event<E>> events) {
  for (const Event<E>& event : events) {
    systems.Add(std::shared_ptr<ISystem>(new EventSystem<E>(context, event)));
  }
}

}  // namespace ecs
