#pragma once

#include "core/values/objects.h"
#include "types/maths.h"
#include "types/record.h"

// How the player's hands hold each weapon.
namespace Db::Player {

struct WorldPlace {
  types::Vector3 position;
  // Angles.
  types::Vector3 rotation;

  RECORD(WorldPlace, (position), (rotation))
};

struct RigSettings {
  // Several flags at once.
  ERigHandsType handsType{};
  WorldPlace weaponPose;
  // Where the elbows point to.
  types::Vector3 rightHint;
  types::Vector3 leftHint;

  RECORD(RigSettings, (handsType), (weaponPose), (rightHint), (leftHint))
};

struct RigVo {
  EObjectType objectType = EObjectType::None;
  RigSettings defaultSettings;
  RigSettings aimSettings;
  WorldPlace rightGrip;
  WorldPlace leftGrip;

  RECORD(RigVo, (objectType, types::Required{}), (defaultSettings), (aimSettings), (rightGrip), (leftGrip))
};

struct IRigSettingsBase {
  virtual ~IRigSettingsBase() = default;
  // Null for a weapon without a pose of its own.
  virtual const RigVo* TryGet(EObjectType weapon) const = 0;
};

}  // namespace Db::Player
