#pragma once

#include <string>

#include "types/record.h"

// Left-handed: right is +x, up is +y, forward is +z. Angles are degrees; positive yaw turns right, positive pitch
// looks down.
namespace types {

struct Vector2 {
  float x = 0;
  float y = 0;

  // Equal within about 1e-5.
  friend bool operator==(const Vector2& left, const Vector2& right);
  std::string ToString() const;

  RECORD(Vector2, (x), (y))
};

struct Vector2Int {
  int x = 0;
  int y = 0;

  friend bool operator==(const Vector2Int&, const Vector2Int&) = default;
  std::string ToString() const;

  RECORD(Vector2Int, (x), (y))
};

struct Vector3 {
  float x = 0;
  float y = 0;
  float z = 0;

  static const Vector3 Zero, One, Up, Down, Left, Right, Forward, Back;

  float Length() const;
  float SquaredLength() const { return x * x + y * y + z * z; }
  // The unit vector of zero is zero.
  Vector3 Normalized() const;

  // Equal within about 1e-5.
  friend bool operator==(const Vector3& left, const Vector3& right);
  std::string ToString() const;

  RECORD(Vector3, (x), (y), (z))
};

struct Vector3Int {
  int x = 0;
  int y = 0;
  int z = 0;

  friend bool operator==(const Vector3Int&, const Vector3Int&) = default;
  std::string ToString() const;

  RECORD(Vector3Int, (x), (y), (z))
};

struct Quaternion {
  float x = 0;
  float y = 0;
  float z = 0;
  float w = 1;

  static const Quaternion Identity;

  // Applied roll (z), then pitch (x), then yaw (y); read back in [0, 360).
  static Quaternion FromEuler(const Vector3& degrees);
  Vector3 ToEuler() const;
  static Quaternion AngleAxis(float degrees, const Vector3& axis);
  static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::Up);
  Quaternion Inverse() const;

  friend bool operator==(const Quaternion& left, const Quaternion& right);
  std::string ToString() const;

  RECORD(Quaternion, (x), (y), (z), (w))
};

struct Color {
  float r = 0;
  float g = 0;
  float b = 0;
  float a = 1;

  static const Color White, Black, Clear, Red, Green, Blue, Yellow, Gray;

  friend bool operator==(const Color&, const Color&) = default;
  std::string ToString() const;

  RECORD(Color, (r), (g), (b), (a))
};

// An axis-aligned box.
struct Bounds {
  Vector3 center;
  // Half the size.
  Vector3 extents;

  static Bounds FromMinMax(const Vector3& min, const Vector3& max);
  Vector3 Min() const;
  Vector3 Max() const;
  Vector3 Size() const;
  // The faces belong to the box.
  bool Contains(const Vector3& point) const;
  void Encapsulate(const Vector3& point);
  void Encapsulate(const Bounds& other);

  friend bool operator==(const Bounds&, const Bounds&) = default;

  RECORD(Bounds, (center), (extents))
};

struct Rect {
  float x = 0;
  float y = 0;
  float width = 0;
  float height = 0;

  // Half-open: the upper edges lie outside.
  bool Contains(const Vector2& point) const;

  friend bool operator==(const Rect&, const Rect&) = default;

  RECORD(Rect, (x), (y), (width), (height))
};

struct Ray {
  Vector3 origin;
  Vector3 direction;
};

Vector2 operator+(const Vector2& left, const Vector2& right);
Vector2 operator-(const Vector2& left, const Vector2& right);
Vector2 operator*(const Vector2& vector, float factor);

inline Vector3 operator+(const Vector3& a, const Vector3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
inline Vector3 operator-(const Vector3& a, const Vector3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
inline Vector3 operator-(const Vector3& v) { return {-v.x, -v.y, -v.z}; }
inline Vector3 operator*(const Vector3& v, float factor) { return {v.x * factor, v.y * factor, v.z * factor}; }
inline Vector3 operator*(float factor, const Vector3& v) { return v * factor; }
inline Vector3 operator/(const Vector3& v, float divisor) { return {v.x / divisor, v.y / divisor, v.z / divisor}; }
inline Vector3& operator+=(Vector3& a, const Vector3& b) { return a = a + b; }
inline Vector3& operator-=(Vector3& a, const Vector3& b) { return a = a - b; }

float Dot(const Vector3& left, const Vector3& right);
Vector3 Cross(const Vector3& left, const Vector3& right);
float Distance(const Vector3& from, const Vector3& to);

Quaternion operator*(const Quaternion& left, const Quaternion& right);
Vector3 operator*(const Quaternion& rotation, const Vector3& vector);

// Below the lower bound gives the lower, else above the upper gives the upper; crossed bounds are legal.
template <class T>
constexpr T Clamp(T value, T lower, T upper) {
  if (value < lower) return lower;
  if (value > upper) return upper;
  return value;
}

}  // namespace types
