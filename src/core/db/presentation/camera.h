#pragma once

#include <string>

#include "core/db/patch.h"
#include "types/interfaces.h"
#include "types/maths.h"
#include "types/text.h"

namespace Db::Camera {

struct CameraSettingsVo {
  // The game itself does not read this.
  types::Vector3 BasicOffset;
  // How far down and up the player can look, in degrees.
  float MaxAngle = 0;
  float MinAngle = 0;

  std::string ToString() const { return types::Format("{0}: {1}", "BasicOffset", BasicOffset); }

  RECORD(CameraSettingsVo, (BasicOffset), (MaxAngle), (MinAngle))
};

struct ICameraBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  virtual const CameraSettingsVo& Settings() const = 0;
};

}  // namespace Db::Camera
