#pragma once

#include <functional>
#include <vector>

#include "inject/container.h"
#include "inject/service.h"
#include "rx/subscription.h"
#include "windows/view.h"

namespace engine {
class Button;
}

namespace SimpleUi {

// What a window wants of one of its controllers.
struct UiControllerState {
  bool IsActive = false;
  bool InFocus = false;
  // The place of the controller in the window.
  int Order = 0;
};

inline namespace Interfaces {

// Owns the logic and the visibility of one view. Windows give it states and take them back; only when told to
// process does it act on the latest.
struct IUiController {
  virtual ~IUiController() = default;
  virtual bool IsActive() const = 0;
  virtual bool InFocus() const = 0;
  virtual void SetState(const UiControllerState& state) = 0;
  virtual void ProcessStateOrder() = 0;
  virtual void ProcessState() = 0;
  // Returns to the state before the latest; a controller without one is hidden.
  virtual void Back() = 0;
  virtual std::vector<IUiElement*> GetUiElements() = 0;
};

}  // namespace Interfaces

inline namespace Abstracts {

// All of a controller that does not depend on the class of its view.
class UiControllerBase : public Implements<IUiController>, public virtual inject::Injected {
 public:
  bool IsActive() const override { return isActive_; }
  bool InFocus() const override { return inFocus_; }
  // Open, but hidden by a later window.
  bool IsCovered() const { return !states_.empty() && !isActive_; }
  void SetState(const UiControllerState& state) override;
  void ProcessStateOrder() override;
  void ProcessState() override;
  void Back() override;
  std::vector<IUiElement*> GetUiElements() override { return AnyView().GetUiElements(); }

  // These act on the view at once and leave the controller's states as they are.
  void Show();
  void Hide();
  void SetOrder(int index) { AnyView().SetOrder(index); }

 protected:
  // For as long as the controller lives.
  void OnClick(engine::Button& button, std::function<void()> action);

  virtual void OnShow() {}
  virtual void OnHide() {}
  virtual void OnHasFocus(bool /*inFocus*/) {}

 private:
  virtual IUiView& AnyView() const = 0;

  rx::SubscriptionGroup clicks_;
  std::vector<UiControllerState> states_;
  UiControllerState currentState_;
  bool isActive_ = false;
  bool inFocus_ = false;
};

// Overriders of Inject call this one first.
template <class TView>
class UiController : public UiControllerBase {
 public:
  void Inject(inject::Container& container) override { container.Fill(view_); }

 protected:
  TView& View() const { return *view_; }

 private:
  IUiView& AnyView() const final { return *view_; }

  engine::Handle<TView> view_;
};

}  // namespace Abstracts
}  // namespace SimpleUi
