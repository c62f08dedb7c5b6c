#pragma once

#include "core/db/patch.h"
#include "core/values/environment.h"
#include "types/interfaces.h"
#include "types/record.h"

namespace Db::Noise {

// How far a kind of noise carries beyond what enemies notice around them, in metres, and how long it lasts,
// in seconds.
struct NoiseVo {
  ENoiseType Type{};
  float Radius = 0;
  float TimerLengthS = 0;

  RECORD(NoiseVo, (Type, types::Required{}), (Radius), (TimerLengthS))
};

struct INoiseSettingsBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  // An error for a type that the table lacks.
  virtual const NoiseVo& GetNoise(ENoiseType type) const = 0;
};

}  // namespace Db::Noise
