/*
 * Answers two questions about the game's canvas, its rect and the world point under a screen
 * position, from a transform and a camera looked up once at construction.
 */
#include "presentation/canvas_holder.h"

#include "engine/objects/scene_object.h"

namespace Game::Models::Canvas {

CanvasHolder::CanvasHolder(engine::Handle<engine::Canvas> canvas)
    : rectTransform_(canvas->object().Get<engine::RectTransform>()), worldCamera_(canvas->worldCamera()) {}

types::Rect CanvasHolder::GetRect() const { return rectTransform_ ? rectTransform_->rect() : types::Rect(); }

types::Vector3 CanvasHolder::GetPositionFromScreenPosition(const types::Vector3& position) const {
  // GetRect can answer a lost transform with an empty rect, but no position would be a sensible
  // answer here, so it throws.
  if (!worldCamera_) throw types::NullReferenceError("[CanvasHolder] The game's canvas has no worldCamera");
  return worldCamera_->ScreenToWorldPoint(position);
}

}  // namespace Game::Models::Canvas
