/*
 * Passes pointer events, resets and finished jumps to the present stick handler, and does nothing
 * with them while there is none. The host keeps the camera and the callbacks itself, so Subscribe
 * may come before or after OnCreated.
 */
#include "ui/input/stick_view.h"

namespace Game::Ui::Stick {

void AStickHost::OnCreated() {
  // Read before the first handler exists, because handlers move the ring and its place would no
  // longer be the rest position.
  defaultStickPosition_ = touch_->object().localPosition();
  SetDefaultStick();
}

void AStickHost::SetStickHandler(std::shared_ptr<IStickHandler> handler) {
  // The old handler must stop reporting before the new one takes over the same graphics and
  // callbacks. The new one must not be null, since it is configured at once.
  if (stickHandler_) stickHandler_->Unsubscribe();
  stickHandler_ = std::move(handler);
  stickHandler_->Configure(*object().Get<engine::RectTransform>(), *stick_, *touch_, touchRadius_);
  stickHandler_->Subscribe(uiCamera_, onTouch_, onJump_);
}

void AStickHost::Subscribe(engine::Handle<engine::Camera> uiCamera, TouchCallback onTouch,
                           JumpCallback onJump) {
  uiCamera_ = std::move(uiCamera);
  onTouch_ = std::move(onTouch);
  onJump_ = std::move(onJump);
  if (stickHandler_) stickHandler_->Subscribe(uiCamera_, onTouch_, onJump_);
}

void AStickHost::Reset() {
  if (stickHandler_) stickHandler_->Reset();
}

void AStickHost::OnJumpComplete() {
  if (stickHandler_) stickHandler_->OnJumpComplete();
}

void AStickHost::OnPointerDown(const engine::PointerEvent& event) {
  if (stickHandler_) stickHandler_->OnPointerDown(event);
}

void AStickHost::OnDrag(const engine::PointerEvent& event) {
  if (stickHandler_) stickHandler_->OnDrag(event);
}

void AStickHost::OnPointerUp(const engine::PointerEvent& event) {
  if (stickHandler_) stickHandler_->OnPointerUp(event);
}

std::shared_ptr<IStickHandler> StickView::MakeDefaultHandler(const types::Vector3& restPosition) const {
  return std::make_shared<Impl::StickHandler>(restPosition);
}

std::shared_ptr<IStickHandler> StickBehaviour::MakeDefaultHandler(const types::Vector3& restPosition) const {
  return std::make_shared<Impl::Stick>(restPosition);
}

}  // namespace Game::Ui::Stick
