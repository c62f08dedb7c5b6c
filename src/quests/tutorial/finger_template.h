#pragma once

#include <string>

#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"

namespace Game::Models::Tutorial {

// A copy of the template of that name, in the parent's own space; a KeyNotFoundError when there is none.
inline engine::SceneObject& InstantiateFinger(const std::string& name, engine::SceneObject& parent) {
  const auto original = engine::Device::Current().resources().Load<engine::Template>(name);
  if (!original) throw types::KeyNotFoundError("There is no template " + name);
  return engine::Instantiate(*original, {.parent = &parent});
}

}  // namespace Game::Models::Tutorial
