/*
 * Hangs a component on the object the first time somebody depends on its life, and lets
 * OnDestroyCertain end what was entrusted to it.
 */
#include "engine/objects/lifetime.h"

#include <utility>

namespace engine {
namespace {

class Lifetime final : public Component {
 public:
  // Subscriptions end first, so they are gone when the listeners of the destruction hear of it.
  void OnDestroyCertain() override {
    subscriptions.Dispose();
    destruction.Next();
    destruction.Complete();
  }

  rx::SubscriptionGroup subscriptions;
  rx::Subject<> destruction;
};

}  // namespace

rx::Stream<> DestructionOf(SceneObject& object) {
  // The object is looked at on subscribing, not when the stream is made.
  return rx::Stream<>([object = Handle<SceneObject>(&object)](auto next, auto completed) {
    if (object)
      return object->GetOrAdd<Lifetime>().destruction.Subscribe(std::move(next), std::move(completed));
    next();
    if (completed) completed();
    return rx::Subscription();
  });
}

void EndWith(SceneObject& object, rx::Subscription subscription) {
  if (object.IsDestroyed()) return subscription.Dispose();
  object.GetOrAdd<Lifetime>().subscriptions.Add(std::move(subscription));
}

}  // namespace engine
