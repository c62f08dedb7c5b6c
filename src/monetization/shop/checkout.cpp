/*
 * Carries a sale from the click on the buy button to its outcome. Serve connects the buttons of a
 * view and must run before anything else here, since the other methods use the view and controller
 * it stores; SetOffer then says what is for sale. Buy hides the window's content, starts the
 * purchase and waits for SignalInAppPurchase, which either closes the window or brings the content
 * back.
 */
#include "monetization/shop/checkout.h"

#include "monetization/purchase_signals.h"
#include "monetization/shop/purchase_service.h"
#include "ui/alerts.h"
#include "windows/window_signals.h"

namespace Game::Ui::Shop {

using Purchase::Services::EPurchaseState;
using Purchase::Services::SignalInAppPurchase;

void Checkout::Serve(APurchaseView& view, const SimpleUi::IUiController& controller) {
  view_ = &view;
  controller_ = &controller;
  clicks_.Add(view.ButtonBuy->clicked().Subscribe([this] { Buy(); }));
  clicks_.Add(view.CloseArea->clicked().Subscribe([this] { Close(); }));
  clicks_.Add(view.CloseButton->clicked().Subscribe([this] { Close(); }));
}

// Here and below the offer is copied: its actions may set the next one.
void Checkout::Buy() {
  // Subscribes before the purchase starts, so that an outcome reported during the call is not
  // missed. Set also replaces the wait of an earlier click.
  outcome_.Set(
      signalBus_.Subscribe<SignalInAppPurchase>([this, offer = offer_](const SignalInAppPurchase& signal) {
        // The store may meanwhile report an earlier purchase of something else.
        if (signal.State == EPurchaseState::InProcess || signal.ProductName != offer.product) return;
        // One click is settled once: later signals for the same product no longer reach this
        // handler.
        outcome_.Clear();
        if (signal.State == EPurchaseState::Complete) {
          signalBus_.Fire(Signals::Iap::SignalIapSuccessPurchase::Build(offer.product, offer.sourceTypes));
          CloseWindow();
          if (offer.whenBought) offer.whenBought();
        } else {
          view_->Root->SetActive(true);
          if (offer.whenFailed) offer.whenFailed();
        }
      }));
  view_->Root->SetActive(false);
  purchases_.PurchaseProduct(offer_.product);
}

// Runs none of the offer's actions, not even whenClosed.
void Checkout::Refuse() {
  CloseWindow();
  ShowAlert(signalBus_, "The store cannot be reached.");
}

void Checkout::Close() {
  const std::function<void()> whenClosed = offer_.whenClosed;
  CloseWindow();
  if (whenClosed) whenClosed();
}

void Checkout::CloseWindow() {
  SimpleUi::CloseWindow(signalBus_, *controller_, SimpleUi::EWindowLayer::Local);
}

}  // namespace Game::Ui::Shop
