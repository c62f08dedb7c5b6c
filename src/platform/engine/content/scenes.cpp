/*
 * Loads, unloads and searches the scenes of a device. Scenes::Load and Unload check the name at
 * once, then hand a coroutine to the device's routines and return a SceneChange that tells how far
 * it is. A scene is built out of sight and joins the list only when it may become active. One that
 * goes is first marked as leaving, which hides it from Find, then loses its objects at the end of
 * a frame and is dropped in the next.
 */
#include "engine/content/scenes.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/content/content.h"
#include "engine/device/device.h"
#include "engine/device/routines.h"
#include "engine/objects/object_tree.h"
#include "io/files.h"
#include "types/log.h"

namespace engine {
namespace {

// So many objects of a scene are built in one frame.
constexpr int ObjectsPerFrame = 200;

// The path begins among these.
SceneObject* FindByPath(std::span<SceneObject* const> objects, std::string_view path) {
  // For "House/Door" this looks for "House" here and "Door" among its children. If the first
  // "House" has no such child, the search goes on with the next one.
  const std::size_t slash = path.find('/');
  for (SceneObject* object : objects) {
    if (!object->ActiveInHierarchy() || object->name() != path.substr(0, slash)) continue;
    if (slash == std::string_view::npos) return object;
    if (SceneObject* found = FindByPath(object->children(), path.substr(slash + 1))) return found;
  }
  return nullptr;
}

// Looks at an object, then its children, then its next sibling. An inactive object hides its whole
// branch.
SceneObject* FindAnywhere(std::span<SceneObject* const> objects, std::string_view name) {
  for (SceneObject* object : objects) {
    if (!object->ActiveInHierarchy()) continue;
    if (object->name() == name) return object;
    if (SceneObject* found = FindAnywhere(object->children(), name)) return found;
  }
  return nullptr;
}

}  // namespace

Scene::~Scene() {
  // What never became active.
  while (!roots_.empty()) ObjectTree::Discard(*roots_.back());
}

Hook Scene::HoldStart() {
  Hook hold = startHold_.lock();
  // Callers share one token, and the scene holds it only weakly, so the hold ends when the last of
  // them lets go.
  if (!hold) startHold_ = hold = std::make_shared<char>();
  return hold;
}

// The work of loading and unloading, spread over frames.
struct Scenes::Changes {
  static std::shared_ptr<SceneChange> Start(std::shared_ptr<SceneChange> change, Routine work) {
    Device::Current().routines().Start(Run(change, std::move(work)));
    return change;
  }

  // Holds the change by shared pointer for as long as the work runs, which is what keeps the
  // reference given to Load valid even if the caller drops its own.
  static Routine Run(std::shared_ptr<SceneChange> change, Routine work) {
    try {
      co_await work;
    } catch (...) {
      change->hasFailed_ = true;
      throw;
    }
    change->progress_ = 1;
    change->isDone_ = true;
    change->done_.Next();
  }

  static Routine Load(Scenes& scenes, std::filesystem::path file, std::string name, LoadMode mode,
                      SceneChange& change) {
    co_await NextFrame();
    const io::JsonDocument document(io::ReadText(file), file.string());
    // Belongs to this coroutine until it is ready, so an error on the way destroys it together
    // with the objects built so far.
    auto built = std::make_unique<Scene>(name);
    TreeReader reader(document, Device::Current().resources());
    reader.Plan(*built);
    for (int count = 1; reader.BuildNext(); ++count) {
      // Building counts for the first 0.9: halfway through, this is 0.45. Run sets 1 at the end.
      change.progress_ = 0.9f * reader.Progress();
      if (count % ObjectsPerFrame == 0) co_await NextFrame();
    }
    reader.Connect();
    co_await NextFrame();
    co_await While([&] { return !change.allowActivation_; });

    // The list holds pointers, so this reference stays valid when the list grows or shrinks during
    // the waits below.
    Scene& scene = *scenes.scenes_.emplace_back(std::move(built));
    if (mode == LoadMode::Single) {
      scenes.active_ = &scene;
      std::vector<Scene*> others;
      for (const auto& other : scenes.scenes_ | std::views::drop(1)) {
        // Skips scenes that are already leaving, since another routine drops them; dropping one
        // twice would use a destroyed scene.
        if (other.get() != &scene && !std::exchange(other->isLeaving_, true)) others.push_back(other.get());
      }
      co_await FrameEnd();
      for (Scene* other : others) Leave(*other);
      co_await NextFrame();
      // The others are gone before Refresh below, so their objects and the new ones are not active
      // side by side.
      for (Scene* other : others) Drop(scenes, *other);
    }
    ObjectTree::Current().Refresh(scene.roots_);
  }

