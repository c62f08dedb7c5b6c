/*
 * Runs the stack of windows of one layer, with the top at the front of windowsStack_. Signals lead
 * to Open, Back or OpenRoot: opening covers the old top and inserts the new window, and closing
 * removes the top and restores what it covered. The states that Cover sets are taken back in
 * Restore, so the two must agree on which windows they touch. window_ holds the full window, one
 * that is no popup, on which the visible popups lie.
 */
#include "windows/windows_controller.h"

#include <algorithm>
#include <utility>

#include "inject/signal_bus.h"
#include "types/errors.h"

namespace SimpleUi {
namespace {

bool IsPopUp(const IWindow* window) { return dynamic_cast<const IPopUp*>(window) != nullptr; }
bool IsNoneHidden(const IWindow* window) { return dynamic_cast<const INoneHidden*>(window) != nullptr; }

const UiWindowState& Covered(bool staysVisible) {
  return staysVisible ? UiWindowState::IsActiveNotFocus : UiWindowState::NotActiveNotFocus;
}

// Of the windows that were opened before, the popups at the top that are visible together.
std::vector<IWindow*> PopUpsOpened(const std::vector<IWindow*>& previouslyOpened) {
  std::vector<IWindow*> popUps;
  for (IWindow* window : previouslyOpened) {
    if (!IsPopUp(window)) break;
    // The top popup counts in any case, a lower one only if it is INoneHidden. From plain P, plain
    // Q and marked R over a full window, P and R are taken.
    if (popUps.empty() || IsNoneHidden(window)) popUps.push_back(window);
  }
  return popUps;
}

}  // namespace

WindowsController::WindowsController(inject::Container& container, inject::SignalBus& signalBus,
                                     std::vector<IWindow*> windows, WindowState& windowState,
                                     EWindowLayer windowLayer)
    : container_(container),
      signalBus_(signalBus),
      windows_(std::move(windows)),
      windowState_(windowState),
      windowLayer_(windowLayer) {}

void WindowsController::Initialize() {
  subscriptions_.Add(signalBus_.Subscribe<SignalOpenWindow>(
      [this](const SignalOpenWindow& signal) { Open(Find(signal)); }, windowLayer_));
  subscriptions_.Add(signalBus_.Subscribe<SignalBackWindow>(
      [this](const SignalBackWindow& signal) { Back(signal); }, windowLayer_));
  subscriptions_.Add(signalBus_.Subscribe<SignalOpenRootWindow>([this] { OpenRoot(); }, windowLayer_));
}

IWindow& WindowsController::Find(const SignalOpenWindow& signal) {
  if (signal.Type) return container_.Resolve<IWindow>(signal.Type);
  const auto found = std::ranges::find(windows_, signal.Name, &IWindow::Name);
  if (found == windows_.end())
    throw types::KeyNotFoundError("[WindowsController] There is no window " + signal.Name);
  return **found;
}

void WindowsController::Open(IWindow& window) {
  const bool isPopUp = IsPopUp(&window);
  // Must come before the insert, as Cover reads the front of the stack as the window being
  // covered.
  if (!windowsStack_.empty()) Cover(isPopUp);
  windowsStack_.insert(windowsStack_.begin(), &window);
  windowState_.CurrentWindowName(window.Name());
  window.SetState(UiWindowState::IsActiveAndFocus);
  signalBus_.Fire(SignalShowWindow{&window}, windowLayer_);
  Activate(window, isPopUp);
}

void WindowsController::Cover(bool byPopUp) {
  IWindow* top = windowsStack_.front();
  if (!IsPopUp(top)) {
    if (window_) window_->SetState(Covered(byPopUp || IsNoneHidden(top)));
  } else if (byPopUp) {
    top->SetState(Covered(IsNoneHidden(top)));
  } else {
    // A full window hides the nearest full window below and the popups visible on it; other popups
    // in between were already hidden by a later one.
    const WindowList previous = PreviouslyOpened();
    const WindowList popUps = PopUpsOpened(previous);
    previous.back()->SetState(UiWindowState::NotActiveNotFocus);
    for (auto popUp = popUps.rbegin(); popUp != popUps.rend(); ++popUp) {
      (*popUp)->SetState(UiWindowState::NotActiveNotFocus);
    }
  }
}

void WindowsController::Back(const SignalBackWindow& signal) {
  auto found = windowsStack_.begin();
  if (signal.Which)
    found = std::ranges::find_if(windowsStack_, [&](IWindow* window) { return signal.Which(*window); });
  if (found == windowsStack_.end()) return;

  // Marks a window by its height from the bottom, which stays the same when others open or close
  // above it: in a stack of 4, the window at index 1 has height 3.
  const auto dismiss = [&] { dismissed_.insert(windowsStack_.end() - found); };
  dismiss();
  if (!IsPopUp(*found)) {
    while (found != windowsStack_.begin() && IsPopUp(*--found)) dismiss();
  }
  while (dismissed_.contains(windowsStack_.size())) CloseTop();
}

void WindowsController::CloseTop() {
  // Otherwise the next window to reach this height would be closed unasked by a later Back.
  dismissed_.erase(windowsStack_.size());
  IWindow* const closed = windowsStack_.front();
  windowsStack_.erase(windowsStack_.begin());
  closed->Back();
  signalBus_.Fire(SignalCloseWindow{closed}, windowLayer_);
  if (windowsStack_.empty()) return;
  // Opened over its own popup, it has covered itself like any other.
  if (closed == window_ && std::ranges::count(windowsStack_, closed)) window_ = nullptr;
  Restore();
}

void WindowsController::Restore() {
  const WindowList previous = PreviouslyOpened();
  const WindowList popUps = PopUpsOpened(previous);
  const auto full = std::ranges::find_if_not(windowsStack_, IsPopUp);
  // True when the window just closed was itself the base. Closing full B over popup P over full A
  // finds A, not B, so A and P are both taken back; closing popup Q over P finds A still in
  // window_, and only P is.
  const bool isOtherBase = (full == windowsStack_.end() ? nullptr : *full) != window_;

  IWindow* target = previous.back();
  if (popUps.empty() || isOtherBase) {
    target->Back();
    window_ = target;
  }
  if (!popUps.empty()) {
    target = popUps.front();
    // The top one last, so that it lies in front.
    for (std::size_t i = isOtherBase ? popUps.size() : 1; i > 0; --i) popUps[i - 1]->Back();
  }
  windowState_.CurrentWindowName(target->Name());
  Activate(*target, !popUps.empty());
}

void WindowsController::Activate(IWindow& window, bool isPopUp) {
  if (!isPopUp) window_ = &window;
  signalBus_.Fire(SignalActiveWindow{&window}, windowLayer_);
  signalBus_.Fire(SignalFocusWindow{&window}, windowLayer_);
}

void WindowsController::OpenRoot() {
  while (windowsStack_.size() > 1) CloseTop();
}

// CloseTop returns early once the stack is empty, so window_ is cleared here.
void WindowsController::Reset() {
  while (!windowsStack_.empty()) CloseTop();
  window_ = nullptr;
}

// Lists from the top down to the nearest full window, or the whole stack without one. Callers use
// back() on the result, so the stack must not be empty.
WindowsController::WindowList WindowsController::PreviouslyOpened() const {
  WindowList opened;
  for (IWindow* window : windowsStack_) {
    opened.push_back(window);
    if (!IsPopUp(window)) break;
  }
  return opened;
}

void SignalExtensions::CloseWindow(inject::SignalBus& signalBus, std::string name, EWindowLayer layer) {
  const auto isNamed = [name = std::move(name)](const IWindow& window) { return window.Name() == name; };
  signalBus.Fire(SignalBackWindow{isNamed}, layer);
}

void SignalExtensions::CloseWindow(inject::SignalBus& signalBus, const IUiController& controller,
                                   EWindowLayer layer) {
  // Holds a reference, so the controller must live until the signal is handled. When no window
  // matches, Back closes nothing.
  const auto hasIt = [&controller](const IWindow& window) { return window.Has(controller); };
  signalBus.Fire(SignalBackWindow{hasIt}, layer);
}

}  // namespace SimpleUi
