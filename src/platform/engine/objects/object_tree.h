#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/device/frame.h"
#include "engine/objects/scene_object.h"

namespace engine {

// The one place that links and unlinks scene objects and components and calls the components' callbacks. For
// the engine's own sources.
//
// A linked object is held by its parent, its scene or its template, a component by its object. Handles add to
// that, and a component holds its object, so that it can be asked for it when both are destroyed.
class ObjectTree {
 public:
  explicit ObjectTree(FrameLoop& frame);
  ~ObjectTree();
  ObjectTree(const ObjectTree&) = delete;
  ObjectTree& operator=(const ObjectTree&) = delete;

  // The tree of the current device.
  static ObjectTree& Current();

  // --- building: nothing is active, and no callback runs, before Refresh
  // Below the parent, else among the scene's roots, else free-standing.
  static SceneObject& NewObject(std::string name, SceneObject* parent, Scene* scene);
  static Component& NewComponent(SceneObject& object, const ComponentClass& componentClass);
  // The same, minding what the class requires. The last of the object's components is then the wanted one.
  static Component& AddComponent(SceneObject& object, const ComponentClass& componentClass);
  static void SetActiveSelf(SceneObject& object, bool active) { object.activeSelf_ = active; }
  // An InvalidOperationError for an object that was destroyed and is gone: nothing would free what it is
  // given.
  static void RequirePresent(const SceneObject* object);
  // Unlinks a tree and takes it apart without callbacks.
  static void Discard(SceneObject& root);

  // Brings the activity of an object and of all below it up to date, with the callbacks that follow from it.
  void Refresh(SceneObject& object);
  // For several at once: all hear "created" before the first hears "enabled".
  void Refresh(std::span<SceneObject* const> objects);
  void Refresh(Component& component);
  // Into another place of the tree; its local pose stays.
  static void Link(SceneObject& object, SceneObject* parent, Scene* scene);
  static void PoseChanged(SceneObject& object);

  void Destroy(SceneObject& object);
  void Destroy(Component& component);
  static bool IsDoomed(const SceneObject& object) { return object.doomed_; }
  // Takes back the marks that an object got from one that is no longer above it. It is inactive until
  // Refresh.
  void Spare(SceneObject& object);
  // What was destroyed goes now, and whatever its callbacks destroy.
  void RemoveDestroyed();
  // At once, with what the callbacks make meanwhile.
  void DestroyAll(Scene& scene);

  // Calls all components between "enabled" and "disabled", in the order of the scenes and their trees.
  void Broadcast(const std::function<void(Component&)>& call);

 private:
  // Components gathered for a round of callbacks, which may change the tree meanwhile.
  class Round;

  static void LetGo(Component& component);
  static bool IsMeantActive(const SceneObject& object);
  void MarkDestroyed(SceneObject& object);
  static void Doom(Component& component);
  void Deactivate(SceneObject& object);
  void Create(Component& component);
  void Enable(Component& component);
  void Disable(Component& component);
  void Remove(SceneObject& object);
  void Remove(Component& component);
  void List(Component& component);

  void StartWaiting();
  void UpdateList();
  void Run(bool ComponentClass::*wants, void (Component::*callback)());

  // Used as a stack by nested rounds; kept, so that switching objects on and off allocates nothing.
  std::vector<Component*> gathered_;
  // Enabled, but not yet started.
  std::vector<Component*> waiting_;
  // Those with callbacks that repeat: in order, and those that join before the next pass.
  std::vector<Component*> listed_;
  std::vector<Component*> joining_;
  bool listChanged_ = false;
  std::vector<Handle<Object>> destroyed_;
  std::vector<Hook> hooks_;
};

}  // namespace engine
