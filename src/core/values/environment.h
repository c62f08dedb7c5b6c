/*
 * Gives fixed numbers to the weather states, the two times of day and the sources of noise.
 */
#pragma once

#include "types/enums.h"

namespace Db::Environment::Vo {

ENUM(EWeatherStatusType, (Heat, 0), (Cold, 1))

ENUM(ETimeOfDay, (Night, 0), (Day, 1))

}  // namespace Db::Environment::Vo

namespace Db::Noise {

ENUM(ENoiseType, (PlayerRun, 0), (GunShot, 1), (PlayerWasAttacked, 2), (ZombieWasAttacked, 3), (RockThrow, 4),
     (Radio, 5), (TV, 6), (CarAlarm, 7))

}  // namespace Db::Noise
