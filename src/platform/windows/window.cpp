/*
 * Passes a new state or a step back to all controllers of a window, then has them act on it.
 */
#include "windows/window.h"

#include <algorithm>

namespace SimpleUi {

void WindowBase::SetState(const UiWindowState& state) {
  for (std::size_t i = 0; i < controllers_.size(); ++i) {
    // The position in the list becomes the order, so the first controller gets 0, the front.
    controllers_[i]->SetState({state.IsActive, state.InFocus, static_cast<int>(i)});
  }
  ProcessState();
}

void WindowBase::Back() {
  for (IUiController* controller : controllers_) controller->Back();
  ProcessState();
}

void WindowBase::ProcessState() {
  // All active views are placed before the first is shown or hidden, since hooks run in the second
  // loop and may open or close windows.
  for (IUiController* controller : controllers_) controller->ProcessStateOrder();
  for (IUiController* controller : controllers_) controller->ProcessState();
}

std::vector<IUiElement*> WindowBase::GetUiElements() {
  std::vector<IUiElement*> elements;
  for (IUiController* controller : controllers_) {
    const std::vector<IUiElement*> own = controller->GetUiElements();
    elements.insert(elements.end(), own.begin(), own.end());
  }
  return elements;
}

bool WindowBase::Has(const IUiController& controller) const {
  return std::ranges::count(controllers_, &controller) > 0;
}

}  // namespace SimpleUi
