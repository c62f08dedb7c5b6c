#pragma once

#include <functional>
#include <optional>

#include "engine/objects/scene_object.h"

namespace engine {

class Template;

struct CopySettings {
  // Null: a root of the scene below.
  SceneObject* parent = nullptr;
  // Null: the active scene.
  Scene* scene = nullptr;
  struct Pose {
    types::Vector3 position;
    types::Quaternion rotation;
  };
  // In the world. Otherwise the copy keeps the original's local pose.
  std::optional<Pose> pose = std::nullopt;
  // Gives the copy what it needs before its components hear "created". An exception that leaves it takes the
  // copy with it.
  std::function<void(SceneObject& copy)> prepare = nullptr;
};

// Copies an object with all below it, hidden or not: names, poses, components and their described fields.
// References among the copied objects lead to their copies.
SceneObject& Instantiate(const SceneObject& original, const CopySettings& settings = {});
SceneObject& Instantiate(const Template& original, const CopySettings& settings = {});
// Copies the component's object and gives the copy's component.
Component& InstantiateComponent(const Component& original, const CopySettings& settings = {});

// For loaders: as below a parent, else among the scene's roots, else free-standing; it does not become
// active.
SceneObject& BuildCopy(const SceneObject& original, SceneObject* parent, Scene* scene);

template <std::derived_from<Component> T>
T& Instantiate(const T& original, const CopySettings& settings = {}) {
  return static_cast<T&>(InstantiateComponent(original, settings));
}

}  // namespace engine
