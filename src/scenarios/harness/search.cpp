/*
 * Answers the searches of steps and checks from the scenes and resources of the current device.
 * The typed templates of the header end in FindAll, which filters by kind, and cast back to the
 * wanted class only afterwards. FindAll asks the scenes anew at each call, so a result tells of
 * that moment alone.
 */
#include "scenarios/harness/search.h"

#include <fmt/format.h>

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/objects/entity_link.h"

namespace Plugins::UITest {

using engine::Component;
using engine::Device;
using engine::Inactive;
using engine::SceneObject;

std::vector<Component*> FindAll(ComponentKind kind, Inactive inactive) {
  std::vector<Component*> found = Device::Current().scenes().FindAll<Component>(inactive);
  // The test is a dynamic_cast to the kind's class, so subclasses and interfaces match too;
  // erasing keeps the order of the scenes.
  std::erase_if(found, [&](Component* component) { return !kind.includes(*component); });
  return found;
}

Component& Find(ComponentKind kind, Inactive inactive) {
  const std::vector<Component*> found = FindAll(kind, inactive);
  if (!found.empty()) return *found.front();
  // The message says "active" only if inactive objects were skipped, since an inactive one may
  // then still exist.
  throw types::NullReferenceError(
      fmt::format("There is no {}{}", inactive == Inactive::Skipped ? "active " : "", kind.type.Name()));
}

SceneObject* TryFindObject(std::string_view path) { return Device::Current().scenes().FindObject(path); }

SceneObject& CreateKeptObject(std::string name, const types::Vector3& position) {
  SceneObject& object = *SceneObject::Create(std::move(name));
  object.position(position);
  Device::Current().scenes().Keep(object);
  return object;
}

std::shared_ptr<engine::Asset> LoadAsset(std::string_view path, const engine::AssetReferenceType& wanted) {
  if (auto asset = Device::Current().resources().Load(path, wanted)) return asset;
  throw types::KeyNotFoundError(fmt::format("There is no {} \"{}\"", wanted.Target().Name(), path));
}

bool Utils::GameObjectExtensions::HasEntityLink(const SceneObject& object) {
  const auto* link = object.Get<engine::EntityLink>();
  // The component alone is not enough: it can stay on the object while linked to nothing.
  return link && link->IsLinked();
}

}  // namespace Plugins::UITest
