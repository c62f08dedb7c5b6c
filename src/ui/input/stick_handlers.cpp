/*
 * Turns finger positions into a stick value and moves ring and knob to match. A press fixes the
 * point from which drags are measured, and lifting the finger reports zero and sends both graphics
 * back. Before Subscribe and after Unsubscribe pointer events are ignored. The decorators stand
 * between a handler and its callback and change only the value that is reported.
 */
#include "ui/input/stick_handlers.h"

#include "tween/object_tweens.h"
#include "types/numbers.h"

namespace Game::Ui::Stick::Impl {
namespace {

using types::Vector2;
using types::Vector3;

constexpr float ReturnSeconds = 0.25f;
constexpr Vector3 KnobAfterReset{-1, 0, 0};

}  // namespace

void Stick::Configure(engine::RectTransform& touchRect, engine::RectTransform& stick,
                      engine::RectTransform& touch, float touchRadius) {
  touchRect_ = &touchRect;
  knob_ = &stick.object();
  ring_ = &touch.object();
  touchRadius_ = touchRadius;
}

void Stick::Subscribe(engine::Handle<engine::Camera> uiCamera, TouchCallback onTouch, JumpCallback) {
  camera_ = std::move(uiCamera);
  onTouch_ = std::move(onTouch);
  initialized_ = true;
}

void Stick::Unsubscribe() {
  onTouch_ = nullptr;
  initialized_ = false;
}

void Stick::Reset() {
  Report({});
  Put(*ring_, defaultPosition_);
  Put(*knob_, KnobAfterReset);
}

void Stick::OnPointerDown(const engine::PointerEvent& event) {
  if (!initialized_) return;
  touchPoint_ = InArea(event.position);
  Put(*ring_, {touchPoint_.x, touchPoint_.y, 0});
  Put(*knob_, Vector3::Zero);
}

void Stick::OnDrag(const engine::PointerEvent& event) {
  if (!initialized_) return;
  Vector2 offset = InArea(event.position) - touchPoint_;
  // The knob stops at the ring while the finger may go on. With a radius of 100, a finger 150 to
  // the right leaves the knob at 100 and reports (1, 0); an offset of (30, 40) stays as it is and
  // reports (0.3, 0.4).
  if (offset.Length() > touchRadius_) offset = offset.Normalized() * touchRadius_;
  knob_->localPosition({offset.x, offset.y, 0});
  Report({offset.x / touchRadius_, offset.y / touchRadius_});
}

void Stick::OnPointerUp(const engine::PointerEvent&) {
  if (!initialized_) return;
  Report({});
  Return(*ring_, defaultPosition_);
  Return(*knob_, Vector3::Zero);
}

void Stick::Return(engine::SceneObject& graphic, const Vector3& position) { graphic.localPosition(position); }

void Stick::Put(engine::SceneObject& graphic, const Vector3& position) {
  // A glide still running from the last release would pull the graphic away from its new place.
  StopReturning(graphic);
  graphic.localPosition(position);
}

Vector2 Stick::InArea(const Vector2& screenPoint) const {
  if (!camera_) return touchRect_->FromScreen(screenPoint);
  // If the point cannot be mapped through the camera, the area's origin stands in for it.
  return touchRect_->FromScreen(screenPoint, *camera_).value_or(Vector2{});
}

void Stick::Report(const Vector2& value) const {
  if (onTouch_) onTouch_(value);
}

void StickHandler::Return(engine::SceneObject& graphic, const Vector3& position) {
  StopReturning(graphic);
  tween::LocalMove(graphic, position, ReturnSeconds);
}

void StickHandler::StopReturning(engine::SceneObject& graphic) { tween::KillAll(graphic); }

void AStickDecorator::Subscribe(engine::Handle<engine::Camera> uiCamera, TouchCallback onTouch,
                                JumpCallback) {
  // The wrapped handler keeps a plain this, so it must be unsubscribed before the decorator is
  // destroyed.
  stickHandler_->Subscribe(
      std::move(uiCamera),
      [this, onTouch = std::move(onTouch)](Vector2 value) {
        if (onTouch) onTouch(Limit(value));
      },
      [] { return false; });
}

// Sideways and backward parts are dropped: (0.5, 0.8) becomes (0, 0.8), and (0, -0.6) becomes
// zero.
Vector2 ForwardStickHandler::Limit(const Vector2& value) const { return {0, types::Clamp01(value.y)}; }

}  // namespace Game::Ui::Stick::Impl
