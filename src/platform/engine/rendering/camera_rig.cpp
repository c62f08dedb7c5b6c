#include "engine/rendering/camera_rig.h"

#include <algorithm>
#include <vector>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"

namespace engine {
namespace {

// The enabled ones of a device.
struct VirtualCameras {
  std::vector<VirtualCamera*> all;
};

std::vector<VirtualCamera*>& AllVirtualCameras() { return Device::Current().Part<VirtualCameras>().all; }

}  // namespace

void VirtualCamera::OnEnabled() { AllVirtualCameras().push_back(this); }

void VirtualCamera::OnDisabled() { std::erase(AllVirtualCameras(), this); }

void VirtualCamera::Place() {
  if (follow_) object().SetPose(follow_->TransformPoint(offset_), follow_->rotation());
  if (!lookAt_) return;
  const types::Vector3 direction = lookAt_->position() - object().position();
  if (direction != types::Vector3::Zero) object().rotation(types::Quaternion::LookRotation(direction));
}

void CameraBrain::ManualUpdate() {
  if (AllVirtualCameras().empty()) return;
  VirtualCamera& active = *AllVirtualCameras().back();
  active.Place();
  object().SetPose(active.object().position(), active.object().rotation());
  if (Camera* camera = object().Get<Camera>()) camera->farClipPlane(active.farClipPlane());
}

}  // namespace engine
