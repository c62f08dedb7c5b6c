#pragma once

#include "engine/objects/scene_object.h"
#include "rx/subject.h"

// For those who depend on a scene object's life without being one of its components. Both act at once when
// the object is destroyed, also one that was never active, and right away for one that is destroyed already.
// For one that goes with an object above it they act at the end of the frame: until then it may be taken
// away.
namespace engine {

// One event, then the end.
rx::Stream<> DestructionOf(SceneObject& object);

// Ends a subscription or timer together with the object:
//
//   EndWith(view.object(), signals.Subscribe<SignalAlert>([&view] { view.Shake(); }));
void EndWith(SceneObject& object, rx::Subscription subscription);

}  // namespace engine
