#pragma once

#include "core/models/match_mode.h"
#include "windows/window.h"

namespace Game::Ui {

// A window that has some of its controllers in one mode alone. The mode counts in which its scene was
// entered.
class MatchModeRelatedWindowBase : public SimpleUi::WindowBase {
 public:
  void Inject(inject::Container& container) override {
    WindowBase::Inject(container);
    container.Fill(matchModeService_);
  }

 protected:
  template <class TController>
  void AddControllerWhenInMode(::Core::Models::MatchMode::EMatchMode matchMode) {
    if (matchModeService_->CurrentMode() == matchMode) AddController<TController>();
  }

 private:
  ::Core::Models::MatchMode::IMatchModeService* matchModeService_ = nullptr;
};

}  // namespace Game::Ui
