/*
 * Gives animators and UI parts small tween and setter shortcuts. The tweens that change a value
 * read and write it through closures holding plain references, and SetTarget ties each of them to
 * the object it changes. DOAlpha goes through SetAlpha for each new value, so the image's other
 * colour channels stay under the control of whoever sets them.
 */
#include "core/utils/scene/scene_helpers.h"

namespace Game::Utils {

inline namespace AnimatorExtensions {

tween::Tween DoDelay(engine::Animator& animator, float delay, std::function<void()> onComplete) {
  return tween::DelayedCall(delay, std::move(onComplete)).SetTarget(animator).SetUnscaled();
}

tween::Tween DoFloat(engine::Animator& animator, int parameter, float endValue, float duration) {
  return tween::To([&animator, parameter] { return animator.GetFloat(parameter); },
                   [&animator, parameter](float value) { animator.SetFloat(parameter, value); }, endValue,
                   duration)
      .SetTarget(animator);
}

}  // namespace AnimatorExtensions

inline namespace UiViewExtensions {

engine::SceneObject* GetGameObjectByName(const engine::Component& view, std::string_view name) {
  return view.object().FindByName(name);
}

}  // namespace UiViewExtensions
}  // namespace Game::Utils

namespace Utils {

inline namespace ExtensionsUi {

// Reads the colour, replaces its alpha and writes it back, so red, green and blue keep their
// present values.
void SetAlpha(engine::Graphic& graphic, float alpha) {
  types::Color color = graphic.color();
  color.a = alpha;
  graphic.color(color);
}

void SetColor(engine::SpriteRenderer& sprite, const types::Color& color) { sprite.color(color); }

// The rect's x and y become the anchored position, so where it lands depends on the transform's
// anchors and pivot.
void SetPositionAndSizeToRect(engine::RectTransform& transform, const types::Rect& rect) {
  transform.anchoredPosition({rect.x, rect.y});
  transform.sizeDelta({rect.width, rect.height});
}

tween::Tween DOAlpha(engine::Image& image, float endValue, float duration) {
  return tween::To([&image] { return image.color().a; }, [&image](float alpha) { SetAlpha(image, alpha); },
                   endValue, duration)
      .SetTarget(image);
}

}  // namespace ExtensionsUi
}  // namespace Utils
