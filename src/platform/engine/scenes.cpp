/*
 * Starts the list with one active scene, finds scenes by name and hands out start holds.
 */
#include "engine/scenes.h"

#include <algorithm>

namespace engine {

Hook Scene::HoldStart() {
  // The scene keeps only a weak reference, so later callers share the token and the hold ends with
  // its last holder.
  Hook hold = startHold_.lock();
  if (!hold) startHold_ = hold = std::make_shared<char>();
  return hold;
}

Scenes::Scenes() {
  scenes_.push_back(std::make_unique<Scene>("Untitled"));
  active_ = scenes_.front().get();
}

Scenes::~Scenes() = default;

Scene* Scenes::Find(std::string_view name) const {
  const auto found = std::ranges::find(scenes_, name, &Scene::name);
  return found == scenes_.end() ? nullptr : found->get();
}

}  // namespace engine
