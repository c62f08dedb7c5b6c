#pragma once

#include <cstdint>
#include <string_view>
#include <type_traits>

#include "engine/objects/object.h"
#include "types/record.h"
#include "types/type_token.h"

namespace engine {

class SceneObject;
struct ComponentClass;

// Behaviour and data on a scene object. Subclasses override the callbacks that they need; a callback that a
// class does not override costs nothing. An exception that leaves a callback is logged, and the frame goes
// on.
//
// A subclass may say: "using Requires = OtherComponent;" when it cannot do without one on the same object
// (one is added first where there is none), and "static constexpr bool OnePerObject = true;".
class Component : public Object {
 public:
  // Also readable after the component is destroyed.
  SceneObject& object() const { return *object_; }
  bool enabled() const { return enabled_; }
  void enabled(bool enabled);
  const ComponentClass& Class() const { return *class_; }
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
  // At once when the component, its object or an object above is destroyed; "disabled" and "destroyed" follow
  // at the end of the frame. For what must not act any longer, such as a collider, and can begin again when
  // it is "enabled": see SceneObject::SetParent. It must not change the tree of objects.
  virtual void OnDestroyRequested() {}
  // For what cannot be undone. At once when the component or its own object is destroyed, at the end of the
  // frame when it goes with an object above. Also when it was never created.
  virtual void OnDestroyCertain() {}
  virtual void OnDisabled() {}
  // Only when it was created.
  virtual void OnDestroyed() {}
  // At once whenever the world pose of its object may have changed, also on an inactive object. It must not
  // move objects itself.
  virtual void OnPoseChanged() {}
  virtual void OnGui() {}
  virtual void OnGizmos() {}
  virtual void OnApplicationFocus(bool /*focused*/) {}
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationQuit() {}

 private:
  friend class ObjectTree;

  Handle<SceneObject> object_;
  const ComponentClass* class_ = nullptr;
  // Updates run in this order.
  std::uint64_t order_ = 0;
  bool enabled_ = true;
  bool created_ = false;
  // Between "enabled" and "disabled".
  bool live_ = false;
  bool started_ = false;
  bool awaitsStart_ = false;
  bool listed_ = false;
};

// What scene files and AddComponent know of a component class.
struct ComponentClass {
  types::TypeToken type;
  Component* (*create)();
  // Null when the class has no fields that files may set.
  const types::RecordType* (*fields)();
  // Where those fields are, for the functions of the description.
  void* (*record)(Component& component);
  // The class that this one cannot do without, or null; and whether a component will do for it.
  const ComponentClass* (*required)();
  bool (*isRequired)(Component& component);
  bool onePerObject;
  bool updates;
  bool lateUpdates;
  bool physicsUpdates;
  bool poseChanges;
  bool gui;
  bool gizmos;
};

// The closed list of component classes that files may name: by the short name, or by the full name where two
// classes share the short one.
class ComponentClasses {
 public:
  // Again for the same class is harmless.
  static void Register(const ComponentClass& entry);
  // Null when there is no such class; an InvalidOperationError when several share the short name.
  static const ComponentClass* Find(std::string_view name);
  static const ComponentClass* Find(types::TypeToken type);
};

template <class T>
const ComponentClass& ComponentClassOf();

namespace detail {

// A pointer to a callback that T does not override still belongs to Component.
constexpr bool IsOverridden(auto callback) {
  return !std::is_same_v<decltype(callback), void (Component::*)()>;
}

// Fields that a base class describes are its subclasses' fields too.
template <class T>
const types::RecordType* FieldsOf() {
  if constexpr (requires { typename T::DescribedAs; })
    return &types::RecordTypeOf<typename T::DescribedAs>();
  else
    return nullptr;
}

template <class T>
void* RecordIn(Component& component) {
  if constexpr (requires { typename T::DescribedAs; }) {
    return static_cast<typename T::DescribedAs*>(static_cast<T*>(&component));
  } else {
    return nullptr;
  }
}

template <class T>
const ComponentClass* RequiredBy() {
  if constexpr (requires { typename T::Requires; })
    return &ComponentClassOf<typename T::Requires>();
  else
    return nullptr;
}

template <class T>
bool IsRequiredBy([[maybe_unused]] Component& component) {
  if constexpr (requires { typename T::Requires; }) {
    return dynamic_cast<typename T::Requires*>(&component) != nullptr;
  } else {
    return false;
  }
}

template <class T>
constexpr bool IsOnePerObject() {
  if constexpr (requires { T::OnePerObject; })
    return T::OnePerObject;
  else
    return false;
}

}  // namespace detail

template <class T>
const ComponentClass& ComponentClassOf() {
  static const ComponentClass entry{
      .type = types::TypeOf<T>(),
      .create = []() -> Component* { return new T(); },
      .fields = &detail::FieldsOf<T>,
      .record = &detail::RecordIn<T>,
      .required = &detail::RequiredBy<T>,
      .isRequired = &detail::IsRequiredBy<T>,
      .onePerObject = detail::IsOnePerObject<T>(),
      .updates = detail::IsOverridden(&T::OnUpdate),
      .lateUpdates = detail::IsOverridden(&T::OnLateUpdate),
      .physicsUpdates = detail::IsOverridden(&T::OnPhysicsUpdate),
      .poseChanges = detail::IsOverridden(&T::OnPoseChanged),
      .gui = detail::IsOverridden(&T::OnGui),
      .gizmos = detail::IsOverridden(&T::OnGizmos),
  };
  return entry;
}

// Lets files name a component class; called once per class when the program starts, from its layer's or
// folder's list.
template <class T>
void RegisterComponent() {
  ComponentClasses::Register(ComponentClassOf<T>());
}

// How a field refers to a scene object, a component or an interface of one. Files give the object's name.
class ObjectReferenceType : public types::ReferenceType {
 public:
  using types::ReferenceType::ReferenceType;
  // Null when it refers to nothing.
  virtual Object* Get(const void* value) const = 0;
  // Changes nothing and gives false when the object is of another class.
  virtual bool Set(void* value, Object* object) const = 0;
  virtual void Clear(void* value) const = 0;
};

}  // namespace engine

template <class T>
struct types::Describe<engine::Handle<T>> {
  class Reference final : public types::ValueTypeFor<engine::Handle<T>, engine::ObjectReferenceType> {
    using Base = types::ValueTypeFor<engine::Handle<T>, engine::ObjectReferenceType>;

   public:
    using Base::Base;
    types::TypeToken Target() const override { return types::TypeOf<T>(); }
    bool IsEmpty(const void* value) const override { return !Base::As(value); }
    engine::Object* Get(const void* value) const override {
      return Base::As(value).template As<engine::Object>().Get();
    }
    bool Set(void* value, engine::Object* object) const override {
      T* const target = dynamic_cast<T*>(object);
      if (target) Base::As(value) = target;
      return target != nullptr;
    }
    void Clear(void* value) const override { Base::As(value) = nullptr; }
  };

  static const types::ValueType& Type() {
    static const Reference type(types::ValueKind::Reference);
    return type;
  }
};
