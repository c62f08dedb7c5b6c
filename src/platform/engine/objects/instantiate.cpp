/*
 * Copies a tree of scene objects in two passes: first the objects and components, with a map from
 * each original to its copy, then the component fields, whose references are led through that map.
 * The copy is built free-standing, linked to its place last, and stays inactive until Run has set
 * the pose, called prepare and refreshed it. A Copying serves one copy, since its map is kept.
 */
#include "engine/objects/instantiate.h"

#include <unordered_map>

#include "engine/content/assets.h"
#include "engine/content/object_references.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/objects/object_tree.h"

namespace engine {
namespace {

class Copying {
 public:
  // Without activating it.
  SceneObject& Build(const SceneObject& original, SceneObject* parent, Scene* scene) {
    ObjectTree::RequirePresent(&original);
    ObjectTree::RequirePresent(parent);
    SceneObject& copy = CopyObject(original, nullptr);
    // Fields wait until the whole tree is copied, since a reference may lead to an object further
    // on.
    for (const auto& [from, to] : components_) CopyFields(*from, *to);
    // Only now, since the parent may be one of the originals.
    ObjectTree::Link(copy, parent, scene);
    return copy;
  }

  SceneObject& Run(const SceneObject& original, const CopySettings& settings) {
    // Link takes the parent's scene when there is a parent, so this one counts only for a root.
    Scene* scene = settings.scene ? settings.scene : &Device::Current().scenes().Active();
    SceneObject& copy = Build(original, settings.parent, scene);
    if (settings.pose) copy.SetPose(settings.pose->position, settings.pose->rotation);
    try {
      if (settings.prepare) settings.prepare(copy);
    } catch (...) {
      ObjectTree::Discard(copy);
      throw;
    }
    ObjectTree::Current().Refresh(copy);
    return copy;
  }

  // Raises std::out_of_range for a component that was not copied, such as one already destroyed.
  Component& CopyOf(const Component& original) const {
    return static_cast<Component&>(*copies_.at(&original));
  }

 private:
  SceneObject& CopyObject(const SceneObject& from, SceneObject* parent) {
    SceneObject& to = ObjectTree::NewObject(from.name(), parent, nullptr);
    copies_.emplace(&from, &to);
    to.tag(from.tag());
    to.layer(from.layer());
    ObjectTree::SetActiveSelf(to, from.ActiveSelf());
    to.localPosition(from.localPosition());
    to.localRotation(from.localRotation());
    to.localScale(from.localScale());
    for (const Component* component : from.components()) {
      if (component->IsDestroyed()) continue;
      // NewComponent makes just this one; AddComponent could bring in a required component that
      // the walk copies anyway.
      Component& copy = ObjectTree::NewComponent(to, component->Class());
      copy.enabled(component->enabled());
      copies_.emplace(component, &copy);
      components_.emplace_back(component, &copy);
    }
    for (const SceneObject* child : from.children()) {
      if (!child->IsDestroyed()) CopyObject(*child, &to);
    }
    return to;
  }

  void CopyFields(const Component& from, Component& to) {
    const types::RecordType* type = from.Class().fields();
    if (!type) return;
    const void* source = from.Class().record(const_cast<Component&>(from));
    void* target = to.Class().record(to);
    for (const types::Field& field : type->fields()) field.Type().Assign(field.In(target), field.In(source));
    // The plain assignment has left references at the originals. Those to copied objects are
    // turned to the copies, the rest stay: a field for a child gets the child's copy, one for an
    // object outside the tree keeps it.
    VisitObjectReferences(to, [&](const ObjectReferenceType& reference, void* value) {
      const auto copy = copies_.find(reference.Get(value));
      if (copy != copies_.end()) reference.Set(value, copy->second);
    });
  }

  std::unordered_map<const Object*, Object*> copies_;
  std::vector<std::pair<const Component*, Component*>> components_;
};

}  // namespace

SceneObject& Instantiate(const SceneObject& original, const CopySettings& settings) {
  return Copying().Run(original, settings);
}

SceneObject& Instantiate(const Template& original, const CopySettings& settings) {
  return Instantiate(original.Root(), settings);
}

// Without the Refresh in Run, so no component hears "created" yet.
SceneObject& BuildCopy(const SceneObject& original, SceneObject* parent, Scene* scene) {
  return Copying().Build(original, parent, scene);
}

Component& InstantiateComponent(const Component& original, const CopySettings& settings) {
  Copying copying;
  copying.Run(original.object(), settings);
  return copying.CopyOf(original);
}

}  // namespace engine
