#include "engine/rendering/camera_rig.h"

#include <algorithm>
#include <ranges>

#include "engine/device/device.h"
#include "engine/objects/layers.h"
#include "engine/objects/roster.h"
#include "engine/physics/physics.h"
#include "engine/rendering/camera.h"

namespace engine {
namespace {

using types::Vector3;

Roster<VirtualCamera>& Enabled() { return Device::Current().Part<Roster<VirtualCamera>>(); }

// As far as a ball of that radius gets.
Vector3 Advance(const Vector3& from, const Vector3& to, float radius, int obstacles) {
  const auto hit = Device::Current().physics().SphereCast({from, to - from}, radius, Distance(from, to),
                                                          obstacles, Triggers::Ignored);
  return hit ? from + (to - from).Normalized() * hit->distance : to;
}

}  // namespace

void VirtualCamera::OnEnabled() { Enabled().Join(*this); }

void VirtualCamera::OnDisabled() { Enabled().Leave(*this); }

void VirtualCamera::Place() {
  if (follow_) object().SetPose(follow_->TransformPoint(offset_), follow_->rotation());
  if (lookAt_) {
    const Vector3 direction = lookAt_->position() - object().position();
    if (direction != Vector3::Zero) object().rotation(types::Quaternion::LookRotation(direction));
  }
  // Last, so that an obstacle moves the picture but does not turn it.
  if (follow_) object().position(FreePlace(object().position()));
}

Vector3 VirtualCamera::FreePlace(const Vector3& wanted) const {
  constexpr float Room = 0.1f;
  // Or what ended the first part of the way would also end the second.
  constexpr float LessRoom = 0.09f;
  const int obstacles = Layers::Mask(obstacles_);
  const Vector3 followed = follow_->position();
  Vector3 place = followed;
  // What it follows can itself be in a wall, so the way begins in the middle of the body that carries that.
  if (const SceneObject* body = follow_->parent())
    place = Advance({body->position().x, followed.y, body->position().z}, followed, Room, obstacles);
  return Advance(place, place + wanted - followed, LessRoom, obstacles);
}

void CameraBrain::ManualUpdate() {
  const auto latestFirst = Enabled().members() | std::views::reverse;
  const auto found = std::ranges::find(latestFirst, false, &VirtualCamera::IsDestroyed);
  if (found == latestFirst.end()) return;
  VirtualCamera& active = **found;
  active.Place();
  object().SetPose(active.object().position(), active.object().rotation());
  if (Camera* camera = object().Get<Camera>()) camera->farClipPlane(active.farClipPlane());
}

}  // namespace engine
