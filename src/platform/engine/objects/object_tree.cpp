/*
 * Builds and takes apart the tree of scene objects and brings the callbacks to their components. A
 * change of activity sets the flags of a whole subtree before its components are called from a
 * Round. An enabled component waits in waiting_ until StartWaiting starts it, goes through
 * joining_ into the ordered listed_ if its class repeats, and is then called by Run at the frame's
 * moments. Destroy marks and queues; RemoveDestroyed later sends the last callbacks and discards.
 * Exceptions from callbacks are logged, so the walk and its bookkeeping go on.
 */
#include "engine/objects/object_tree.h"

#include <algorithm>

#include "engine/content/object_references.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/objects/component.h"
#include "types/log.h"

namespace engine {
namespace {

template <class... P, class... A>
void Call(Component& component, void (Component::*callback)(P...), A... arguments) {
  try {
    (component.*callback)(arguments...);
  } catch (...) {
    types::Log::CurrentException(component.object().name());
  }
}

bool Repeats(const ComponentClass& entry) {
  return entry.updates || entry.lateUpdates || entry.physicsUpdates || entry.gui || entry.gizmos;
}

template <class T>
void Erase(std::vector<T*>& list, const T& item) {
  // A tree is taken apart from its last child on.
  list.erase(list.back() == &item ? list.end() - 1 : std::ranges::find(list, &item));
}

std::uint32_t componentCount = 0;

}  // namespace

// A snapshot of components to call, retained so that a callback may destroy or move them. Rounds
// nest: one begun in a callback stacks its entries behind these in the shared vector and must end
// first. Positions serve instead of iterators, since an inner round may make the vector move its
// memory.
class ObjectTree::Round {
 public:
  explicit Round(ObjectTree& tree) : all_(tree.gathered_), begin_(all_.size()), done_(begin_), end_(begin_) {}
  Round(const Round&) = delete;
  Round& operator=(const Round&) = delete;
  // Releases what Finish has not reached, which is everything after ForEach alone, and cuts the
  // vector back for the outer round.
  ~Round() {
    Finish([](Component&) {});
    all_.resize(begin_);
  }

  // The object's components and those of all below it, parents first.
  void Gather(const SceneObject& object) {
    for (Component* component : object.components_) Gather(*component);
    for (const SceneObject* child : object.children_) Gather(*child);
  }

  // The same for the part of the tree whose activity changes with the object's; changes it.
  void GatherSwitching(SceneObject& object, bool active) {
    object.activeInHierarchy_ = active;
    for (Component* component : object.components_) Gather(*component);
    for (SceneObject* child : object.children_) {
      if (child->activeSelf_ && child->activeInHierarchy_ != active) GatherSwitching(*child, active);
    }
  }

  // The same for the components that are not yet marked as destroyed; marks the objects.
  void GatherMarking(SceneObject& object) {
    object.destroyed_ = true;
    for (Component* component : object.components_) {
      if (!component->destroyed_) Gather(*component);
    }
    for (SceneObject* child : object.children_) GatherMarking(*child);
  }

  template <class F>
  void ForEach(F&& call) {
    for (std::size_t i = begin_; i < end_; ++i) call(*all_[i]);
  }

  // The last walk, which lets go of each at once: a large tree is not fetched from memory again for that.
  template <class F>
  void Finish(F&& call) {
    // The release may free the component. done_ moves on in the same step, so the destructor does
    // not release it again.
    for (; done_ < end_; all_[done_++]->Release()) call(*all_[done_]);
  }

 private:
  void Gather(Component& component) {
    component.Retain();
    all_.push_back(&component);
    // Gather only while no inner round is alive, or its entries would count as this round's.
    end_ = all_.size();
  }

