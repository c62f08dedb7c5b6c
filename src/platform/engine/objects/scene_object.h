#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/object.h"
#include "types/maths.h"
#include "types/type_token.h"

namespace engine {

class Component;
struct ComponentClass;
class Scene;

enum class Inactive { Skipped, Included };

// A node of a scene: a name, a pose, children and components. It stands for its own transform as well.
class SceneObject final : public Object {
 public:
  // Makes an empty active object in the active scene, or below the parent.
  static Handle<SceneObject> Create(std::string name = "New Object", SceneObject* parent = nullptr);

  const std::string& name() const { return name_; }
  void name(std::string name) { name_ = std::move(name); }
  const std::string& tag() const { return tag_; }
  void tag(std::string tag) { tag_ = std::move(tag); }
  int layer() const { return layer_; }
  // One of 32; see layers.h.
  void layer(int layer);
  // Null for a template's object.
  Scene* scene() const { return scene_; }
  // Unique among all objects ever made, never -1.
  int InstanceId() const { return instanceId_; }
  const std::string& ToString() const { return name_; }

  // --- activity
  bool ActiveSelf() const { return activeSelf_; }
  bool ActiveInHierarchy() const { return activeInHierarchy_; }
  void SetActive(bool active);

  // --- hierarchy
  enum class KeepPose { Local, World };
  SceneObject* parent() const { return parent_; }
  // An object that is destroyed only because one above it is, in this frame, lives on when it is taken away:
  // its components hear "disabled", then "enabled". Any other destroyed object stays where it is.
  void SetParent(SceneObject* parent, KeepPose keep = KeepPose::World);
  SceneObject& Root();
  std::span<SceneObject* const> children() const { return children_; }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsFirstSibling();
  void SetAsLastSibling();
  // Below the other object, or that object itself.
  bool IsChildOf(const SceneObject& other) const;
  // Depth first from this object itself, inactive ones included; null when there is none.
  SceneObject* FindByName(std::string_view name);

  // --- pose
  const types::Vector3& localPosition() const { return localPosition_; }
  void localPosition(const types::Vector3& position);
  const types::Quaternion& localRotation() const { return localRotation_; }
  void localRotation(const types::Quaternion& rotation);
  const types::Vector3& localScale() const { return localScale_; }
  void localScale(const types::Vector3& scale);
  types::Vector3 position() const;
  void position(const types::Vector3& position);
  types::Quaternion rotation() const;
  void rotation(const types::Quaternion& rotation);
  types::Vector3 LossyScale() const;
  void SetPose(const types::Vector3& position, const types::Quaternion& rotation);
  types::Vector3 forward() const;
  void forward(const types::Vector3& direction);
  types::Vector3 right() const;
  types::Vector3 up() const;
  types::Vector3 TransformDirection(const types::Vector3& local) const;
  types::Vector3 TransformPoint(const types::Vector3& local) const;
  types::Vector3 InverseTransformPoint(const types::Vector3& world) const;

  // --- components, by class, base class or interface, in component order
  template <class T>
  T& Add();
  // What "prepare" does comes before the component's first callback. An InvalidOperationError where the class
  // allows only one on an object.
  Component& AddComponent(const ComponentClass& componentClass,
                          const std::function<void(Component&)>& prepare = nullptr);
  // The class must be registered; see component.h.
  Component& AddComponent(types::TypeToken type, const std::function<void(Component&)>& prepare = nullptr);
  std::span<Component* const> components() const { return components_; }

  // These leave out single components that are already destroyed.
  template <class T>
  T* Get() const;
  template <class T>
  T& GetOrAdd() {
    if (T* found = Get<T>()) return *found;
    return Add<T>();
  }
  template <class T>
  std::vector<T*> GetAll() const;
  template <class T>
  T* GetInChildren(Inactive inactive = Inactive::Skipped) const;
  template <class T>
  std::vector<T*> GetAllInChildren(Inactive inactive = Inactive::Skipped) const;
  // Appends to a list that the caller keeps.
  template <class T>
  void CollectInChildren(Inactive inactive, std::vector<T*>& found) const;
  template <class T>
  T* GetInParents() const;

 private:
  friend class ObjectTree;  // keeps the tree, the scenes and the callbacks in step

  explicit SceneObject(std::string name);
  ~SceneObject() override = default;

  // The parent's children or the scene's roots, this object among them.
  std::span<SceneObject*> Siblings() const;
  template <class T>
  void SetLocal(T& part, const T& value);
  bool Skips(const Component& component) const;
  template <class T>
  void Collect(std::vector<T*>& found) const;

  std::string name_;
  std::string tag_ = "Untagged";
  int layer_ = 0;
  int instanceId_;
  Scene* scene_ = nullptr;
  SceneObject* parent_ = nullptr;
  std::vector<SceneObject*> children_;
  std::vector<Component*> components_;
  types::Vector3 localPosition_;
  types::Quaternion localRotation_;
  types::Vector3 localScale_{1, 1, 1};
  // How many of the components want to hear of pose changes.
  int poseListeners_ = 0;
  bool activeSelf_ = true;
  bool activeInHierarchy_ = false;
};

// Marks an object with all below it, or a single component, as destroyed: it leaves physics at once, gets no
// more updates, and is gone, with its "disabled" and "destroyed" callbacks, at the end of the frame. Doing it
// twice is harmless. What is added to a marked object goes with it; adding to one that is gone is an
// InvalidOperationError.
void Destroy(SceneObject& object);
void Destroy(Component& component);

}  // namespace engine

#include "engine/objects/component.h"

namespace engine {

template <class T>
T& SceneObject::Add() {
  return static_cast<T&>(AddComponent(ComponentClassOf<T>()));
}

inline bool SceneObject::Skips(const Component& component) const {
  return component.IsDestroyed() && !IsDestroyed();
}

template <class T>
T* SceneObject::Get() const {
  for (Component* component : components_) {
    if (Skips(*component)) continue;
    if (T* found = dynamic_cast<T*>(component)) return found;
  }
  return nullptr;
}

template <class T>
void SceneObject::Collect(std::vector<T*>& found) const {
  for (Component* component : components_) {
    if (Skips(*component)) continue;
    if (T* match = dynamic_cast<T*>(component)) found.push_back(match);
  }
}

template <class T>
void SceneObject::CollectInChildren(Inactive inactive, std::vector<T*>& found) const {
  if (inactive == Inactive::Skipped && !activeInHierarchy_) return;
  Collect(found);
  for (const SceneObject* child : children_) child->CollectInChildren(inactive, found);
}

template <class T>
std::vector<T*> SceneObject::GetAll() const {
  std::vector<T*> found;
  Collect(found);
  return found;
}

template <class T>
T* SceneObject::GetInChildren(Inactive inactive) const {
  if (inactive == Inactive::Skipped && !activeInHierarchy_) return nullptr;
  if (T* own = Get<T>()) return own;
  for (const SceneObject* child : children_) {
    if (T* found = child->GetInChildren<T>(inactive)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAllInChildren(Inactive inactive) const {
  std::vector<T*> found;
  CollectInChildren(inactive, found);
  return found;
}

template <class T>
T* SceneObject::GetInParents() const {
  for (const SceneObject* object = this; object; object = object->parent_) {
    if (T* found = object->Get<T>()) return found;
  }
  return nullptr;
}

}  // namespace engine
