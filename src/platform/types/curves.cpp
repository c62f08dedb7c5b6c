/*
 * Evaluates keyed curves and gradients by finding the two keys around a time with a binary search,
 * which needs sorted keys, and blending between them.
 */
#include "types/curves.h"

#include <algorithm>

namespace types {
namespace {

// The first key that lies behind the time.
template <class Key>
auto KeyBehind(const std::vector<Key>& keys, float time) {
  // A time that equals a key's counts as behind it, so from->time <= time < to->time and the
  // divisions below never meet a length of 0.
  return std::ranges::upper_bound(keys, time, {}, &Key::time);
}

}  // namespace

float Curve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  const auto to = KeyBehind(keys, time);
  if (to == keys.begin()) return to->value;
  const auto from = to - 1;
  if (to == keys.end()) return from->value;
  const float length = to->time - from->time;
  const float t = (time - from->time) / length, t2 = t * t, t3 = t2 * t;
  // Hermite blend; tangents are slopes per unit of time, hence the factor length. Between values 0
  // and 10 with level tangents, t = 0.5 gives 5.
  return (2 * t3 - 3 * t2 + 1) * from->value + (t3 - 2 * t2 + t) * length * from->outTangent +
         (3 * t2 - 2 * t3) * to->value + (t3 - t2) * length * to->inTangent;
}

Color Gradient::Evaluate(float time) const {
  if (keys.empty()) return Color::White;
  const auto to = KeyBehind(keys, time);
  if (to == keys.begin()) return to->color;
  const auto from = to - 1;
  if (to == keys.end()) return from->color;
  return Lerp(from->color, to->color, (time - from->time) / (to->time - from->time));
}

}  // namespace types
