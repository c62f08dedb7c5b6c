#include "windows/controller.h"

#include <utility>

#include "engine/canvas/widgets.h"

namespace SimpleUi {

void UiControllerBase::SetState(const UiControllerState& state) {
  currentState_ = state;
  states_.push_back(state);
}

void UiControllerBase::ProcessStateOrder() {
  if (currentState_.IsActive) SetOrder(currentState_.Order);
}

// Hooks may open and close windows, so the state is read anew after each.
void UiControllerBase::ProcessState() {
  if (isActive_ != currentState_.IsActive) {
    isActive_ = currentState_.IsActive;
    if (isActive_)
      Show();
    else
      Hide();
  }
  if (inFocus_ != currentState_.InFocus) {
    inFocus_ = currentState_.InFocus;
    OnHasFocus(inFocus_);
  }
}

void UiControllerBase::Back() {
  if (!states_.empty()) states_.pop_back();
  currentState_ = states_.empty() ? UiControllerState() : states_.back();
}

void UiControllerBase::Show() {
  AnyView().Show();
  OnShow();
}

void UiControllerBase::Hide() {
  AnyView().Hide();
  OnHide();
}

void UiControllerBase::OnClick(engine::Button& button, std::function<void()> action) {
  clicks_.Add(button.clicked().Subscribe(std::move(action)));
}

}  // namespace SimpleUi
