/*
 * Turns the opened state of an entity into the swing of one or two door leaves, with a sound for
 * each change. OnCreated gives the leaves their obstacles for navigation and measures the second
 * one, Link takes the closed angles and registers the listeners, and later events run through
 * SetOpen and Swing to Turn. Link reads the closed angles from the current rotation of the object,
 * so a door that already stood open would take that pose for its closed one.
 */
#include "presentation/objects/door_view.h"

#include "core/db/presentation/sounds.h"
#include "engine/navigation/nav_mesh_obstacle.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/game_entity.h"
#include "inject/container.h"
#include "tween/object_tweens.h"

namespace Ecs::Views::Linkable::Impl {
namespace {

using ::Db::Sound::ESoundFxType;
using types::Vector3;

float SwingOf(EOpenType type) {
  switch (type) {
    case EOpenType::CounterClockwise:
      return -90;
    case EOpenType::Clockwise:
      return 90;
  }
  // A value outside the enum, such as 2, falls through the switch to here, so Link fails instead
  // of leaving a door that does not move.
  throw types::ArgumentOutOfRangeError("openType", std::to_string(static_cast<int>(type)),
                                       "[DoorView] No door opens that way");
}

void AddObstacle(engine::SceneObject& leaf) {
  auto& obstacle = leaf.Add<engine::NavMeshObstacle>();
  obstacle.shape = engine::ObstacleShape::Box;
  obstacle.carves = true;
  obstacle.timeToStationary = 0.1f;
  obstacle.moveThreshold = 0.1f;
  obstacle.carvesOnlyWhenStationary = false;
  // Inactive children are searched too. Without a box the obstacle keeps its default centre and
  // size.
  if (const auto* box = leaf.GetInChildren<engine::BoxCollider>(engine::Inactive::Included)) {
    // The box may sit on a child with a pose of its own, so its centre goes through world space
    // into the frame of the leaf.
    obstacle.center = leaf.InverseTransformPoint(box->object().TransformPoint(box->center()));
    obstacle.size = box->size();
  }
}

void Turn(engine::SceneObject& leaf, const Vector3& angles) {
  // A door that is reversed halfway still has a tween running, and two at once would both write
  // the rotation. The new one starts from wherever the leaf has got to.
  tween::KillAll(leaf);
  tween::Rotate(leaf, angles, DoorView::ROTATION_TIME);
}

}  // namespace

void DoorView::Inject(inject::Container& container) {
  InteractableView::Inject(container);
  soundBase_ = container.TryResolve<::Db::Sound::IInteractSoundBase>();
  container.Fill(soundFxHelper_);
}

void DoorView::OnCreated() {
  if (doorTransform_) AddObstacle(*doorTransform_);
  if (!doorTransform2_) return;
  AddObstacle(*doorTransform2_);
  secondLeafYaw_ = doorTransform2_->rotation().ToEuler().y - object().rotation().ToEuler().y;
}

void DoorView::Link(ecs::Entity* entity, ecs::AnyContext& context) {
  InteractableView::Link(entity, context);
  GameEntity* const own = LinkedEntity();
  own->AddOpenedListener(this);
  own->AddOpenedRemovedListener(this);
  soundFxHelper_->SetAudioSource(audioSource_.Get());

  closedRotation_ = object().rotation().ToEuler();
  swing_ = SwingOf(openType_);
  // Into the state in which it was saved, without a sound.
  isOpen_ = own->isOpened();
  // Calls Swing directly, since SetOpen would return early for a closed door and play a sound for
  // an open one.
  Swing();
}

void DoorView::SetOpen(bool open) {
  // The events of the frame in which it is linked tell it the saved state once more.
  if (std::exchange(isOpen_, open) == open) return;
  Swing();
  if (soundBase_)
    soundFxHelper_->PlayOneShot(
        soundBase_->GetRandomClip(open ? ESoundFxType::DoorOpen : ESoundFxType::DoorClose), 1);
}

void DoorView::Swing() {
  const float yaw = isOpen_ ? swing_ : 0;
  Turn(*doorTransform_, closedRotation_ + Vector3{0, yaw, 0});
  // The second leaf turns the opposite way. With a closed yaw of 30, a swing of 90 and a second
  // leaf at 180, the first goes from 30 to 120 and the second from 210 to 120.
  if (doorTransform2_) Turn(*doorTransform2_, closedRotation_ + Vector3{0, secondLeafYaw_ - yaw, 0});
}

}  // namespace Ecs::Views::Linkable::Impl
