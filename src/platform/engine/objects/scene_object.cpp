/*
 * Holds the pose, the place in the tree and the components of a node. Only local pose values are
 * stored; world values are worked out through the parents at each call, and the world setters turn
 * their argument into local terms before writing it. Pose writes are reported through
 * ObjectTree::PoseChanged. Changes to activity, parent or components are made first and end with
 * ObjectTree's Refresh, which runs the callbacks that follow from them.
 */
#include "engine/objects/scene_object.h"

#include <algorithm>

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/objects/layers.h"
#include "engine/objects/object_tree.h"

namespace engine {
namespace {

using types::Quaternion;
using types::Vector3;

int lastInstanceId = 0;

Vector3 Scaled(const Vector3& vector, const Vector3& scale) {
  return {vector.x * scale.x, vector.y * scale.y, vector.z * scale.z};
}

// What was scaled to nothing comes back as zero.
Vector3 Unscaled(const Vector3& vector, const Vector3& scale) {
  // Dividing by a zero scale would put infinity or NaN into a pose. So (6, 5, 4) by (2, 0, 1)
  // gives (3, 0, 4).
  const auto divide = [](float value, float by) { return by == 0 ? 0 : value / by; };
  return {divide(vector.x, scale.x), divide(vector.y, scale.y), divide(vector.z, scale.z)};
}

}  // namespace

SceneObject::SceneObject(std::string name) : name_(std::move(name)), instanceId_(++lastInstanceId) {}

Handle<SceneObject> SceneObject::Create(std::string name, SceneObject* parent) {
  ObjectTree& tree = ObjectTree::Current();
  SceneObject& object = ObjectTree::NewObject(std::move(name), parent, &Device::Current().scenes().Active());
  // The new object is still inactive here; this is what makes it active and runs callbacks.
  tree.Refresh(object);
  return &object;
}

void SceneObject::SetActive(bool active) {
  if (activeSelf_ == active) return;
  // Only the object's own switch is set here. Refresh derives from it what is active in the
  // hierarchy, so it has to come after.
  activeSelf_ = active;
  ObjectTree::Current().Refresh(*this);
}

void SceneObject::SetParent(SceneObject* parent, KeepPose keep) {
  // With the same parent nothing happens, whatever "keep" says.
  if (parent == parent_ || ObjectTree::IsDoomed(*this)) return;
  ObjectTree::RequirePresent(parent);
  // IsChildOf counts the object itself, so it cannot become its own parent either. A cycle would
  // keep the walks up the parents from ending.
  if (parent && parent->IsChildOf(*this)) {
    throw types::InvalidOperationError(name_ + " cannot become a child of " + parent->name_ +
                                       ", which is below it");
  }
  // Read before Link, because these go through parent_ and would afterwards give the pose below
  // the new parent.
  const Vector3 worldPosition = position();
  const Quaternion worldRotation = rotation();
  const Vector3 worldScale = LossyScale();
  ObjectTree::Link(*this, parent, scene_);
  if (keep == KeepPose::World) {
    // Below an unturned parent at (10, 0, 0) with scale 2, an object at world (14, 0, 0) gets the
    // local position (2, 0, 0), and a world scale of 1 becomes 0.5.
    localPosition_ = parent ? parent->InverseTransformPoint(worldPosition) : worldPosition;
    localRotation_ = parent ? parent->rotation().Inverse() * worldRotation : worldRotation;
    localScale_ = parent ? Unscaled(worldScale, parent->LossyScale()) : worldScale;
  }
  // A doomed object returned at the top, so a mark still found here came from above. Spare needs
  // the new link in place, and leaves the object inactive until the Refresh below.
  if (IsDestroyed()) ObjectTree::Current().Spare(*this);
  ObjectTree::PoseChanged(*this);
  ObjectTree::Current().Refresh(*this);
}

SceneObject& SceneObject::Root() {
  SceneObject* object = this;
  while (object->parent_) object = object->parent_;
  return *object;
}

void SceneObject::layer(int layer) {
  Layers::RequireIndex(layer);
  layer_ = layer;
  ObjectTree::PoseChanged(*this);  // its colliders meet others now, as if they had moved
}

int SceneObject::SiblingIndex() const {
  const std::span<SceneObject*> siblings = Siblings();
  // A free-standing object has no siblings, and gets 0.
  return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  const std::span<SceneObject*> siblings = Siblings();
  const auto from = std::ranges::find(siblings, this);
  // This also keeps an empty list from the clamp below, whose upper bound would be -1.
  if (from == siblings.end()) return;
  const auto to = siblings.begin() + types::Clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  // The siblings in between move by one and keep their order. In A B C D, moving D to 1 gives A D
  // B C, and moving A to 2 gives B C A D.
  if (to < from)
    std::rotate(to, from, from + 1);
  else
    std::rotate(from, from + 1, to + 1);
}

void SceneObject::SetAsFirstSibling() { SetSiblingIndex(0); }
void SceneObject::SetAsLastSibling() { SetSiblingIndex(static_cast<int>(Siblings().size()) - 1); }

bool SceneObject::IsChildOf(const SceneObject& other) const {
  for (const SceneObject* object = this; object; object = object->parent_) {
    if (object == &other) return true;
  }
  return false;
}

SceneObject* SceneObject::FindByName(std::string_view name) {
  if (name_ == name) return this;
  for (SceneObject* child : children_) {
    if (SceneObject* found = child->FindByName(name)) return found;
  }
  return nullptr;
}

void SceneObject::localPosition(const Vector3& position) { SetLocal(localPosition_, position); }
void SceneObject::localRotation(const Quaternion& rotation) { SetLocal(localRotation_, rotation); }
void SceneObject::localScale(const Vector3& scale) { SetLocal(localScale_, scale); }

// Equal values are not filtered out, so writing the same pose again is reported as a change too.
template <class T>
void SceneObject::SetLocal(T& part, const T& value) {
  part = value;
  ObjectTree::PoseChanged(*this);
}

Vector3 SceneObject::position() const {
  return parent_ ? parent_->TransformPoint(localPosition_) : localPosition_;
}

void SceneObject::position(const Vector3& position) {
  localPosition(parent_ ? parent_->InverseTransformPoint(position) : position);
}

// The parent's rotation stands on the left, so the object's own is applied first.
Quaternion SceneObject::rotation() const {
  return parent_ ? parent_->rotation() * localRotation_ : localRotation_;
}

void SceneObject::rotation(const Quaternion& rotation) {
  localRotation(parent_ ? parent_->rotation().Inverse() * rotation : rotation);
}

// Multiplied axis by axis without regard to rotations, so it is only approximate where a turned
// object is below an unevenly scaled one.
Vector3 SceneObject::LossyScale() const {
  return parent_ ? Scaled(parent_->LossyScale(), localScale_) : localScale_;
}

void SceneObject::SetPose(const Vector3& position, const Quaternion& rotation) {
  // Written straight to the field, so that the position setter below reports both changes at once.
  localRotation_ = parent_ ? parent_->rotation().Inverse() * rotation : rotation;
  this->position(position);
}

Vector3 SceneObject::forward() const { return rotation() * Vector3::Forward; }

void SceneObject::forward(const Vector3& direction) { rotation(Quaternion::LookRotation(direction)); }

Vector3 SceneObject::right() const { return rotation() * Vector3::Right; }
Vector3 SceneObject::up() const { return rotation() * Vector3::Up; }

Vector3 SceneObject::TransformDirection(const Vector3& local) const { return rotation() * local; }

// Each step scales, turns and then moves, from this object up to its root. With an unturned object
// at (1, 0, 0) of scale 2 below a parent at (10, 0, 0), the point (3, 0, 0) becomes (7, 0, 0),
// then (17, 0, 0).
Vector3 SceneObject::TransformPoint(const Vector3& local) const {
  Vector3 point = local;
  for (const SceneObject* object = this; object; object = object->parent_) {
    point = object->localPosition_ + object->localRotation_ * Scaled(point, object->localScale_);
  }
  return point;
}

// Undoes TransformPoint in reverse: the root's step first, and in each step the move, the turn,
// then the scale.
Vector3 SceneObject::InverseTransformPoint(const Vector3& world) const {
  const Vector3 point = parent_ ? parent_->InverseTransformPoint(world) : world;
  return Unscaled(localRotation_.Inverse() * (point - localPosition_), localScale_);
}

// A view of the live list, so reordering it reorders the tree. Adding or removing siblings can
// invalidate it.
std::span<SceneObject*> SceneObject::Siblings() const {
  if (parent_) return parent_->children_;
  if (scene_) return scene_->roots_;
  return {};
}

Component& SceneObject::AddComponent(const ComponentClass& componentClass,
                                     const std::function<void(Component&)>& prepare) {
  // With three components present and a class that requires one more, the new ones are at 3 and 4.
  // They are reached by index because "prepare" and the callbacks may add components and so move
  // the list's storage.
  const std::size_t first = components_.size();
  Component& added = ObjectTree::AddComponent(*this, componentClass);
  // Those that the class requires came before it.
  const std::size_t end = components_.size();
  try {
    for (std::size_t i = first; prepare && i < end; ++i) prepare(*components_[i]);
  } catch (...) {
    // The required ones go too, so a failed call leaves none of its additions in use.
    for (std::size_t i = first; i < end; ++i) Destroy(*components_[i]);
    throw;
  }
  // Only after all are prepared, so that no first callback meets an unprepared one among them.
  for (std::size_t i = first; i < end; ++i) ObjectTree::Current().Refresh(*components_[i]);
  return added;
}

Component& SceneObject::AddComponent(types::TypeToken type, const std::function<void(Component&)>& prepare) {
  const ComponentClass* found = ComponentClasses::Find(type);
  if (!found) throw types::ArgumentError(type.FullName() + " is no registered component class");
  return AddComponent(*found, prepare);
}

std::string detail::NameOf(const Object& object) {
  const auto* component = dynamic_cast<const Component*>(&object);
  return component ? component->object().name() : dynamic_cast<const SceneObject&>(object).name();
}

void Destroy(SceneObject& object) { ObjectTree::Current().Destroy(object); }
void Destroy(Component& component) { ObjectTree::Current().Destroy(component); }

}  // namespace engine
