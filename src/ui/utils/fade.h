#pragma once

#include "engine/canvas/canvas.h"
#include "tween/tween.h"

namespace Core::Utils {
inline namespace UiSupport {

// Fades the group, which is the tween's target, from the alpha that it has when the tween begins to move.
inline tween::Tween DoAlpha(engine::CanvasGroup& canvasGroup, float endValue, float duration) {
  return tween::To([&canvasGroup] { return canvasGroup.alpha(); },
                   [&canvasGroup](float alpha) { canvasGroup.alpha(alpha); }, endValue, duration)
      .SetTarget(canvasGroup);
}

}  // namespace UiSupport
}  // namespace Core::Utils
