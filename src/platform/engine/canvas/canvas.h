#pragma once

#include <optional>
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/camera.h"
#include "types/maths.h"

namespace engine {

class Graphic;

// The rectangle that a widget fills, around its object's position. Later siblings lie in front of earlier
// ones, and children in front of their parents.
class RectTransform final : public Component {
 public:
  static constexpr bool OnePerObject = true;

  // From the middle of the parent.
  types::Vector2 anchoredPosition() const;
  void anchoredPosition(const types::Vector2& position);
  const types::Vector2& sizeDelta() const { return sizeDelta_; }
  void sizeDelta(const types::Vector2& size) { sizeDelta_ = size; }
  // In the space of the object.
  types::Rect rect() const;
  // Where a point of the screen lies in the space of the object.
  types::Vector2 FromScreen(const types::Vector2& point) const;
  // The same as a camera sees it; nothing when the camera's ray through that point misses the rectangle's
  // plane.
  std::optional<types::Vector2> FromScreen(const types::Vector2& point, const Camera& camera) const;

  RECORD(RectTransform, (sizeDelta_))

 private:
  types::Vector2 sizeDelta_{100, 100};
};

// The root of a tree of widgets. It fills the whole screen, its object in the middle, and its units are
// pixels unless a CanvasScaler says otherwise.
class Canvas final : public Component {
 public:
  using Requires = RectTransform;

  // Canvases with a higher order lie in front.
  int sortingOrder() const { return sortingOrder_; }
  void sortingOrder(int order) { sortingOrder_ = order; }
  // The one that shows this canvas, or none.
  const Handle<Camera>& worldCamera() const { return worldCamera_; }
  types::Vector3 FromScreen(const types::Vector2& point) const;

  void OnCreated() override;

  RECORD(Canvas, (sortingOrder_), (worldCamera_))

 private:
  int sortingOrder_ = 0;
  Handle<Camera> worldCamera_;
};

// Scales the canvas on its object so that all of the screen for which it was laid out fits onto the screen at
// hand, with room to spare on one of another shape. One unit of the world stays one pixel.
class CanvasScaler final : public Component {
 public:
  using Requires = Canvas;
  static constexpr bool OnePerObject = true;

  const types::Vector2& referenceResolution() const { return referenceResolution_; }
  // Pixels to one unit of the canvas.
  float ScaleFactor() const;

  void OnEnabled() override;

  RECORD(CanvasScaler, (referenceResolution_))

 private:
  types::Vector2 referenceResolution_{1920, 1080};
};

// Fades, locks or makes untouchable all widgets from its object downwards.
class CanvasGroup final : public Component {
 public:
  float alpha() const { return alpha_; }
  void alpha(float alpha) { alpha_ = alpha; }
  bool interactable() const { return interactable_; }
  void interactable(bool interactable) { interactable_ = interactable; }
  bool blocksRaycasts() const { return blocksRaycasts_; }
  void blocksRaycasts(bool blocks) { blocksRaycasts_ = blocks; }

  RECORD(CanvasGroup, (alpha_), (interactable_), (blocksRaycasts_))

 private:
  float alpha_ = 1;
  bool interactable_ = true;
  bool blocksRaycasts_ = true;
};

// Lets touches reach the graphics of the canvas on its object. Subclasses may take hits out.
class GraphicRaycaster : public Component {
 public:
  // Appends the graphics under a point of the screen that block touches, front-most first.
  virtual void Raycast(const types::Vector2& point, std::vector<Graphic*>& hits) const;

  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
