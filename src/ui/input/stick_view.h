#pragma once

#include "types/field_limits.h"
#include "ui/input/stick_handlers.h"

namespace Game::Ui::Stick {

// Stands on the area in which a finger takes hold of a stick, and leaves the work to a handler that can be
// exchanged.
class AStickHost : public engine::Component,
                   public engine::PointerDownHandler,
                   public engine::DragHandler,
                   public engine::PointerUpHandler {
 public:
  using Requires = engine::RectTransform;

  // Null until the host has been shown for the first time.
  const std::shared_ptr<IStickHandler>& StickHandler() const { return stickHandler_; }
  void SetStickHandler(std::shared_ptr<IStickHandler> handler);
  void SetDefaultStick() { SetStickHandler(MakeDefaultHandler(defaultStickPosition_)); }

  // For the present handler and all later ones.
  void Subscribe(engine::Handle<engine::Camera> uiCamera, TouchCallback onTouch, JumpCallback onJump);
  void Reset();
  void OnJumpComplete();

  void OnCreated() override;
  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

  RECORD(AStickHost, (stick_), (touch_), (touchRadius_, types::Within{1}))

 private:
  virtual std::shared_ptr<IStickHandler> MakeDefaultHandler(const types::Vector3& restPosition) const = 0;

  // The knob, and the ring around it.
  engine::Handle<engine::RectTransform> stick_;
  engine::Handle<engine::RectTransform> touch_;
  float touchRadius_ = 100;

  types::Vector3 defaultStickPosition_;
  engine::Handle<engine::Camera> uiCamera_;
  TouchCallback onTouch_;
  JumpCallback onJump_;
  std::shared_ptr<IStickHandler> stickHandler_;
};

// The stick of the HUD.
class StickView final : public AStickHost {
  std::shared_ptr<IStickHandler> MakeDefaultHandler(const types::Vector3& restPosition) const override;
};

// The same without animations, for the develop scenes.
class StickBehaviour final : public AStickHost {
  std::shared_ptr<IStickHandler> MakeDefaultHandler(const types::Vector3& restPosition) const override;
};

}  // namespace Game::Ui::Stick
