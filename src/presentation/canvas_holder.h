#pragma once

#include "engine/canvas/canvas.h"
#include "engine/rendering/camera.h"
#include "inject/service.h"

namespace Game::Models::Canvas {

// The canvas that all screens of the game stand on.
struct ICanvasHolder {
  virtual ~ICanvasHolder() = default;
  // In its own space; empty once the canvas is gone.
  virtual types::Rect GetRect() const = 0;
  // What lies behind a pixel, so many units (z) before the canvas's camera.
  virtual types::Vector3 GetPositionFromScreenPosition(const types::Vector3& position) const = 0;
};

class CanvasHolder final : public Implements<ICanvasHolder> {
 public:
  INJECT(CanvasHolder(engine::Handle<engine::Canvas> canvas));

  types::Rect GetRect() const override;
  types::Vector3 GetPositionFromScreenPosition(const types::Vector3& position) const override;

 private:
  engine::Handle<engine::RectTransform> rectTransform_;
  engine::Handle<engine::Camera> worldCamera_;
};

}  // namespace Game::Models::Canvas
