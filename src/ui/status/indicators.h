#pragma once

#include <optional>
#include <utility>

#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "tween/tween.h"
#include "types/curves.h"

namespace Game::Ui {

// A bar with its figures: "75 / 100".
class HudIndicatorViewWithInfo final : public engine::Component {
 public:
  engine::Handle<engine::Image> ImageProgress;
  engine::Handle<engine::Text> TextValue;

  void SetValue(float value, float maximum);

  RECORD(HudIndicatorViewWithInfo, (ImageProgress), (TextValue))

 private:
  // Some values change in every frame; their rounded figures seldom do.
  std::optional<std::pair<int, int>> figures_;
};

// A warning that blinks while a value is low, and is invisible otherwise.
class HudIndicatorBlinkableView final : public engine::Component {
 public:
  engine::Handle<engine::CanvasGroup> CanvasGroup;
  // From the share that is left to the seconds of one fade, in or out.
  types::Curve BlinkCurve;
  // The highest share that blinks.
  float BlinkThreshold = 0;

  void SetValue(float value, float maximum);

  // For trying a template out.
  void PlayAnimation_001() { SetValue(0.01f, 1); }
  void PlayAnimation_025() { SetValue(0.25f, 1); }
  void StopAnimation() { SetValue(1, 1); }

  RECORD(HudIndicatorBlinkableView, (CanvasGroup), (BlinkCurve), (BlinkThreshold))

 private:
  tween::Tween sequence_;
};

// How far a bar is filled; one without a maximum is empty.
inline float ShareOf(float value, float maximum) { return maximum > 0 ? value / maximum : 0; }

}  // namespace Game::Ui
