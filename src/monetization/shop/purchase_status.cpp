/*
 * Shows the state of a purchase in a panel and lends that panel to the purchase windows. The
 * controller follows each SignalInAppPurchase: it shows the panel in process and on failure, and
 * hides it on completion. APurchaseWindow passes its own window states on to the panel and counts
 * them, so that it takes back exactly as many as it gave.
 */
#include "monetization/shop/purchase_status.h"

#include "types/text.h"

namespace Game::Ui::Shop {

using Purchase::Services::EPurchaseState;
using Purchase::Services::SignalInAppPurchase;

void IapPurchaseStatusViewController::Initialize() {
  View().Root->SetActive(false);
  purchases_.Set(
      signalBus_.Subscribe<SignalInAppPurchase>([this](const SignalInAppPurchase& signal) { Open(signal); }));
  // While a purchase is in process, clicks do nothing and the panel stays; only a failure can be
  // dismissed.
  const auto dismiss = [this] {
    if (hasFailed_) View().Root->SetActive(false);
  };
  OnClick(*View().CloseButton, dismiss);
  OnClick(*View().CloseArea, dismiss);
}

void IapPurchaseStatusViewController::Open(const SignalInAppPurchase& signal) {
  types::Log::Info(types::Format("[{0}] Open: {1}", "IapPurchaseStatusViewController", signal.ToString()));
  IapPurchaseStatusView& view = View();
  hasFailed_ = signal.State == EPurchaseState::Fail;
  view.Root->SetActive(signal.State != EPurchaseState::Complete);
  view.IapStatus->text("Status: " + types::EnumName(signal.State));
  view.IapStatus->object().SetActive(!hasFailed_);
  view.AlertElements->SetActive(hasFailed_);
  view.IndicatorLoad->SetActive(signal.State == EPurchaseState::InProcess);
  if (hasFailed_) {
    // The store's own message comes first; without one, the name of the error code is shown.
    view.ErrorCode->text("ErrorCode: " + (signal.FailureReason ? signal.FailureReason->message
                                                               : types::EnumName(signal.ErrorCode)));
  }
}

void APurchaseWindow::Inject(inject::Container& container) {
  MatchModeRelatedWindowBase::Inject(container);
  container.Fill(status_);
}

// The panel outlives this window, so states that Back has not yet returned are taken back here.
void APurchaseWindow::Dispose() {
  while (statesGiven_ > 0) TakeStateBack();
}

void APurchaseWindow::SetState(const SimpleUi::UiWindowState& state) {
  ++statesGiven_;
  status_->SetState({state.IsActive, state.InFocus, 0});
  status_->ProcessStateOrder();
  status_->ProcessState();
  WindowBase::SetState(state);
}

// The check keeps the count from going below zero when Back comes without a state given.
void APurchaseWindow::Back() {
  if (statesGiven_ > 0) TakeStateBack();
  WindowBase::Back();
}

void APurchaseWindow::TakeStateBack() {
  --statesGiven_;
  status_->Back();
  status_->ProcessState();
}

}  // namespace Game::Ui::Shop
