#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/content/resources.h"
#include "engine/objects/scene_object.h"

// How steps and checks get hold of what stands in the loaded scenes and in the content.
namespace Plugins::UITest {

// A class of components with its subclasses, or an interface of some. It keeps the searches out of the
// headers, and so the cases quick to compile.
struct ComponentKind {
  template <class T>
  static ComponentKind Of() {
    return {types::TypeOf<T>(), [](engine::Component& component) { return !!dynamic_cast<T*>(&component); }};
  }

  types::TypeToken type;
  bool (*includes)(engine::Component& component);
};

// In the order of the scenes and their trees.
std::vector<engine::Component*> FindAll(ComponentKind kind,
                                        engine::Inactive inactive = engine::Inactive::Skipped);
// The first of them; a NullReferenceError when there is none.
engine::Component& Find(ComponentKind kind, engine::Inactive inactive = engine::Inactive::Skipped);

template <class T>
T& Find(engine::Inactive inactive = engine::Inactive::Skipped) {
  return dynamic_cast<T&>(Find(ComponentKind::Of<T>(), inactive));
}

// Null when there is none.
template <class T>
T* TryFind(engine::Inactive inactive = engine::Inactive::Skipped) {
  const std::vector<engine::Component*> found = FindAll(ComponentKind::Of<T>(), inactive);
  return found.empty() ? nullptr : dynamic_cast<T*>(found.front());
}

// The first active object of that name or path, or null.
engine::SceneObject* TryFindObject(std::string_view path);

// A new object that stays when scenes change: a place that a case sets up before it loads the game.
engine::SceneObject& CreateKeptObject(std::string name, const types::Vector3& position = {});

std::shared_ptr<engine::Asset> LoadAsset(std::string_view path, const engine::AssetReferenceType& wanted);

// A KeyNotFoundError when there is none. The game of this case shares it: engine::DeepCopy it before editing.
template <engine::IsAsset T>
std::shared_ptr<T> LoadAsset(std::string_view path) {
  return std::static_pointer_cast<T>(LoadAsset(path, types::Describe<std::shared_ptr<T>>::Type()));
}

namespace Utils::GameObjectExtensions {

// Whether the object shows an entity at present.
bool HasEntityLink(const engine::SceneObject& object);

}  // namespace Utils::GameObjectExtensions
}  // namespace Plugins::UITest
