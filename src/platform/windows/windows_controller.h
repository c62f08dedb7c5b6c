#pragma once

#include <set>
#include <vector>

#include "inject/container.h"
#include "inject/service.h"
#include "rx/subscription.h"
#include "windows/window.h"
#include "windows/window_signals.h"

namespace SimpleUi {

inline namespace Interfaces {

// The windows that are open on a layer.
struct IWindowsController {
  virtual ~IWindowsController() = default;
  // The top one first; a window that was opened twice stands in it twice.
  virtual const std::vector<IWindow*>& Windows() const = 0;
  // Closes them all, one after the other.
  virtual void Reset() = 0;
};

}  // namespace Interfaces

// Opens and closes the windows of a layer as the window signals ask, shows and hides what lies below them,
// and tells of every change.
class WindowsController final
    : public Implements<IWindowsController, inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(WindowsController(inject::Container& container, inject::SignalBus& signalBus,
                           std::vector<IWindow*> windows, WindowState& windowState,
                           EWindowLayer windowLayer));

  const std::vector<IWindow*>& Windows() const override { return windowsStack_; }
  void Reset() override;
  void Initialize() override;
  void Dispose() override { subscriptions_.Dispose(); }

 private:
  using WindowList = std::vector<IWindow*>;

  IWindow& Find(const SignalOpenWindow& signal);
  void Open(IWindow& window);
  void Cover(bool byPopUp);
  void Back(const SignalBackWindow& signal);
  void CloseTop();
  void OpenRoot();
  void Restore();
  void Activate(IWindow& window, bool isPopUp);
  // From the top one down to the first full window.
  WindowList PreviouslyOpened() const;

  inject::Container& container_;
  inject::SignalBus& signalBus_;
  WindowList windows_;
  WindowState& windowState_;
  EWindowLayer windowLayer_;
  // The top one first.
  WindowList windowsStack_;
  // The places, counted from below, of windows that go as soon as they are on top.
  std::set<std::size_t> dismissed_;
  rx::SubscriptionGroup subscriptions_;
  // The full window that was active last, or null.
  IWindow* window_ = nullptr;
};

}  // namespace SimpleUi
