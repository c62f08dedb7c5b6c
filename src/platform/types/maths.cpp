/*
 * Computes with vectors, rotations, colours, boxes and planes held in floats, going through double
 * or glm where precision or quaternion algebra calls for it. ToGlm and FromGlm translate at that
 * border, so glm types do not leave these functions. Tiny decides both which vectors have no
 * direction and which two are equal, so normalising, comparing and building rotations agree on
 * what zero is. The rotation functions rely on unit quaternions, which FromEuler, AngleAxis and
 * LookRotation return.
 */
#include "types/maths.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <numbers>

#include "types/text.h"

namespace types {
namespace {

constexpr double Degree = std::numbers::pi / 180;
// Shorter vectors count as zero, and so do smaller differences.
constexpr float Tiny = 1e-5f;

// glm's constructor takes w first, while Quaternion keeps it last.
glm::quat ToGlm(const Quaternion& q) { return {q.w, q.x, q.y, q.z}; }
Quaternion FromGlm(const glm::quat& q) { return {q.x, q.y, q.z, q.w}; }
glm::vec3 ToGlm(const Vector3& v) { return {v.x, v.y, v.z}; }

// In [0, 360) also after rounding to a float.
float Positive(double radians) {
  const double degrees = radians / Degree;
  const float positive = static_cast<float>(degrees < 0 ? degrees + 360 : degrees);
  // An angle of -0.000001 becomes 359.999999, whose nearest float is 360. One added turn is
  // enough, as atan2 gives nothing below -180.
  return positive < 360 ? positive : 0;
}

// The cosine of an angle may leave [-1, 1] by rounding.
float DegreesFromCosine(double cosine) {
  return static_cast<float>(std::acos(Clamp(cosine, -1.0, 1.0)) / Degree);
}

template <class... N>
std::string Tuple(N... numbers) {
  std::string text;
  ((text += (text.empty() ? "(" : ", ") + fmt::format("{:.2f}", numbers)), ...);
  return text + ")";
}

}  // namespace

const Vector3 Vector3::Zero{0, 0, 0};
const Vector3 Vector3::One{1, 1, 1};
const Vector3 Vector3::Up{0, 1, 0};
const Vector3 Vector3::Down{0, -1, 0};
const Vector3 Vector3::Left{-1, 0, 0};
const Vector3 Vector3::Right{1, 0, 0};
const Vector3 Vector3::Forward{0, 0, 1};
const Vector3 Vector3::Back{0, 0, -1};

const Quaternion Quaternion::Identity{0, 0, 0, 1};

const Color Color::White{1, 1, 1, 1};
const Color Color::Black{0, 0, 0, 1};
const Color Color::Clear{0, 0, 0, 0};
const Color Color::Red{1, 0, 0, 1};
const Color Color::Green{0, 1, 0, 1};
const Color Color::Blue{0, 0, 1, 1};
const Color Color::Yellow{1, 1, 0, 1};
const Color Color::Gray{0.5f, 0.5f, 0.5f, 1};

float Vector2::Length() const { return std::sqrt(x * x + y * y); }
Vector2 Vector2::Normalized() const {
  const float length = Length();
  return length > Tiny ? Vector2{x / length, y / length} : Vector2{};
}
// Not transitive: two vectors can both equal a third and still differ from each other.
bool operator==(const Vector2& left, const Vector2& right) { return (left - right).Length() < Tiny; }
std::string Vector2::ToString() const { return Tuple(x, y); }

std::string Vector2Int::ToString() const { return fmt::format("({}, {})", x, y); }

float Vector3::Length() const { return std::sqrt(SquaredLength()); }
Vector3 Vector3::Normalized() const {
  const float length = Length();
  return length > Tiny ? *this / length : Vector3{};
}
bool operator==(const Vector3& left, const Vector3& right) { return (left - right).Length() < Tiny; }
std::string Vector3::ToString() const { return Tuple(x, y, z); }

std::string Vector3Int::ToString() const { return fmt::format("({}, {}, {})", x, y, z); }

// The product of the yaw, pitch and roll quaternions, written out with half angles. A yaw of 90
// gives sy = cy = 0.7071 and so (0, 0.7071, 0, 0.7071).
Quaternion Quaternion::FromEuler(const Vector3& degrees) {
  const double x = degrees.x * Degree / 2, y = degrees.y * Degree / 2, z = degrees.z * Degree / 2;
  const double sx = std::sin(x), cx = std::cos(x), sy = std::sin(y), cy = std::cos(y), sz = std::sin(z),
               cz = std::cos(z);
  return {static_cast<float>(cy * sx * cz + sy * cx * sz), static_cast<float>(sy * cx * cz - cy * sx * sz),
          static_cast<float>(cy * cx * sz - sy * sx * cz), static_cast<float>(cy * cx * cz + sy * sx * sz)};
}

Vector3 Quaternion::ToEuler() const {
  // In double and without an arc sine, which would lose half the digits near straight up and down: angles
  // that are read, changed and written back every frame must not drift.
  const double qx = x, qy = y, qz = z, qw = w;
  // These are the heights of the turned right and up axes: the cosine of the pitch times the sine
  // and cosine of the roll. Their hypotenuse is never negative, so pitch stays within 90 degrees
  // of level, and (120, 0, 0) reads back as (60, 180, 180), the same rotation.
  const double upX = 2 * (qx * qy + qw * qz), upY = qw * qw - qx * qx + qy * qy - qz * qz;
  const double sinPitch = 2 * (qw * qx - qy * qz), cosPitch = std::hypot(upX, upY);
  const double pitch = std::atan2(sinPitch, cosPitch);
  if (cosPitch < 1e-6) {  // straight up or down, where yaw and roll turn the same way: all of it is yaw
    // Taken from the turned right axis, which still has a heading here. Looking straight down,
    // (90, 30, 10) comes back as about (90, 20, 0).
    const double yaw = std::atan2(2 * (qw * qy - qx * qz), qw * qw + qx * qx - qy * qy - qz * qz);
    return {Positive(pitch), Positive(yaw), 0};
  }
  const double yaw = std::atan2(2 * (qx * qz + qw * qy), qw * qw - qx * qx - qy * qy + qz * qz);
  return {Positive(pitch), Positive(yaw), Positive(std::atan2(upX, upY))};
}

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis) {
  const Vector3 unit = axis.Normalized();
  if (unit == Vector3::Zero) return Identity;
  const double half = degrees * Degree / 2;
  const Vector3 imaginary = unit * static_cast<float>(std::sin(half));
  return {imaginary.x, imaginary.y, imaginary.z, static_cast<float>(std::cos(half))};
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up) {
  const Vector3 z = forward.Normalized();
  if (z == Vector3::Zero) return Identity;
  // Up cross forward points right in these axes: (0, 1, 0) and (0, 0, 1) give (1, 0, 0).
  Vector3 x = Cross(up, z).Normalized();
  // Along the given up there is no telling left from right: stay as near to the unturned pose as can be.
  if (x == Vector3::Zero) x = (Vector3::Right - z * z.x).Normalized();
  // Reached when forward and up both lie along the x axis. Looking right, z.x is 1 and x becomes
  // Back, which is a plain yaw of 90.
  if (x == Vector3::Zero) x = Vector3::Back * z.x;
  return FromGlm(glm::quat_cast(glm::mat3(ToGlm(x), ToGlm(Cross(z, x)), ToGlm(z))));
}

