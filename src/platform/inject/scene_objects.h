#pragma once

#include <utility>

#include "engine/objects/instantiate.h"
#include "inject/container.h"

namespace inject {

// Injects every component of the object and of all below it, parents first.
void InjectObject(Container& container, engine::SceneObject& object);

// Makes a copy whose components get their services before they hear "created". Without a parent it stands
// among the roots of the container's scene.
template <class Original>
auto& Instantiate(Container& container, const Original& original, engine::CopySettings settings = {}) {
  settings.prepare = [&](engine::SceneObject& copy) { InjectObject(container, copy); };
  if (!settings.scene && container.holder()) settings.scene = container.holder()->scene();
  return engine::Instantiate(original, settings);
}

}  // namespace inject
