#pragma once

#include <string>
#include <vector>

#include "inject/container.h"
#include "inject/service.h"
#include "windows/controller.h"

namespace SimpleUi {

// What the stack of windows wants of a window: one of the three constants.
struct UiWindowState {
  bool IsActive;
  bool InFocus;

  static const UiWindowState IsActiveAndFocus;
  static const UiWindowState IsActiveNotFocus;
  static const UiWindowState NotActiveNotFocus;
};

inline constexpr UiWindowState UiWindowState::IsActiveAndFocus{true, true};
inline constexpr UiWindowState UiWindowState::IsActiveNotFocus{true, false};
inline constexpr UiWindowState UiWindowState::NotActiveNotFocus{false, false};

inline namespace Interfaces {

struct IWindow {
  virtual ~IWindow() = default;
  // The same for every object of the class; windows can be opened by it.
  virtual std::string Name() const = 0;
  // Takes effect at once.
  virtual void SetState(const UiWindowState& state) = 0;
  // Returns to the state before the latest; a window without one is hidden.
  virtual void Back() = 0;
  virtual std::vector<IUiElement*> GetUiElements() = 0;
  virtual bool Has(const IUiController& controller) const = 0;
};

// Mark: opens over the present window without replacing it.
struct IPopUp {
  virtual ~IPopUp() = default;
};

// Mark: stays visible under another window of its kind, popup or not.
struct INoneHidden {
  virtual ~INoneHidden() = default;
};

struct IWindowState {
  virtual ~IWindowState() = default;
  // The window that became active last; empty before the first.
  virtual const std::string& CurrentWindowName() const = 0;
};

}  // namespace Interfaces

inline namespace Abstracts {

class Window : public Implements<IWindow> {};

// A named list of controllers, which are opened and closed together.
class WindowBase : public Window, public virtual inject::Injected {
 public:
  void SetState(const UiWindowState& state) override;
  void Back() override;
  std::vector<IUiElement*> GetUiElements() override;
  bool Has(const IUiController& controller) const override;

  // Overriders call this one first.
  void Inject(inject::Container& container) override { container_ = &container; }
  void OnInjected() override { AddControllers(); }

 protected:
  // Adds the controllers in their order: the view of the first lies in front.
  virtual void AddControllers() = 0;

  // A controller, or an interface under which one is bound. Several windows may share one.
  template <class TController>
  void AddController() {
    controllers_.push_back(&dynamic_cast<IUiController&>(container_->Resolve<TController>()));
  }

 private:
  void ProcessState();

  std::vector<IUiController*> controllers_;
  inject::Container* container_ = nullptr;
};

}  // namespace Abstracts

class WindowState final : public Implements<IWindowState> {
 public:
  const std::string& CurrentWindowName() const override { return currentWindowName_; }
  void CurrentWindowName(std::string name) { currentWindowName_ = std::move(name); }

 private:
  std::string currentWindowName_;
};

}  // namespace SimpleUi
