#pragma once

#include "types/enums.h"

namespace engine {

// The bones that every model of a person has.
ENUM(HumanBone, (Spine, 0), (Head, 1), (LeftUpperArm, 2), (RightUpperArm, 3), (LeftLowerArm, 4),
     (RightLowerArm, 5), (LeftHand, 6), (RightHand, 7), (LeftUpperLeg, 8), (RightUpperLeg, 9),
     (LeftLowerLeg, 10), (RightLowerLeg, 11), (LeftFoot, 12), (RightFoot, 13))

}  // namespace engine
