#pragma once

// The game itself does not use this, DoDelay, SetAlpha and DOAlpha aside.

#include <functional>
#include <string_view>

#include "engine/animation/animator.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "tween/tween.h"

namespace Game::Utils {

inline namespace AnimatorExtensions {

// Runs the action after so many seconds of real time, unless the animator is destroyed before.
tween::Tween DoDelay(engine::Animator& animator, float delay, std::function<void()> onComplete);
// Leads a parameter to a value.
tween::Tween DoFloat(engine::Animator& animator, int parameter, float endValue, float duration);

}  // namespace AnimatorExtensions

inline namespace UiViewExtensions {

// Depth first from the view's own object, inactive ones included; null when there is none.
engine::SceneObject* GetGameObjectByName(const engine::Component& view, std::string_view name);

}  // namespace UiViewExtensions
}  // namespace Game::Utils

namespace MvUtils::GizmosUtil {

// A label for the scene view of an editor. The running game has no such view and draws nothing.
inline void DrawText(const types::Vector3& /*position*/, std::string_view /*text*/) {}

}  // namespace MvUtils::GizmosUtil

namespace Utils {

inline namespace ExtensionsUi {

void SetAlpha(engine::Graphic& graphic, float alpha);
void SetColor(engine::SpriteRenderer& sprite, const types::Color& color);
void SetPositionAndSizeToRect(engine::RectTransform& transform, const types::Rect& rect);
tween::Tween DOAlpha(engine::Image& image, float endValue, float duration);

}  // namespace ExtensionsUi
}  // namespace Utils
