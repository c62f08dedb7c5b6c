#pragma once

#include <vector>

#include "ecs/reactive_system.h"

namespace ecs {

// Tells the listeners of one kind of event, once a frame, which entities' component was added or replaced, or
// removed. The generated event systems derive from it.
template <class E>
class AEventSystem : public AReactiveSystemWithPool<E> {
 protected:
  // Where listeners subscribe: on the entity itself, or on any entity of the context.
  enum class Target { Entity, AllListeners };

  AEventSystem(Context<E>& context, int component, GroupEvent event, int listeners, Target target)
      : AReactiveSystemWithPool<E>(context, Trigger<E>{Matcher<E>::AllOf(component), event}),
        component_(component),
        removed_(event == GroupEvent::Removed),
        listeners_(listeners),
        holders_(target == Target::AllListeners ? &context.GetGroup(Matcher<E>::AllOf(listeners)) : nullptr) {
  }

  // Calls every listener. Each list is taken as it stands before its first listener is called, so a listener
  // that another one unsubscribes is still called in this pass: it must not be deleted within a callback.
  template <class ListenerComponent, class Call>
  void Tell(E* entity, Call call) {
    if (!holders_) return TellHolder<ListenerComponent>(entity, call);
    for (E* holder : Copy(*holders_)) {
      if (holder->HasComponent(listeners_)) TellHolder<ListenerComponent>(holder, call);
    }
  }

  // Reads what listeners are to hear, and tells them.
  virtual void Deliver(E* entity) = 0;

 private:
  bool Filter(E* entity) override {
    return entity->HasComponent(component_) != removed_ && (holders_ || entity->HasComponent(listeners_));
  }
  void Execute(const std::vector<E*>& entities) override {
    for (E* entity : entities) {
      // A listener may have changed it since.
      if (Filter(entity)) Deliver(entity);
    }
  }

  template <class ListenerComponent, class Call>
  void TellHolder(E* holder, Call& call) {
    const auto& list = static_cast<ListenerComponent*>(holder->GetComponent(listeners_))->value;
    using Listener = typename std::remove_cvref_t<decltype(list)>::value_type;
    called_.assign(list.begin(), list.end());
    for (std::size_t at = 0; at < called_.size(); ++at) call(static_cast<Listener>(called_[at]));
  }

  int component_;
  bool removed_;
  int listeners_;
  Group<E>* holders_;
  std::vector<void*> called_;
};

}  // namespace ecs
