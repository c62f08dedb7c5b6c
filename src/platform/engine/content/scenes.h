#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/frame.h"
#include "engine/objects/scene_object.h"
#include "rx/subject.h"

namespace engine {

// Scene objects that came, and go, together.
class Scene {
 public:
  explicit Scene(std::string name) : name_(std::move(name)) {}
  ~Scene();
  Scene(const Scene&) = delete;
  Scene& operator=(const Scene&) = delete;

  const std::string& name() const { return name_; }
  std::span<SceneObject* const> roots() const { return roots_; }

  // As long as somebody keeps the result, objects of this scene that have not started yet don't: neither
  // "start" nor updates. For whoever has to supply them with services first; to be taken in a "created"
  // callback.
  [[nodiscard]] Hook HoldStart();
  bool IsStartHeld() const { return !startHold_.expired(); }

  // Right before the scene is unloaded, while all its objects are still there.
  const rx::Stream<>& unloading() const { return unloading_; }

 private:
  friend class ObjectTree;
  friend class Scenes;
  friend class SceneObject;

  std::string name_;
  std::vector<SceneObject*> roots_;
  std::weak_ptr<void> startHold_;
  rx::Subject<> unloading_;
  bool isLeaving_ = false;
};

// A scene on its way in or out, over several frames.
class SceneChange {
 public:
  // From 0 to 1.
  float Progress() const { return progress_; }
  bool IsDone() const { return isDone_; }
  // A mistake in the scene's files ended the loading. It is in the log, and nothing of the scene is left.
  bool HasFailed() const { return hasFailed_; }
  // While false, a scene that is otherwise loaded waits before its objects become active.
  bool allowActivation() const { return allowActivation_; }
  void allowActivation(bool allow) { allowActivation_ = allow; }
  // Once, when it is done.
  const rx::Stream<>& done() const { return done_; }

 private:
  friend class Scenes;

  float progress_ = 0;
  bool isDone_ = false;
  bool hasFailed_ = false;
  bool allowActivation_ = true;
  rx::Subject<> done_;
};

enum class LoadMode {
  Additive,
  // All other scenes go, and this one becomes the active one.
  Single
};

// The loaded scenes of a device, in loading order. There is always an active one, where new objects go; a
// device begins with an empty scene.
class Scenes {
 public:
  Scenes();
  ~Scenes();
  Scenes(const Scenes&) = delete;
  Scenes& operator=(const Scenes&) = delete;

  // Raises KeyNotFoundError where the content has no such scene.
  std::shared_ptr<SceneChange> Load(std::string_view name, LoadMode mode = LoadMode::Additive);
  // The three below raise KeyNotFoundError where no such scene is loaded. The last scene cannot be unloaded.
  std::shared_ptr<SceneChange> Unload(std::string_view name);
  void SetActive(std::string_view name);
  Scene& Get(std::string_view name) const;
  // Null when no scene of that name is loaded.
  Scene* Find(std::string_view name) const;

  Scene& Active() const { return *active_; }
  // The first one is always there; it holds the objects that stay when scenes change.
  std::span<const std::unique_ptr<Scene>> loaded() const { return scenes_; }
  // At once, the latest scene first, and the kept objects last; for the end of the device.
  void UnloadAll();
  // Makes the object's whole tree stay when scenes change.
  void Keep(SceneObject& object);

  // The first active object of that name in the order of the scenes and their trees, or of the path
  // "Parent/Name" that begins at a root. Null when there is none.
  SceneObject* FindObject(std::string_view path) const;
  template <class T>
  std::vector<T*> FindAll(Inactive inactive = Inactive::Skipped) const {
    std::vector<T*> found;
    for (const auto& scene : scenes_) {
      for (const SceneObject* root : scene->roots()) root->CollectInChildren(inactive, found);
    }
    return found;
  }

 private:
  struct Changes;

  std::vector<std::unique_ptr<Scene>> scenes_;
  Scene* active_;
};

}  // namespace engine
