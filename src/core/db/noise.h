#pragma once

#include "core/db/enums/environment.h"
#include "types/record.h"

namespace Db::Noise {

// How far a kind of noise carries and how long it lasts.
struct NoiseVo {
  ENoiseType Type{};
  float Radius = 0;
  float TimerLengthS = 0;

  RECORD(NoiseVo, (Type), (Radius), (TimerLengthS))
};

}  // namespace Db::Noise
