/*
 * Curves that turn the share of time passed into the share of the way done, each giving 0 at 0 and
 * 1 at 1.
 */
#include "tween/ease.h"

namespace tween {
namespace {

constexpr float TenthOfTheWay = 1.70158f;

// Dips below 0 first: with 1.70158 it is lowest at time 0.42, at about -0.1.
float Back(float time, float overshoot) { return time * time * ((overshoot + 1) * time - overshoot); }

}  // namespace

float Linear(float time) { return time; }
float OutQuad(float time) { return time * (2 - time); }
float InCubic(float time) { return time * time * time; }
float InQuint(float time) { return time * time * time * time * time; }
float InBack(float time) { return Back(time, TenthOfTheWay); }
float OutBack(float time) { return 1 - Back(1 - time, TenthOfTheWay); }

Ease InBackBy(float overshoot) {
  return [overshoot](float time) { return Back(time, overshoot); };
}

Ease OutBackBy(float overshoot) {
  return [overshoot](float time) { return 1 - Back(1 - time, overshoot); };
}

}  // namespace tween
