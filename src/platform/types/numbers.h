#pragma once

#include <cstdint>

// Arithmetic that the game's rules rely on: nothing here overflows, wraps or depends on the rounding mode of
// a cast.
namespace types {

// Below the lower bound gives the lower, else above the upper gives the upper; crossed bounds are legal.
template <class T>
constexpr T Clamp(T value, T lower, T upper) {
  if (value < lower) return lower;
  if (value > upper) return upper;
  return value;
}

constexpr float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }

constexpr double ZeroIfNaN(double value) { return value == value ? value : 0; }

// The nearest value that an int can hold. Counts, coins and stack room are summed in 64 bits and then
// saturated.
constexpr int Saturate(std::int64_t number) {
  return static_cast<int>(Clamp<std::int64_t>(number, INT32_MIN, INT32_MAX));
}

// Floats as whole numbers; what an int cannot hold saturates, and what is no number gives 0.
int Truncate(double number);
// Halves go to the even neighbour.
int RoundToInt(double number);
int FloorToInt(double number);
int CeilToInt(double number);
// Halves go to the even neighbour.
float Round(float number);

// Equal but for what rounding may have changed.
bool Approximately(float left, float right);

// The factor is clamped to 0..1.
float Lerp(float from, float to, float factor);

}  // namespace types
