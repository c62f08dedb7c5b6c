#include "windows/controller.h"

#include <typeinfo>
#include <utility>

#include "engine/canvas/widgets.h"
#include "types/class_name.h"
#include "types/log.h"

namespace SimpleUi {
namespace {

// When one fails, the rest of the window still comes and goes: it may hold the button that closes it.
void CallHook(const UiControllerBase& controller, const auto& hook) {
  try {
    hook();
  } catch (...) {
    types::Log::CurrentException(types::ClassName(typeid(controller)));
  }
}

}  // namespace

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
    CallHook(*this, [this] { isActive_ ? Show() : Hide(); });
  }
  if (inFocus_ != currentState_.InFocus) {
    inFocus_ = currentState_.InFocus;
    CallHook(*this, [this] { OnHasFocus(inFocus_); });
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
