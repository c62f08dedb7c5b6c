/*
 * Turns a value and its maximum into a filled bar with rounded figures, or into a fade that loops
 * while the share is low. Both go through ShareOf, so a maximum of 0 counts as empty.
 */
#include "ui/status/indicators.h"

#include <fmt/format.h>

#include "types/numbers.h"
#include "types/text.h"
#include "ui/utils/fade.h"

namespace Game::Ui {

void HudIndicatorViewWithInfo::SetValue(float value, float maximum) {
  ImageProgress->fillAmount(ShareOf(value, maximum));
  const std::pair figures{types::RoundToInt(value), types::RoundToInt(maximum)};
  // The bar moves on every call, the text only when a rounded figure changes: 74.6 and then 75.2
  // of 100 both read 75 / 100. The empty optional makes the first call write.
  if (std::exchange(figures_, figures) == figures) return;
  // On the stack: stamina changes with every few steps.
  fmt::memory_buffer text;
  fmt::format_to(std::back_inserter(text), "<b><size=20>{}</size></b> / {}", figures.first, figures.second);
  TextValue->text({text.data(), text.size()});
}

void HudIndicatorBlinkableView::SetValue(float value, float maximum) {
  using ::Core::Utils::DoAlpha;
  // A loop left running would go on driving the alpha after the value has recovered.
  sequence_.Kill();
  const float share = ShareOf(value, maximum);
  if (share > BlinkThreshold) return CanvasGroup->alpha(0);

  const float seconds = BlinkCurve.Evaluate(share);
  sequence_ = tween::Sequence()
                  .Append(DoAlpha(*CanvasGroup, 1, seconds))
                  .Append(DoAlpha(*CanvasGroup, 0, seconds))
                  .SetLoops(tween::Endless);
}

}  // namespace Game::Ui
