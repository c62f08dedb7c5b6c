#include "engine/rendering/camera_rig.h"

#include <algorithm>
#include <ranges>

#include "engine/device/device.h"
#include "engine/objects/roster.h"
#include "engine/rendering/camera.h"

namespace engine {
namespace {

Roster<VirtualCamera>& Enabled() { return Device::Current().Part<Roster<VirtualCamera>>(); }

}  // namespace

void VirtualCamera::OnEnabled() { Enabled().Join(*this); }

void VirtualCamera::OnDisabled() { Enabled().Leave(*this); }

void VirtualCamera::Place() {
  if (follow_) object().SetPose(follow_->TransformPoint(offset_), follow_->rotation());
  if (!lookAt_) return;
  const types::Vector3 direction = lookAt_->position() - object().position();
  if (direction != types::Vector3::Zero) object().rotation(types::Quaternion::LookRotation(direction));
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