  std::vector<Component*>& all_;
  std::size_t begin_;
  std::size_t done_;
  std::size_t end_;
};

ObjectTree::ObjectTree(FrameLoop& frame) {
  const auto run = [&](Moment moment, bool ComponentClass::*wants, void (Component::*callback)()) {
    hooks_.push_back(frame.On(moment, [this, wants, callback] { Run(wants, callback); }));
  };
  run(Moment::PhysicsUpdate, &ComponentClass::physicsUpdates, &Component::OnPhysicsUpdate);
  run(Moment::Update, &ComponentClass::updates, &Component::OnUpdate);
  run(Moment::LateUpdate, &ComponentClass::lateUpdates, &Component::OnLateUpdate);
  run(Moment::Gui, &ComponentClass::gui, &Component::OnGui);
  run(Moment::Gui, &ComponentClass::gizmos, &Component::OnGizmos);
  hooks_.push_back(frame.On(Moment::Destruction, [this] { RemoveDestroyed(); }));
}

ObjectTree::~ObjectTree() {
  for (const auto* list : {&waiting_, &listed_, &joining_}) {
    for (Component* component : *list) component->Release();
  }
}

SceneObject& ObjectTree::NewObject(std::string name, SceneObject* parent, Scene* scene) {
  RequirePresent(parent);
  auto* object = new SceneObject(std::move(name));
  // The tree's own hold, given up in Discard; a component's lasts from NewComponent to LetGo.
  object->Retain();
  Link(*object, parent, scene);
  return *object;
}

// Sends no callback: OnCreated and OnEnabled come with a Refresh.
Component& ObjectTree::NewComponent(SceneObject& object, const ComponentClass& componentClass) {
  Component* component = componentClass.create();
  component->Retain();
  component->object_ = &object;
  component->class_ = &componentClass;
  // The object's id fills the upper 32 bits and a running number the lower, so the list sorts by
  // object, then by age: numbers 3 and 9 of object 5 both come before number 4 of object 6.
  component->order_ =
      (std::uint64_t{static_cast<std::uint32_t>(object.instanceId_)} << 32) | ++componentCount;
  object.components_.push_back(component);
  // Lets PoseChanged pass over the components of objects without listeners; Remove counts down
  // again.
  if (componentClass.poseChanges) ++object.poseListeners_;
  return *component;
}

Component& ObjectTree::AddComponent(SceneObject& object, const ComponentClass& componentClass) {
  RequirePresent(&object);
  const auto has = [&](const auto& isWanted) {
    return std::ranges::any_of(object.components_,
                               [&](Component* other) { return !object.Skips(*other) && isWanted(*other); });
  };
  if (componentClass.onePerObject && has([&](Component& other) { return other.class_ == &componentClass; })) {
    throw types::InvalidOperationError("An object can have only one " + componentClass.type.Name());
  }
  const ComponentClass* required = componentClass.required();
  // By recursion, what the required component itself requires goes in before it.
  if (required && !has(componentClass.isRequired)) AddComponent(object, *required);
  return NewComponent(object, componentClass);
}

void ObjectTree::RequirePresent(const SceneObject* object) {
  // Null passes, and so does an object that is marked but still in a scene; Discard takes it out
  // of the scene.
  if (object && object->IsDestroyed() && !object->scene_) {
    throw types::InvalidOperationError("The object " + object->name_ + " was destroyed");
  }
}

void ObjectTree::Discard(SceneObject& root) {
  // From the leaves up: each object keeps its last place in the world as its own pose.
  while (!root.children_.empty()) Discard(*root.children_.back());
  // Read before Link cuts the parent off, since the place in the world depends on it.
  const types::Vector3 position = root.position();
  const types::Quaternion rotation = root.rotation();
  const types::Vector3 scale = root.LossyScale();
  Link(root, nullptr, nullptr);
  root.localPosition_ = position;
  root.localRotation_ = rotation;
  root.localScale_ = scale;
  root.activeInHierarchy_ = false;
  root.destroyed_ = root.doomed_ = true;
  for (Component* component : std::exchange(root.components_, {})) LetGo(*component);
  root.Release();
}

void ObjectTree::LetGo(Component& component) {
  component.destroyed_ = component.doomed_ = true;
  // Objects that refer to each other would keep each other for ever.
  VisitObjectReferences(component, [](const ObjectReferenceType& reference, void* value) {
    if (reference.IsEmpty(value)) reference.Clear(value);
  });
  component.Release();
}

// Changes only the links and the scene; poses stay as they are, and activity is left for Refresh.
// A parent outweighs the given scene, and with neither the object stands free.
void ObjectTree::Link(SceneObject& object, SceneObject* parent, Scene* scene) {
  if (object.parent_)
    Erase(object.parent_->children_, object);
  else if (object.scene_)
    Erase(object.scene_->roots_, object);
  object.parent_ = parent;
  if (parent)
    parent->children_.push_back(&object);
  else if (scene)
    scene->roots_.push_back(&object);

  const auto enter = [](auto& self, SceneObject& entering, Scene* into) -> void {
    entering.scene_ = into;
    for (SceneObject* child : entering.children_) self(self, *child, into);
  };
  Scene* into = parent ? parent->scene_ : scene;
  if (object.scene_ != into) enter(enter, object, into);
}

void ObjectTree::PoseChanged(SceneObject& object) {
  if (object.poseListeners_ > 0) {
    for (Component* component : object.components_) {
      if (component->class_->poseChanges && !component->IsDestroyed())
        Call(*component, &Component::OnPoseChanged);
    }
  }
  for (SceneObject* child : object.children_) PoseChanged(*child);
}

// Takes the parent's flag as settled, so a parent must be refreshed before its children. Without a
// scene nothing is meant to be active.
bool ObjectTree::IsMeantActive(const SceneObject& object) {
  return object.activeSelf_ && !object.IsDestroyed() && object.scene_ &&
         (!object.parent_ || object.parent_->activeInHierarchy_);
}

void ObjectTree::Refresh(SceneObject& object) {
  SceneObject* const one = &object;
  Refresh({&one, 1});
}

// Objects that go inactive are dealt with at once, the others gathered. These get OnCreated in one
// walk and OnEnabled in a second: with A above B, A created, B created, A enabled, B enabled.
void ObjectTree::Refresh(std::span<SceneObject* const> objects) {
  Round activated(*this);
  for (SceneObject* object : objects) {
    const bool active = IsMeantActive(*object);
    if (active == object->activeInHierarchy_) continue;
    if (active)
      activated.GatherSwitching(*object, true);
    else
      Deactivate(*object);
  }
  activated.ForEach([&](Component& component) { Create(component); });
  activated.ForEach([&](Component& component) { Enable(component); });
}

// A disabled component of an active object is created too; only OnEnabled has to wait.
void ObjectTree::Refresh(Component& component) {
  Create(component);
  if (component.enabled_)
    Enable(component);
  else
    Disable(component);
}

void ObjectTree::Deactivate(SceneObject& object) {
  Round round(*this);
  round.GatherSwitching(object, false);
  round.Finish([&](Component& component) {
    // Unless an earlier one has shown the object again.
    if (!component.object_->activeInHierarchy_) Disable(component);
  });
}

void ObjectTree::Create(Component& component) {
  if (component.created_ || component.IsDestroyed() || !component.object_->activeInHierarchy_) return;
  // Set before the call, so a Refresh from within OnCreated does not repeat it.
  component.created_ = true;
  Call(component, &Component::OnCreated);
}

void ObjectTree::Enable(Component& component) {
  if (component.live_ || !component.IsActiveAndEnabled() || component.IsDestroyed()) return;
  component.live_ = true;
  // One that has started goes back to the list, a new one queues for OnStart. awaitsStart_ keeps
  // it from queueing twice when it is switched off and on before its start.
  if (component.started_) {
    List(component);
  } else if (!component.awaitsStart_) {
    component.awaitsStart_ = true;
    component.Retain();
    waiting_.push_back(&component);
  }
  Call(component, &Component::OnEnabled);
}

void ObjectTree::Disable(Component& component) {
  if (!component.live_) return;
  component.live_ = false;
  // It stays on the list until UpdateList, since Run may be walking it; enabled again before then,
  // it keeps its place.
  listChanged_ = listChanged_ || component.listed_;
  Call(component, &Component::OnDisabled);
}

// Marks the whole subtree, but dooms only this object and its own components: children can still
// be taken away until RemoveDestroyed. As the guard is doomed_, a child merely marked with its
// parent can still be destroyed in its own right.
void ObjectTree::Destroy(SceneObject& object) {
  if (std::exchange(object.doomed_, true)) return;
  destroyed_.emplace_back(&object);
  MarkDestroyed(object);
  for (std::size_t i = 0; i < object.components_.size(); ++i) Doom(*object.components_[i]);
}

void ObjectTree::MarkDestroyed(SceneObject& object) {
  Round round(*this);
  round.GatherMarking(object);
  round.Finish([](Component& component) {
    if (std::exchange(component.destroyed_, true)) return;
    Call(component, &Component::OnDestroyRequested);
  });
}

void ObjectTree::Destroy(Component& component) {
  if (component.doomed_) return;
  destroyed_.emplace_back(&component);
  if (!std::exchange(component.destroyed_, true)) Call(component, &Component::OnDestroyRequested);
  Doom(component);
}

void ObjectTree::Doom(Component& component) {
  if (!std::exchange(component.doomed_, true)) Call(component, &Component::OnDestroyCertain);
}

// Takes the mark back from a subtree moved out from under a destroyed parent. Link must come
// first, since the new parent is read here. Marks are worked out downwards, and doomed ones stay:
// with C spared and its child G doomed, C is clear and G still goes. All of it is left inactive
// until a Refresh.
void ObjectTree::Spare(SceneObject& object) {
  const auto unmark = [](auto& self, SceneObject& spared) -> void {
    spared.activeInHierarchy_ = false;
    spared.destroyed_ = spared.doomed_ || (spared.parent_ && spared.parent_->destroyed_);
    for (Component* component : spared.components_)
      component->destroyed_ = component->doomed_ || spared.destroyed_;
    for (SceneObject* child : spared.children_) self(self, *child);
  };
  unmark(unmark, object);
  Round round(*this);
  round.Gather(object);
  round.ForEach([&](Component& component) {
    if (!component.object_->activeInHierarchy_) Disable(component);
  });
}

void ObjectTree::RemoveDestroyed() {
  // By position, since callbacks may destroy more, which joins the queue and goes in this same
  // pass. The handle is moved out because the queue may move its memory.
  for (std::size_t i = 0; i < destroyed_.size(); ++i) {
    const Handle<Object> next = std::move(destroyed_[i]);
    if (auto* component = dynamic_cast<Component*>(&*next))
      Remove(*component);
    else
      Remove(static_cast<SceneObject&>(*next));
  }
  destroyed_.clear();
}

void ObjectTree::DestroyAll(Scene& scene) {
  // Repeats because callbacks may add roots; the copy lets the list change during the walk.
  while (!scene.roots_.empty()) {
    for (SceneObject* root : std::vector(scene.roots_)) Destroy(*root);
    RemoveDestroyed();
  }
}

void ObjectTree::Remove(SceneObject& object) {
  // Gone together with its parent.
  if (!object.parent_ && !object.scene_) return;
  MarkDestroyed(object);  // what has joined it since it was destroyed
  // OnDisabled goes through the subtree before the first OnDestroyed.
  if (object.activeInHierarchy_) Deactivate(object);
  {
    Round round(*this);
    round.Gather(object);
    round.Finish([&](Component& component) {
      if (!component.object_->IsChildOf(object)) return;  // an earlier one has taken it away
      // Dooms the chain up to the root before the component hears of it, so that Spare no longer
      // clears these objects.
      for (SceneObject* going = &*component.object_; going != &object; going = going->parent_)
        going->doomed_ = true;
      Doom(component);
      // One that was never created hears OnDestroyCertain but not OnDestroyed.
      if (component.created_) Call(component, &Component::OnDestroyed);
    });
  }
  Discard(object);
}

void ObjectTree::Remove(Component& component) {
  SceneObject& object = *component.object_;
  // Gone together with its object.
  if (std::ranges::find(object.components_, &component) == object.components_.end()) return;
  Disable(component);
  if (component.created_) Call(component, &Component::OnDestroyed);
  if (component.class_->poseChanges) --object.poseListeners_;
  Erase(object.components_, component);
  LetGo(component);
}

void ObjectTree::List(Component& component) {
  if (component.listed_ || !Repeats(*component.class_)) return;
  component.listed_ = true;
  component.Retain();
  joining_.push_back(&component);
}

// Gathers all loaded scenes before the first call, so components added by a call do not hear it,
// and those it disables or destroys are passed over.
void ObjectTree::Broadcast(const std::function<void(Component&)>& call) {
  Round round(*this);
  for (const auto& scene : Device::Current().scenes().loaded()) {
    for (const SceneObject* root : scene->roots()) round.Gather(*root);
  }
  round.ForEach([&](Component& component) {
    if (!component.live_ || component.IsDestroyed()) return;
    try {
      call(component);
    } catch (...) {
      types::Log::CurrentException(component.object().name());
    }
  });
}

// Components whose scene holds starts back are moved to the front, and the rest of the stretch is
// cut out. With three waiting and only the second held, it lands in place 0 and places 1 and 2 go.
// What OnStart enables is appended behind count and waits for the next pass.
void ObjectTree::StartWaiting() {
  std::size_t kept = 0;
  const std::size_t count = waiting_.size();
  for (std::size_t i = 0; i < count; ++i) {
    Component& component = *waiting_[i];
    const bool starts = component.live_ && !component.IsDestroyed();
    if (starts && component.object_->scene_->IsStartHeld()) {
      waiting_[kept++] = &component;
      continue;
    }
    // Cleared also for one that is disabled by now, so that Enable can queue it again.
    component.awaitsStart_ = false;
    if (starts) {
      component.started_ = true;
      List(component);
      Call(component, &Component::OnStart);
    }
    component.Release();
  }
  waiting_.erase(waiting_.begin() + static_cast<std::ptrdiff_t>(kept),
                 waiting_.begin() + static_cast<std::ptrdiff_t>(count));
}

void ObjectTree::UpdateList() {
  // Joining comes before the clearing, so one that was disabled while in joining_ is dropped in
  // the same pass.
  for (Component* component : joining_) {
    listed_.insert(std::ranges::upper_bound(listed_, component->order_, {}, &Component::order_), component);
  }
  joining_.clear();
  if (!std::exchange(listChanged_, false)) return;
  std::erase_if(listed_, [](Component* component) {
    if (component->live_) return false;
    component->listed_ = false;
    component->Release();
    return true;
  });
}

// Starts come before the calls of each moment, so a component has had OnStart before its first
// repeating callback.
void ObjectTree::Run(bool ComponentClass::*wants, void (Component::*callback)()) {
  StartWaiting();
  UpdateList();
  // Fixed while it is walked: who joins or leaves does so before the next pass.
  for (Component* component : listed_) {
    // Tested at each call, since an earlier callback in this pass may have disabled or destroyed
    // the component.
    if (component->class_->*wants && component->live_ && !component->IsDestroyed())
      Call(*component, callback);
  }
}

}  // namespace engine
