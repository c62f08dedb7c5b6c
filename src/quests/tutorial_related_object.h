#pragma once

namespace Libs::MvTutorial {

// A part of the screens that steps back while the tutorial runs.
struct ITutorialRelatedObject {
  virtual ~ITutorialRelatedObject() = default;
  virtual void HandleStartTutorial() = 0;
  virtual void HandleCompleteTutorial() = 0;
};

}  // namespace Libs::MvTutorial
