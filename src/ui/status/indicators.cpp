#include "ui/status/indicators.h"

#include "types/numbers.h"
#include "types/text.h"
#include "ui/utils/fade.h"

namespace Game::Ui {

void HudIndicatorViewWithInfo::SetValue(float value, float maximum) {
  ImageProgress->fillAmount(ShareOf(value, maximum));
  const std::pair figures{types::RoundToInt(value), types::RoundToInt(maximum)};
  if (std::exchange(figures_, figures) == figures) return;
  TextValue->text(types::Format("<b><size=20>{0}</size></b> / {1}", figures.first, figures.second));
}

void HudIndicatorBlinkableView::SetValue(float value, float maximum) {
  using ::Core::Utils::DoAlpha;
  sequence_.Kill();
  const float share = ShareOf(value, maximum);
  if (share > BlinkThreshold) return CanvasGroup->alpha(0);

  const float seconds = BlinkCurve.Evaluate(share);
  sequence_ = tween::Sequence()
                  .Append(DoAlpha(*CanvasGroup, 1, seconds))
                  .Append(DoAlpha(*CanvasGroup, 0, seconds))
                  .SetLoops(tween::kEndless);
}

}  // namespace Game::Ui
