#pragma once

#include <vector>

#include "types/maths.h"

namespace types {

// A smooth line through its keys, each with the slope at which the line arrives and leaves. Keys stand in
// order of time; before the first and behind the last the line is level.
struct Curve {
  struct Key {
    float time = 0;
    float value = 0;
    float inTangent = 0;
    float outTangent = 0;

    friend bool operator==(const Key&, const Key&) = default;
    RECORD(Key, (time), (value), (inTangent), (outTangent))
  };

  std::vector<Key> keys;

  // 0 without keys.
  float Evaluate(float time) const;

  friend bool operator==(const Curve&, const Curve&) = default;
  RECORD(Curve, (keys))
};

// Colours over 0..1. Keys stand in order of time.
struct Gradient {
  struct Key {
    float time = 0;
    Color color;

    friend bool operator==(const Key&, const Key&) = default;
    RECORD(Key, (time), (color))
  };

  std::vector<Key> keys;

  // White without keys.
  Color Evaluate(float time) const;

  friend bool operator==(const Gradient&, const Gradient&) = default;
  RECORD(Gradient, (keys))
};

}  // namespace types
