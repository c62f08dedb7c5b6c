#include "ui/status/noise.h"

#include <algorithm>

#include "ui/hud/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

void NoiseIndicatorView::SetNoiseLevel(float level) {
  for (const NoiseElement& element : noiseElements) {
    const auto found = std::ranges::find_if(
        element.Thresholds, [level](const NoiseThreshold& threshold) { return threshold.Value >= level; });
    if (found != element.Thresholds.end()) element.Image->color(found->Color);
  }
}

void RegisterNoiseView() { SimpleUi::RegisterView<NoiseIndicatorViewController, NoiseIndicatorView>(); }

}  // namespace Game::Ui
