#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/debug/drawing.h"
#include "engine/device/device.h"
#include "types/maths.h"

namespace engine {

struct Gizmo {
  enum class Shape { WireSphere, Sphere, WireBox, Line, Label };

  Shape shape = Shape::WireSphere;
  types::Color color;
  types::Vector3 center;
  // Of a sphere.
  float radius = 0;
  // Of a box; of a line, the way from its start to its end.
  types::Vector3 size = {};
  // Of a label.
  std::string text = {};
};

// Shapes in the world that show developers what the rules see, drawn anew in every gizmo pass. One per
// device: device.Part<Gizmos>().
class Gizmos {
 public:
  explicit Gizmos(Device& device) : drawing_(device.frame()) {}

  // Of the shapes that follow, also in later frames.
  const types::Color& color() const { return color_; }
  void color(const types::Color& color) { color_ = color; }

  void DrawWireSphere(const types::Vector3& center, float radius) {
    drawing_.Add() = {Gizmo::Shape::WireSphere, color_, center, radius};
  }
  void DrawSphere(const types::Vector3& center, float radius) {
    drawing_.Add() = {Gizmo::Shape::Sphere, color_, center, radius};
  }
  void DrawWireBox(const types::Vector3& center, const types::Vector3& size) {
    drawing_.Add() = {Gizmo::Shape::WireBox, color_, center, 0, size};
  }
  void DrawLine(const types::Vector3& from, const types::Vector3& to) {
    drawing_.Add() = {Gizmo::Shape::Line, color_, (from + to) * 0.5f, 0, to - from};
  }
  void DrawLabel(const types::Vector3& center, std::string_view text) {
    drawing_.Add() = {Gizmo::Shape::Label, color_, center, 0, {}, std::string(text)};
  }

  // What the last whole frame drew, in order; valid until the next one ends.
  std::span<const Gizmo> Shown() const { return drawing_.Shown(); }

 private:
  Drawing<Gizmo> drawing_;
  types::Color color_{1, 1, 1, 1};
};

}  // namespace engine