  static Routine Unload(Scenes& scenes, Scene& scene) {
    co_await FrameEnd();
    Leave(scene);
    co_await NextFrame();
    Drop(scenes, scene);
  }

  // Its objects go when the frame is over.
  static void Leave(Scene& scene) {
    try {
      scene.unloading_.Next();
    } catch (...) {
      // A listener that throws is logged and does not keep the objects from being destroyed.
      types::Log::CurrentException(scene.name_);
    }
    // Goes over a copy, so that changes to roots_ cannot upset the loop.
    for (SceneObject* root : std::vector(scene.roots_)) Destroy(*root);
  }

  static void Drop(Scenes& scenes, Scene& scene) {
    ObjectTree::Current().DestroyAll(scene);
    // Destroys the scene itself; the reference is dead afterwards.
    std::erase_if(scenes.scenes_, [&](const auto& loaded) { return loaded.get() == &scene; });
  }
};

Scenes::Scenes() {
  // Has to stay first: Keep takes the front, and Find and the unloading code skip exactly one.
  scenes_.push_back(std::make_unique<Scene>("Kept"));
  scenes_.push_back(std::make_unique<Scene>("Untitled"));
  active_ = scenes_.back().get();
}

Scenes::~Scenes() = default;

std::shared_ptr<SceneChange> Scenes::Load(std::string_view name, LoadMode mode) {
  std::filesystem::path file = Device::Current().resources().FindScene(name);
  if (file.empty()) throw types::KeyNotFoundError("There is no scene '" + std::string(name) + "'");
  auto change = std::make_shared<SceneChange>();
  return Changes::Start(change, Changes::Load(*this, std::move(file), std::string(name), mode, *change));
}

std::shared_ptr<SceneChange> Scenes::Unload(std::string_view name) {
  Scene& scene = Get(name);
  if (&scene == active_) {
    const auto others = std::views::reverse(scenes_ | std::views::drop(1));
    // The latest other scene that stays takes over: with A, B and C loaded and C active, unloading
    // C makes B active. Without one this throws before anything has changed.
    const auto next = std::ranges::find_if(
        others, [&](const auto& other) { return other.get() != &scene && !other->isLeaving_; });
    if (next == others.end()) throw types::InvalidOperationError("The last scene cannot be unloaded");
    active_ = next->get();
  }
  scene.isLeaving_ = true;
  return Changes::Start(std::make_shared<SceneChange>(), Changes::Unload(*this, scene));
}

void Scenes::UnloadAll() {
  for (std::size_t i = scenes_.size(); i-- > 0;) {
    Changes::Leave(*scenes_[i]);
    // The emptied scenes stay in the list, so active_ remains valid.
    ObjectTree::Current().DestroyAll(*scenes_[i]);
  }
}

void Scenes::SetActive(std::string_view name) { active_ = &Get(name); }

Scene& Scenes::Get(std::string_view name) const {
  Scene* found = Find(name);
  if (!found) throw types::KeyNotFoundError("No scene '" + std::string(name) + "' is loaded");
  return *found;
}

Scene* Scenes::Find(std::string_view name) const {
  for (const auto& scene : scenes_ | std::views::drop(1)) {
    if (scene->name() == name && !scene->isLeaving_) return scene.get();
  }
  return nullptr;
}

void Scenes::Keep(SceneObject& object) {
  ObjectTree::RequirePresent(&object);
  // Moves the root, not just the object, since a scene lists whole trees by their roots.
  ObjectTree::Link(object.Root(), nullptr, scenes_.front().get());
}

SceneObject* Scenes::FindObject(std::string_view path) const {
  const auto find = path.find('/') == std::string_view::npos ? FindAnywhere : FindByPath;
  for (const auto& scene : scenes_) {
    if (SceneObject* found = find(scene->roots(), path)) return found;
  }
  return nullptr;
}

}  // namespace engine
