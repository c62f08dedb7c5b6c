/*
 * Copies a tree of scene objects with their components and field values. Copying does it in two
 * passes: the first makes all objects and components and notes which copy belongs to which
 * original, and the second assigns the fields and turns references within the tree towards the
 * copies. Run then lets the caller prepare the result and refreshes it in the object tree, while
 * BuildCopy stops before both. The notes belong to one copy, so each call uses a new Copying.
 */
#include "engine/instantiate.h"

#include <unordered_map>

#include "engine/assets.h"
#include "engine/device.h"
#include "engine/object_tree.h"
#include "engine/scenes.h"

namespace engine {
namespace {

class Copying {
 public:
  // Without activating it.
  SceneObject& Build(const SceneObject& original, SceneObject* parent, Scene* scene,
                     const std::optional<CopySettings::Pose>& pose = std::nullopt) {
    // Fields wait until the whole tree exists, because a component may refer to an object or
    // component that is copied after it.
    SceneObject& copy = CopyObject(original, parent, scene, pose);
    for (const auto& [from, to] : components_) CopyFields(*from, *to);
    return copy;
  }

  SceneObject& Run(const SceneObject& original, const CopySettings& settings) {
    Scene* scene = settings.scene ? settings.scene : &Device::Current().scenes().Active();
    SceneObject& copy = Build(original, settings.parent, scene, settings.pose);
    try {
      // The caller's changes come before Refresh. If they throw, the half-prepared copy is
      // discarded and the exception goes on to the caller.
      if (settings.prepare) settings.prepare(copy);
    } catch (...) {
      ObjectTree::Discard(copy);
      throw;
    }
    ObjectTree::Current().Refresh(copy);
    return copy;
  }

  Component& CopyOf(const Component& original) const {
    // Works only after a build. An original that was not copied, such as a destroyed component,
    // makes at() throw std::out_of_range.
    return static_cast<Component&>(*copies_.at(&original));
  }

 private:
  SceneObject& CopyObject(const SceneObject& from, SceneObject* parent, Scene* scene,
                          const std::optional<CopySettings::Pose>& pose) {
    SceneObject& to = ObjectTree::NewObject(from.name(), parent, scene);
    // Objects and components share this map, so a reference to either kind can be redirected.
    copies_.emplace(&from, &to);
    to.tag(from.tag());
    to.layer(from.layer());
    to.SetActive(from.ActiveSelf());
    to.localScale(from.localScale());
    if (pose) {
      // A given pose takes the place of the original's local rotation and position; the scale is
      // copied either way.
      to.SetPose(pose->position, pose->rotation);
    } else {
      to.localRotation(from.localRotation());
      to.localPosition(from.localPosition());
    }
    for (const Component* component : from.components()) {
      if (component->IsDestroyed()) continue;
      Component& copy = ObjectTree::NewComponent(to, component->Class());
      copy.enabled(component->enabled());
      copies_.emplace(component, &copy);
      components_.emplace_back(component, &copy);
    }
    for (const SceneObject* child : from.children()) {
      // Children hang on the new parent and keep their local pose; the settings' scene and pose
      // apply to the root alone.
      if (!child->IsDestroyed()) CopyObject(*child, &to, nullptr, std::nullopt);
    }
    return to;
  }

  void CopyFields(const Component& from, Component& to) {
    // A class without a field description still gets its component and enabled state, but no
    // values are copied.
    const types::RecordType* type = from.Class().fields();
    if (!type) return;
    const void* source = from.Class().record(const_cast<Component&>(from));
    void* target = to.Class().record(to);
    for (const types::Field& field : type->fields()) {
      field.Type().Assign(field.In(target), field.In(source));
      // Works on the target's value after the assignment, so the original keeps its own
      // references.
      Redirect(field.Type(), field.In(target));
    }
  }

  // Turns references to copied objects into references to their copies.
  void Redirect(const types::ValueType& type, void* value) {
    switch (type.kind()) {
      case types::ValueKind::Reference: {
        const auto* reference = dynamic_cast<const ObjectReferenceType*>(&type);
        // A reference to something outside the copied tree, or to nothing that was copied, is not
        // found and stays as assigned. If A refers to its child B and to an outside C, the copy of
        // A refers to the copy of B and still to C.
        const auto copy = reference ? copies_.find(reference->Get(value)) : copies_.end();
        if (copy != copies_.end()) reference->Set(value, copy->second);
        break;
      }
      case types::ValueKind::Record:
        for (const types::Field& field : static_cast<const types::RecordType&>(type).fields()) {
          Redirect(field.Type(), field.In(value));
        }
        break;
      case types::ValueKind::List: {
        const auto& list = static_cast<const types::ListType&>(type);
        // Elements may be references, records or further lists, so each one goes through Redirect
        // again.
        for (std::size_t i = 0; i < list.Size(value); ++i) Redirect(list.Element(), list.At(value, i));
        break;
      }
      case types::ValueKind::Optional: {
        const auto& optional = static_cast<const types::OptionalType&>(type);
        if (void* held = optional.Get(value)) Redirect(optional.Element(), held);
        break;
      }
      default:
        break;
    }
  }

  std::unordered_map<const Object*, Object*> copies_;
  // In the order of their creation, for the second pass.
  std::vector<std::pair<const Component*, Component*>> components_;
};

}  // namespace

SceneObject& Instantiate(const SceneObject& original, const CopySettings& settings) {
  return Copying().Run(original, settings);
}

SceneObject& Instantiate(const Template& original, const CopySettings& settings) {
  return Instantiate(original.Root(), settings);
}

SceneObject& BuildCopy(const SceneObject& original, SceneObject* parent, Scene* scene) {
  return Copying().Build(original, parent, scene);
}

Component& InstantiateComponent(const Component& original, const CopySettings& settings) {
  Copying copying;
  copying.Run(original.object(), settings);
  return copying.CopyOf(original);
}

}  // namespace engine