// The conjugate, which is the inverse for unit quaternions only.
Quaternion Quaternion::Inverse() const { return {-x, -y, -z, w}; }

bool operator==(const Quaternion& left, const Quaternion& right) {
  // A quaternion and its negative are the same rotation, hence the absolute value. The dot product
  // is the cosine of half the angle between them, so rotations less than about 0.16 degrees apart
  // count as equal.
  return std::abs(glm::dot(ToGlm(left), ToGlm(right))) > 1 - 1e-6f;
}
std::string Quaternion::ToString() const { return Tuple(x, y, z, w); }

std::optional<Color> Color::FromHtml(std::string_view text) {
  if (text.empty() || text.front() != '#') return std::nullopt;
  text.remove_prefix(1);
  const bool isShort = text.size() == 3 || text.size() == 4;
  if (!isShort && text.size() != 6 && text.size() != 8) return std::nullopt;
  // Alpha stays 1 when the text has only three channels.
  float channels[4] = {0, 0, 0, 1};
  const std::size_t digits = isShort ? 1 : 2;
  for (std::size_t at = 0; at < text.size(); at += digits) {
    const auto number = ParseHex(text.substr(at, digits));
    if (!number) return std::nullopt;
    // One digit over 15 equals that digit doubled over 255: the 8 in "#F80" gives 8 / 15 = 136 /
    // 255 = 0.533.
    channels[at / digits] = static_cast<float>(*number) / (isShort ? 15 : 255);
  }
  return Color{channels[0], channels[1], channels[2], channels[3]};
}
std::string Color::ToString() const {
  return fmt::format("RGBA({:.3f}, {:.3f}, {:.3f}, {:.3f})", r, g, b, a);
}

Bounds Bounds::FromMinMax(const Vector3& min, const Vector3& max) {
  return {(min + max) / 2, (max - min) / 2};
}
Vector3 Bounds::Min() const { return center - extents; }
Vector3 Bounds::Max() const { return center + extents; }
Vector3 Bounds::Size() const { return extents * 2; }

bool Bounds::Contains(const Vector3& point) const {
  const Vector3 min = Min(), max = Max();
  return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y && point.z >= min.z &&
         point.z <= max.z;
}

