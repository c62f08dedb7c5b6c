#pragma once

#include <functional>

namespace tween {

// From the share of the time that has passed to the share of the way that is done, both 0 to 1. The way may
// lead beyond its ends in between.
using Ease = std::function<float(float)>;

float Linear(float time);
float OutQuad(float time);
float InCubic(float time);
float InQuint(float time);
// Take a run-up, or go too far and come back, by a tenth of the way.
float InBack(float time);
float OutBack(float time);
// The same with another overshoot than the usual 1.70158.
Ease InBackBy(float overshoot);
Ease OutBackBy(float overshoot);

}  // namespace tween
