#pragma once

#include <utility>

#include "engine/content/assets.h"
#include "inject/scene_objects.h"

namespace inject {

// The component on the root of a new copy, which has been given its services. An InvalidOperationError, and
// no copy, when the template has no such component.
template <class T>
T& InstantiateAs(Container& container, const engine::Template& original, engine::CopySettings settings = {}) {
  if (!original.Root().Get<T>())
    throw types::InvalidOperationError("The template " + original.name() + " has no " + types::TypeName<T>());
  return *Instantiate(container, original, std::move(settings)).template Get<T>();
}

}  // namespace inject