// The point becomes a box without size. A default box already holds the origin and keeps it
// however it grows.
void Bounds::Encapsulate(const Vector3& point) { Encapsulate(Bounds{point, {}}); }

void Bounds::Encapsulate(const Bounds& other) {
  const Vector3 min = Min(), max = Max(), otherMin = other.Min(), otherMax = other.Max();
  *this = FromMinMax({std::min(min.x, otherMin.x), std::min(min.y, otherMin.y), std::min(min.z, otherMin.z)},
                     {std::max(max.x, otherMax.x), std::max(max.y, otherMax.y), std::max(max.z, otherMax.z)});
}

bool Rect::Contains(const Vector2& point) const {
  // Of two rectangles side by side, a point on the shared edge belongs to one: with x 0 and width
  // 10, 10 falls to the next.
  return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
}

Plane Plane::Through(const Vector3& point, const Vector3& normal) {
  const Vector3 unit = normal.Normalized();
  // A plane at height 3 facing up has distance -3.
  return {unit, -Dot(unit, point)};
}

std::optional<float> Plane::Meet(const Ray& ray) const {
  const float approach = Dot(ray.direction, normal);
  if (std::abs(approach) < Tiny) return std::nullopt;
  // Counted in lengths of the direction, so it is a distance only for a unit one. From height 5
  // straight down to a plane at height 3: -(5 - 3) / -1 = 2. A ray that starts on the plane gets
  // nothing.
  const float enter = -(Dot(ray.origin, normal) + distance) / approach;
  return enter > 0 ? std::optional(enter) : std::nullopt;
}

float Dot(const Vector3& left, const Vector3& right) {
  return left.x * right.x + left.y * right.y + left.z * right.z;
}
Vector3 Cross(const Vector3& left, const Vector3& right) {
  return {left.y * right.z - left.z * right.y, left.z * right.x - left.x * right.z,
          left.x * right.y - left.y * right.x};
}
float Distance(const Vector3& from, const Vector3& to) { return (to - from).Length(); }

Quaternion operator*(const Quaternion& left, const Quaternion& right) {
  return FromGlm(ToGlm(left) * ToGlm(right));
}
Vector3 operator*(const Quaternion& rotation, const Vector3& vector) {
  const glm::vec3 turned = ToGlm(rotation) * ToGlm(vector);
  return {turned.x, turned.y, turned.z};
}

Vector2 Lerp(const Vector2& from, const Vector2& to, float factor) {
  return from + (to - from) * Clamp01(factor);
}
Vector3 Lerp(const Vector3& from, const Vector3& to, float factor) {
  return from + (to - from) * Clamp01(factor);
}
Color Lerp(const Color& from, const Color& to, float factor) {
  return {Lerp(from.r, to.r, factor), Lerp(from.g, to.g, factor), Lerp(from.b, to.b, factor),
          Lerp(from.a, to.a, factor)};
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor) {
  // Normalised again so that rounding does not build up when results are fed back in.
  return FromGlm(glm::normalize(glm::slerp(ToGlm(from), ToGlm(to), Clamp01(factor))));
}

Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float maxDegrees) {
  const float angle = Angle(from, to);
  // Equal rotations have angle 0 and return here before the division. At 90 degrees apart with a
  // limit of 30, the factor is 1/3.
  return angle <= maxDegrees ? to : Slerp(from, to, maxDegrees / angle);
}

float Angle(const Vector3& from, const Vector3& to) {
  // In double, since the product of two squared lengths of 1e20 would overflow a float.
  const double lengths = std::sqrt(static_cast<double>(from.SquaredLength()) * to.SquaredLength());
  return lengths > 0 ? DegreesFromCosine(Dot(from, to) / lengths) : 0;
}

float Angle(const Quaternion& from, const Quaternion& to) {
  // Doubled because the dot product gives half the angle: no rotation against a yaw of 90 has
  // 0.7071, so 45 times 2. Without the comparison, rounding in the dot product could show as a few
  // hundredths of a degree.
  return from == to ? 0 : DegreesFromCosine(std::abs(glm::dot(ToGlm(from), ToGlm(to)))) * 2;
}

float SignedAngle(const Vector3& from, const Vector3& to, const Vector3& axis) {
  // Opposite vectors have a zero cross product and so give +180.
  return Dot(axis, Cross(from, to)) < 0 ? -Angle(from, to) : Angle(from, to);
}

float SignedAngle(const Vector2& from, const Vector2& to) {
  return SignedAngle({from.x, from.y, 0}, {to.x, to.y, 0}, Vector3::Forward);
}

float DeltaAngle(float from, float to) {
  // The remainder goes to the nearest multiple of 360: from 350 to 10 is -340, which becomes 20.
  // From 0 to 540 it yields -180, which the next line turns into 180.
  const float difference = std::remainder(to - from, 360.0f);
  return difference == -180 ? 180 : difference;
}

}  // namespace types
