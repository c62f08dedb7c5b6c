#pragma once

#include <optional>
#include <string>

#include "types/numbers.h"
#include "types/record.h"

// Left-handed: right is +x, up is +y, forward is +z. Angles are degrees; positive yaw turns right, positive
// pitch looks down. Factors between two values are clamped to 0..1.
namespace types {

struct Vector2 {
  float x = 0;
  float y = 0;

  float Length() const;
  // The unit vector of zero is zero.
  Vector2 Normalized() const;

  // Equal within about 1e-5.
  friend bool operator==(const Vector2& left, const Vector2& right);
  std::string ToString() const;

  RECORD(Vector2, (x), (y))
  RECORD_ATTRIBUTES(GivenAsList{})
};

struct Vector2Int {
  int x = 0;
  int y = 0;

  friend bool operator==(const Vector2Int&, const Vector2Int&) = default;
  std::string ToString() const;

  RECORD(Vector2Int, (x), (y))
  RECORD_ATTRIBUTES(GivenAsList{})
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
  RECORD_ATTRIBUTES(GivenAsList{})
};

struct Vector3Int {
  int x = 0;
  int y = 0;
  int z = 0;

  friend bool operator==(const Vector3Int&, const Vector3Int&) = default;
  std::string ToString() const;

  RECORD(Vector3Int, (x), (y), (z))
  RECORD_ATTRIBUTES(GivenAsList{})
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
  // Looks along forward with its own up as near to the given one as can be. Without a direction: no rotation.
  static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::Up);
  Quaternion Inverse() const;

  // The same rotation within rounding.
  friend bool operator==(const Quaternion& left, const Quaternion& right);
  std::string ToString() const;

  RECORD(Quaternion, (x), (y), (z), (w))
  RECORD_ATTRIBUTES(GivenAsList{})
};

struct Color {
  float r = 0;
  float g = 0;
  float b = 0;
  float a = 1;

  static const Color White, Black, Clear, Red, Green, Blue, Yellow, Gray;

  // "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA"; nothing for any other text.
  static std::optional<Color> FromHtml(std::string_view text);

  friend bool operator==(const Color&, const Color&) = default;
  std::string ToString() const;

  RECORD(Color, (r), (g), (b), (a))
  RECORD_ATTRIBUTES(GivenAsList{})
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
  // Grows to hold the point or box as well.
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
  RECORD_ATTRIBUTES(GivenAsList{})
};

struct RectInt {
  int x = 0;
  int y = 0;
  int width = 0;
  int height = 0;

  friend bool operator==(const RectInt&, const RectInt&) = default;
};

struct Ray {
  Vector3 origin;
  Vector3 direction;
};

// All points whose distance along the unit normal, plus this distance, is zero.
struct Plane {
  Vector3 normal;
  float distance = 0;

  static Plane Through(const Vector3& point, const Vector3& normal);
  // How far along the ray it meets the plane; nothing when that lies behind the origin or the two are
  // parallel.
  std::optional<float> Meet(const Ray& ray) const;
};

inline Vector2 operator+(const Vector2& a, const Vector2& b) { return {a.x + b.x, a.y + b.y}; }
inline Vector2 operator-(const Vector2& a, const Vector2& b) { return {a.x - b.x, a.y - b.y}; }
inline Vector2 operator*(const Vector2& v, float factor) { return {v.x * factor, v.y * factor}; }

inline Vector3 operator+(const Vector3& a, const Vector3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
inline Vector3 operator-(const Vector3& a, const Vector3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
inline Vector3 operator-(const Vector3& v) { return {-v.x, -v.y, -v.z}; }
inline Vector3 operator*(const Vector3& v, float factor) {
  return {v.x * factor, v.y * factor, v.z * factor};
}
inline Vector3 operator*(float factor, const Vector3& v) { return v * factor; }
inline Vector3 operator/(const Vector3& v, float divisor) {
  return {v.x / divisor, v.y / divisor, v.z / divisor};
}
inline Vector3& operator+=(Vector3& a, const Vector3& b) { return a = a + b; }
inline Vector3& operator-=(Vector3& a, const Vector3& b) { return a = a - b; }

float Dot(const Vector3& left, const Vector3& right);
Vector3 Cross(const Vector3& left, const Vector3& right);
float Distance(const Vector3& from, const Vector3& to);

// The left rotation is applied after the right one.
Quaternion operator*(const Quaternion& left, const Quaternion& right);
Vector3 operator*(const Quaternion& rotation, const Vector3& vector);

Vector2 Lerp(const Vector2& from, const Vector2& to, float factor);
Vector3 Lerp(const Vector3& from, const Vector3& to, float factor);
Color Lerp(const Color& from, const Color& to, float factor);
// Turns the short way at an even speed.
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor);
// Turns by at most so many degrees and never past the target.
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegrees);

// Without a sign, 0 where either is zero.
float Angle(const Vector3& from, const Vector3& to);
// Exactly 0 for equal rotations.
float Angle(const Quaternion& from, const Quaternion& to);
// About the axis: from forward to right about up is +90.
float SignedAngle(const Vector3& from, const Vector3& to, const Vector3& axis);
// Counter-clockwise is positive.
float SignedAngle(const Vector2& from, const Vector2& to);
// The shortest way from one angle to another, in (-180, 180].
float DeltaAngle(float from, float to);

}  // namespace types
