#pragma once

#include <span>

#include "engine/physics/colliders.h"
#include "rx/subject.h"

// Two enabled colliders overlap as triggers when at least one of them is a trigger and their layers meet.
// Both are told, each with the other, in the next physics step: first all exits, then all enters, then a stay
// for whatever overlaps. A collider that was moved away, disabled or destroyed exits too; the other one of an
// exit, and the one that sends it, may be gone by then.
namespace engine {

// Components that want to hear of the colliders on their own object derive from this as well. They hear until
// they are destroyed, also while they are disabled.
struct TriggerHandler {
  virtual void OnTriggerEnter(const Handle<Collider>& /*other*/) {}
  virtual void OnTriggerStay(const Handle<Collider>& /*other*/) {}
  virtual void OnTriggerExit(const Handle<Collider>& /*other*/) {}

 protected:
  ~TriggerHandler() = default;
};

// The same for one collider, wherever it is. The last exits come after it is destroyed, so a subscriber that
// goes with it subscribes through EndWith.
rx::Stream<Handle<Collider>> TriggerEnters(Collider& collider);
rx::Stream<Handle<Collider>> TriggerStays(Collider& collider);
rx::Stream<Handle<Collider>> TriggerExits(Collider& collider);

// Those that have entered and not yet exited, in order of entering: who starts from this list and then
// follows enters and exits is never off. Valid until the next of them.
std::span<const Handle<Collider>> TriggerOverlaps(const Collider& collider);

}  // namespace engine
