/*
 * At start, shows or hides the marked parts of each view according to the platform the game runs
 * on.
 */
#include "ui/visibility.h"

#include <algorithm>

namespace Core::Utils::Ui::Visibility {

void VisibilityUiManager::Initialize() {
  const engine::Platform running = engine::Device::Current().settings().platform;
  for (IUiVisibility* view : views_) {
    for (const auto& [attribute, part] : MarkedParts<InvisibleAttribute>(*view)) {
      const std::vector<engine::Platform>& platforms = attribute->RuntimePlatforms;
      // A part marked for two platforms is hidden on both and shown elsewhere.
      if (!platforms.empty()) part->SetActive(std::ranges::count(platforms, running) == 0);
    }
  }
}

}  // namespace Core::Utils::Ui::Visibility
