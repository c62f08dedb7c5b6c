#pragma once

#include "engine/objects/scene_object.h"
#include "types/errors.h"

namespace engine {

// For a component that content has to put on the object; an InvalidOperationError names both when it has not.
template <class T>
T& RequiredComponent(const SceneObject& object) {
  if (T* found = object.Get<T>()) return *found;
  throw types::InvalidOperationError("The object " + object.name() + " has no " + types::TypeName<T>());
}

}  // namespace engine
