#pragma once

#include <functional>
#include <memory>

#include "engine/canvas/canvas.h"
#include "engine/canvas/pointer.h"

namespace Game::Ui::Stick {

// Takes the stick's value, which is no longer than 1.
using TouchCallback = std::function<void(types::Vector2)>;
// Asks for a jump, and tells whether anybody took the request.
using JumpCallback = std::function<bool()>;

// How an on-screen stick answers to a finger.
struct IStickHandler : engine::PointerDownHandler, engine::DragHandler, engine::PointerUpHandler {
  virtual ~IStickHandler() = default;
  // The ring (touch) is a child of the area and the knob (stick) a child of the ring. The radius is in the
  // area's units.
  virtual void Configure(engine::RectTransform& touchRect, engine::RectTransform& stick,
                         engine::RectTransform& touch, float touchRadius) = 0;
  // Fingers count from here on. Each of the three may be empty.
  virtual void Subscribe(engine::Handle<engine::Camera> uiCamera, TouchCallback onTouch,
                         JumpCallback onJump) = 0;
  virtual void Unsubscribe() = 0;
  virtual void OnJumpComplete() = 0;
  // Reports zero and goes to rest at once.
  virtual void Reset() = 0;
};

namespace Impl {

// The ring jumps under the finger and the knob follows the finger within the ring. It asks for no jumps.
class Stick : public IStickHandler {
 public:
  // Where the ring rests.
  explicit Stick(const types::Vector3& defaultPosition) : defaultPosition_(defaultPosition) {}

  void Configure(engine::RectTransform& touchRect, engine::RectTransform& stick, engine::RectTransform& touch,
                 float touchRadius) override;
  void Subscribe(engine::Handle<engine::Camera> uiCamera, TouchCallback onTouch,
                 JumpCallback onJump) override;
  void Unsubscribe() override;
  void OnJumpComplete() override {}
  void Reset() override;

  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

 private:
  // How ring and knob return when the finger lifts, and how that is cut short.
  virtual void Return(engine::SceneObject& graphic, const types::Vector3& position);
  virtual void StopReturning(engine::SceneObject& /*graphic*/) {}

  void Put(engine::SceneObject& graphic, const types::Vector3& position);
  types::Vector2 InArea(const types::Vector2& screenPoint) const;
  void Report(const types::Vector2& value) const;

  types::Vector3 defaultPosition_;
  engine::Handle<engine::RectTransform> touchRect_;
  engine::Handle<engine::SceneObject> knob_;
  engine::Handle<engine::SceneObject> ring_;
  float touchRadius_ = 0;
  engine::Handle<engine::Camera> camera_;
  TouchCallback onTouch_;
  bool initialized_ = false;
  // Where the finger went down, in the area.
  types::Vector2 touchPoint_;
};

// A stick that glides back to rest.
class StickHandler final : public Stick {
 public:
  using Stick::Stick;

 private:
  void Return(engine::SceneObject& graphic, const types::Vector3& position) override;
  void StopReturning(engine::SceneObject& graphic) override;
};

// Looks like the handler that it wraps, but reports only some of its value, and none of its jumps.
class AStickDecorator : public IStickHandler {
 public:
  explicit AStickDecorator(std::shared_ptr<IStickHandler> stickHandler)
      : stickHandler_(std::move(stickHandler)) {}

  void Configure(engine::RectTransform& touchRect, engine::RectTransform& stick, engine::RectTransform& touch,
                 float touchRadius) override {
    stickHandler_->Configure(touchRect, stick, touch, touchRadius);
  }
  void Subscribe(engine::Handle<engine::Camera> uiCamera, TouchCallback onTouch,
                 JumpCallback onJump) override;
  void Unsubscribe() override { stickHandler_->Unsubscribe(); }
  void OnJumpComplete() override { stickHandler_->OnJumpComplete(); }
  void Reset() override { stickHandler_->Reset(); }

  void OnPointerDown(const engine::PointerEvent& event) override { stickHandler_->OnPointerDown(event); }
  void OnDrag(const engine::PointerEvent& event) override { stickHandler_->OnDrag(event); }
  void OnPointerUp(const engine::PointerEvent& event) override { stickHandler_->OnPointerUp(event); }

 private:
  virtual types::Vector2 Limit(const types::Vector2& value) const = 0;

  std::shared_ptr<IStickHandler> stickHandler_;
};

// Locks the stick.
class EmptyStickHandler final : public AStickDecorator {
 public:
  using AStickDecorator::AStickDecorator;

 private:
  types::Vector2 Limit(const types::Vector2& /*value*/) const override { return {}; }
};

class ForwardStickHandler final : public AStickDecorator {
 public:
  using AStickDecorator::AStickDecorator;

 private:
  types::Vector2 Limit(const types::Vector2& value) const override;
};

}  // namespace Impl
}  // namespace Game::Ui::Stick
