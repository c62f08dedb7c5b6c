/*
 * Places widgets on a canvas and finds the graphics under a point of the screen. The canvas turns
 * a screen point into a world point around its own position, and a widget's inverse transform
 * carries that on into local space. The scaler changes the canvas object's scale and gives its
 * rectangle the inverse size, so that the two together still cover the screen. Raycasting gathers
 * hits from back to front and then turns them round.
 */
#include "engine/canvas/canvas.h"

#include <algorithm>

#include "engine/canvas/widgets.h"
#include "engine/device/device.h"

namespace engine {

types::Vector2 RectTransform::anchoredPosition() const {
  const types::Vector3& position = object().localPosition();
  return {position.x, position.y};
}

void RectTransform::anchoredPosition(const types::Vector2& position) {
  object().localPosition({position.x, position.y, object().localPosition().z});
}

// A size of 100 by 40 gives a rectangle that starts at (-50, -20), so local (0, 0) is its middle.
types::Rect RectTransform::rect() const {
  return {-sizeDelta_.x / 2, -sizeDelta_.y / 2, sizeDelta_.x, sizeDelta_.y};
}

types::Vector2 RectTransform::FromScreen(const types::Vector2& point) const {
  const Canvas* canvas = object().GetInParents<Canvas>();
  if (!canvas) throw types::InvalidOperationError("\"" + object().name() + "\" is on no canvas");
  const types::Vector3 local = object().InverseTransformPoint(canvas->FromScreen(point));
  return {local.x, local.y};
}

std::optional<types::Vector2> RectTransform::FromScreen(const types::Vector2& point,
                                                        const Camera& camera) const {
  const types::Ray ray = camera.ScreenPointToRay(point);
  // The plane has the object's forward axis as its normal, so a hit has a local z of about 0,
  // which can be dropped.
  const auto distance = types::Plane::Through(object().position(), object().forward()).Meet(ray);
  if (!distance) return std::nullopt;
  const types::Vector3 local = object().InverseTransformPoint(ray.origin + ray.direction * *distance);
  return types::Vector2{local.x, local.y};
}

void Canvas::OnCreated() {
  object().Get<RectTransform>()->sizeDelta(Device::Current().settings().screenSize);
}

types::Vector3 Canvas::FromScreen(const types::Vector2& point) const {
  const types::Vector2 screen = Device::Current().settings().screenSize;
  // On a screen of 1920 by 1080, the point (1920, 540) lies 960 units along the canvas's x axis
  // from its middle. The object's scale is left out on purpose: a world unit stays a pixel.
  return object().position() +
         object().rotation() * types::Vector3{point.x - screen.x / 2, point.y - screen.y / 2, 0};
}

float CanvasScaler::ScaleFactor() const {
  const types::Vector2 screen = Device::Current().settings().screenSize;
  if (referenceResolution_.x <= 0 || referenceResolution_.y <= 0) return 1;
  // The smaller ratio makes both sides fit: 1920 by 1080 on a screen of 960 by 1080 gives 0.5 and
  // 1, hence 0.5, and OnEnabled then makes the rectangle 1920 by 2160 units.
  return std::min(screen.x / referenceResolution_.x, screen.y / referenceResolution_.y);
}

void CanvasScaler::OnEnabled() {
  const float factor = ScaleFactor();
  object().localScale({factor, factor, factor});
  object().Get<RectTransform>()->sizeDelta(Device::Current().settings().screenSize * (1 / factor));
}

namespace {

// From back to front.
void CollectHits(const SceneObject& object, const types::Vector3& point, std::vector<Graphic*>& hits) {
  if (!object.ActiveInHierarchy()) return;
  const CanvasGroup* group = object.Get<CanvasGroup>();
  // Leaves out everything below the object too, as does an inactive object above.
  if (group && !group->blocksRaycasts()) return;
  Graphic* graphic = object.Get<Graphic>();
  const RectTransform* rectangle = object.Get<RectTransform>();
  if (graphic && graphic->enabled() && graphic->raycastTarget() && rectangle) {
    const types::Vector3 local = object.InverseTransformPoint(point);
    if (rectangle->rect().Contains({local.x, local.y})) hits.push_back(graphic);
  }
  for (const SceneObject* child : object.children()) CollectHits(*child, point, hits);
}

}  // namespace

void GraphicRaycaster::Raycast(const types::Vector2& point, std::vector<Graphic*>& hits) const {
  const Canvas* canvas = object().Get<Canvas>();
  if (!canvas) return;
  // Hits that the caller already had keep their places; only those added here are reversed. An
  // index outlives the growth of the vector, an iterator might not.
  const auto before = static_cast<std::ptrdiff_t>(hits.size());
  CollectHits(object(), canvas->FromScreen(point), hits);
  std::reverse(hits.begin() + before, hits.end());
}

}  // namespace engine
