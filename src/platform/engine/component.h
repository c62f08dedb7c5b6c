#pragma once

#include <type_traits>

#include "engine/object.h"
#include "types/record.h"
#include "types/type_token.h"

namespace engine {

class SceneObject;

// Behaviour and data on a scene object. Subclasses override the callbacks that they need; a callback that a class does
// not override costs nothing. An exception that leaves a callback is logged, and the frame goes on.
class Component : public Object {
 public:
  SceneObject& object() const { return *object_; }
  bool enabled() const { return enabled_; }
  void enabled(bool enabled);
  // Enabled, on an object that is active in its scene.
  bool IsActiveAndEnabled() const;

  // --- callbacks: the engine calls them, subclasses override them in public
  // Once, before any other use; at the first activation when the object starts inactive.
  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  // Before the first update.
  virtual void OnStart() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnPhysicsUpdate() {}
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}
  // At once whenever the world pose of its object may have changed, also on an inactive object. It must not move objects
  // itself.
  virtual void OnPoseChanged() {}
  virtual void OnGui() {}
  virtual void OnGizmos() {}
  virtual void OnApplicationFocus(bool /*focused*/) {}
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationQuit() {}

 private:
  friend class ObjectTree;

  SceneObject* object_ = nullptr;
  bool enabled_ = true;
};

// What scene files and AddComponent know of a component class.
struct ComponentClass {
  types::TypeToken type;
  Component* (*create)();
  // Null when the class has no fields that files may set.
  const types::RecordType* (*fields)();
  bool updates;
  bool lateUpdates;
  bool physicsUpdates;
  bool poseChanges;
  bool gui;
  bool gizmos;
};

// The closed list of component classes. Files name a class by its short name, or by its full name where two classes
// share the short one.
class ComponentClasses {
 public:
  static void Register(const ComponentClass& entry);
  // Null when there is no such class.
  static const ComponentClass* Find(std::string_view name);
  static const ComponentClass* Find(types::TypeToken type);
};

namespace detail {
// A pointer to a callback that T does not override still belongs to Component.
constexpr bool IsOverridden(auto callback) { return !std::is_same_v<decltype(callback), void (Component::*)()>; }
}  // namespace detail

// Registers a component class; called once per class when the program starts, from its layer's or folder's list.
template <class T>
void RegisterComponent() {
  ComponentClasses::Register({types::TypeOf<T>(),
                              []() -> Component* { return new T(); },
                              []() -> const types::RecordType* {
                                if constexpr (types::DescribedRecord<T>) return &types::RecordTypeOf<T>();
                                else return nullptr;
                              },
                              detail::IsOverridden(&T::OnUpdate), detail::IsOverridden(&T::OnLateUpdate),
                              detail::IsOverridden(&T::OnPhysicsUpdate), detail::IsOverridden(&T::OnPoseChanged),
                              detail::IsOverridden(&T::OnGui), detail::IsOverridden(&T::OnGizmos)});
}

}  // namespace engine
