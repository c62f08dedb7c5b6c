/*
 * Takes the payment behind a button and then runs the completion held for the step. Initialize
 * subscribes to the view's button, and Configure can follow for each new offer, because a press
 * reads the price and completion held at that moment. Coins and keys are paid within the press if
 * there are enough, while an ad, or coins that must first be bought, finishes through a callback.
 * Reset drops the completion and sets the price to zero.
 */
#include "ui/paid_actions/handlers.h"

#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_action_context.h"
#include "monetization/ads_service.h"
#include "survival/coin_purse.h"
#include "ui/alerts.h"
#include "ui/generated/signal_context.h"

namespace Game::Ui::Actions::Controllers::Handler {

using ::Core::Utils::CompleteActionSourceType;

// A copy, since completions reset their handler.
void AActionHandler::Execute(CompleteActionSourceType source) const {
  if (const PaidAction action = executeAction_) action(source);
}

// --- an ad

void ActionForAdHandler::Initialize(IActionForVideoView& view) {
  PayWith(view.GetVideoAdButton(), [this] { ShowAd(); });
}

void ActionForAdHandler::Configure(PaidAction completion, std::function<void()> closeAction,
                                   std::string adPlace) {
  AActionHandler::Configure(std::move(completion));
  closeAction_ = std::move(closeAction);
  adPlace_ = std::move(adPlace);
}

// Leaves closeAction_ in place, so Close still has something to run after a reset.
void ActionForAdHandler::Reset() {
  AActionHandler::Reset();
  adPlace_.clear();
}

// Passes itself as the listener, so the result comes back through OnAdRewarded or OnAdDeclined.
void ActionForAdHandler::ShowAd() { adsService_.Show(Libs::AdWrapper::AdRequest::Create(adPlace_, this)); }

void ActionForAdHandler::OnAdRewarded() {
  Execute(CompleteActionSourceType::Ads);
  Close();
}

void ActionForAdHandler::Close() const {
  if (const auto action = closeAction_) action();
}

// --- coins

void ActionForCoinsHandler::Initialize(IActionForCoinsView& view) {
  PayWith(view.GetCoinsButton(), [this] { SpendCoins(); });
}

void ActionForCoinsHandler::Configure(PaidAction completion, int coins,
                                      Signals::Iap::EIapSourceType iapSource) {
  AActionHandler::Configure(std::move(completion));
  coinsToExecuteAction_ = coins;
  iapSource_ = iapSource;
}

void ActionForCoinsHandler::Reset() {
  AActionHandler::Reset();
  coinsToExecuteAction_ = 0;
}

void ActionForCoinsHandler::SpendCoins() {
  if (purse_.CanPay(coinsToExecuteAction_)) return SuccessExecute(0);
  // The request names the whole price, not the shortfall.
  signal_.CreateEntity()->AddSignalFrictionPurchase(
      {::Db::Reward::ERewardType::Coins, coinsToExecuteAction_},
      [this](int bought) { SuccessExecute(bought); }, iapSource_);
}

void ActionForCoinsHandler::SuccessExecute(int boughtCoins) {
  // Checked again, since the purchase may have brought too little. At a price of 50 with 30 in the
  // purse, 20 bought coins are enough, but 15 end here with nothing paid.
  if (!purse_.CanPay(coinsToExecuteAction_, boughtCoins)) return;
  // Paid before Execute, because the completion may reset the handler and its price.
  purse_.Pay(coinsToExecuteAction_, {"ActionForCoins", {}});
  Execute(CompleteActionSourceType::Coins);
}

// --- keys

void ActionForKeysHandler::Initialize(IActionForKeysView& view) {
  PayWith(view.GetKeysButton(), [this] { SpendKeys(); });
}

void ActionForKeysHandler::Configure(PaidAction completion, int keys) {
  AActionHandler::Configure(std::move(completion));
  keysToExecuteAction_ = keys;
}

void ActionForKeysHandler::Reset() {
  AActionHandler::Reset();
  keysToExecuteAction_ = 0;
}

int ActionForKeysHandler::GetCurrentKeysCount() const {
  return containerService_.GetCurrentItemCountInContainerByType(::Db::EObjectType::DropContainerKey,
                                                                GetInventoryUid(container_));
}

void ActionForKeysHandler::SpendKeys() {
  // Having exactly the price is enough: if 3 are needed, 2 raise the alert and 3 pay.
  if (GetCurrentKeysCount() < keysToExecuteAction_) return ShowAlert(signalBus_, "Not enough keys");
  containerAction_.CreateEntity()->AddSubtractKeys(keysToExecuteAction_);
  Execute(CompleteActionSourceType::Keys);
}

}  // namespace Game::Ui::Actions::Controllers::Handler
