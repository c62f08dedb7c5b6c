/*
 * Plays a store on the device's scheduler. Initialize builds the products from the settings and
 * takes the one listener; purchases and pending payments reach it later through timers. A payment
 * that finds no listener waits in a list, which the next successful Initialize schedules again.
 */
#include "kits/store.h"

#include <utility>

#include "rx/scheduler.h"
#include "types/text.h"

namespace kits {
namespace {

std::string MessageOf(PurchaseFailureReason reason) {
  switch (reason) {
    case PurchaseFailureReason::UserCancelled:
      return "The purchase was cancelled";
    case PurchaseFailureReason::PaymentDeclined:
      return "The payment was declined";
    case PurchaseFailureReason::StoreUnreachable:
      break;
  }
  return "The store cannot be reached";
}

}  // namespace

void FakeStore::Initialize(const std::vector<std::string>& productIds, IStoreListener& listener) {
  // Returns before anything changes, so an earlier listener and its products stay.
  if (!isReachable) return;
  listener_ = &listener;
  products_.clear();
  for (const std::string& id : productIds) {
    if (notForSale.contains(id)) continue;
    const double price = prices.contains(id) ? prices[id] : defaultPrice;
    products_[id] = {id, "$" + types::FormatNumber(price, "F2"), price, "USD", {}};
  }
  // Emptied while handed on, so a payment is not scheduled twice; if the listener has gone by the
  // next frame, ReportPurchase puts it back.
  for (std::string& id : std::exchange(unreported_, {})) AddPendingPurchase(std::move(id));
}

void FakeStore::Release(IStoreListener& listener) {
  // A listener that another has replaced changes nothing here.
  if (listener_ == &listener) listener_ = nullptr;
}

const StoreProduct* FakeStore::Find(const std::string& productId) const {
  const auto found = products_.find(productId);
  return found == products_.end() ? nullptr : &found->second;
}

void FakeStore::InitiatePurchase(const std::string& productId) {
  purchases.push_back(productId);
  // The failure is copied now, the listener looked up when the time comes. Without a listener a
  // failure is dropped, while a payment is kept.
  timers_.Add(device_.scheduler().After(purchaseSeconds, [this, productId, failure = failure] {
    if (!failure)
      ReportPurchase(productId);
    else if (listener_)
      listener_->OnPurchaseFailed({productId, *failure, MessageOf(*failure)});
  }));
}

void FakeStore::AddPendingPurchase(std::string productId) {
  timers_.Add(device_.scheduler().NextFrame([this, id = std::move(productId)] { ReportPurchase(id); }));
}

void FakeStore::ReportPurchase(const std::string& productId) {
  if (!listener_) return unreported_.push_back(productId);
  // What is no longer for sale may still have been paid.
  StoreProduct withdrawn;
  withdrawn.id = productId;
  // A reference, so that the new transaction id also stays in the entry that Find returns.
  StoreProduct& product = products_.contains(productId) ? products_[productId] : withdrawn;
  product.transactionId = "transaction-" + std::to_string(++transactions_);
  listener_->OnPurchased(product);
}

}  // namespace kits
