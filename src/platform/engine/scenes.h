#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame.h"
#include "engine/scene_object.h"
#include "rx/subject.h"

namespace engine {

// Scene objects that came, and go, together.
class Scene {
 public:
  explicit Scene(std::string name) : name_(std::move(name)) {}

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
  friend class SceneObject;

  std::string name_;
  std::vector<SceneObject*> roots_;
  std::weak_ptr<void> startHold_;
  rx::Subject<> unloading_;
};

// The loaded scenes of a device, in loading order. There is always an active one, where new objects go.
class Scenes {
 public:
  Scenes();
  ~Scenes();

  Scene& Active() const { return *active_; }
  std::span<const std::unique_ptr<Scene>> loaded() const { return scenes_; }
  // Null when no scene of that name is loaded.
  Scene* Find(std::string_view name) const;

 private:
  std::vector<std::unique_ptr<Scene>> scenes_;
  Scene* active_;
};

}  // namespace engine
