#pragma once

#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "tween/tween.h"

namespace Core::Utils {
inline namespace UiSupport {

// Fades the group, which is the tween's target, from the alpha that it has when the tween begins to move.
inline tween::Tween DoAlpha(engine::CanvasGroup& canvasGroup, float endValue, float duration) {
  return tween::To([&canvasGroup] { return canvasGroup.alpha(); },
                   [&canvasGroup](float alpha) { canvasGroup.alpha(alpha); }, endValue, duration)
      .SetTarget(canvasGroup);
}

inline void SetAlpha(engine::Graphic& graphic, float alpha) {
  types::Color color = graphic.color();
  color.a = alpha;
  graphic.color(color);
}

// The same for the colour of one image or text.
inline tween::Tween DoAlpha(engine::Graphic& graphic, float endValue, float duration) {
  return tween::To([&graphic] { return graphic.color().a; },
                   [&graphic](float alpha) { SetAlpha(graphic, alpha); }, endValue, duration)
      .SetTarget(graphic);
}

}  // namespace UiSupport
}  // namespace Core::Utils
