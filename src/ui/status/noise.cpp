/*
 * Colours each noise image by the first of its thresholds that reaches the level, so thresholds
 * must be listed in ascending order: with 0.3 and 0.7, a level of 0.5 takes the colour of 0.7.
 */
#include "ui/status/noise.h"

#include <algorithm>

#include "ui/status/registration.h"
#include "windows/binding.h"

namespace Game::Ui {

void NoiseIndicatorView::SetNoiseLevel(float level) {
  for (const NoiseElement& element : noiseElements) {
    const auto found = std::ranges::find_if(
        element.Thresholds, [level](const NoiseThreshold& threshold) { return threshold.Value >= level; });
    if (found != element.Thresholds.end()) element.Image->color(found->Color);
  }
}

}  // namespace Game::Ui

void Modules::Ui::Status::RegisterNoiseView() {
  using namespace Game::Ui;
  SimpleUi::RegisterView<NoiseIndicatorViewController, NoiseIndicatorView>();
}
