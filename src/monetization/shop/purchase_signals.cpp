/*
 * Builds the signals that report how a purchase goes, and turns them into text for the log.
 */
#include "monetization/purchase_signals.h"

#include <utility>

#include "types/text.h"

namespace Purchase::Services {

// Sets no error and no failure reason, whatever the state; Fail is the way to pass those on.
SignalInAppPurchase SignalInAppPurchase::Build(EProductName productName,
                                               std::optional<kits::StoreProduct> product,
                                               EPurchaseState state) {
  return {productName, std::move(product), state, InAppPurchaseErrorCode::None, {}};
}

// Carries no product, so a listener must check Product before reading it.
SignalInAppPurchase SignalInAppPurchase::Fail(EProductName productName, InAppPurchaseErrorCode errorCode,
                                              std::optional<kits::PurchaseFailureDescription> failureReason) {
  return {productName, {}, EPurchaseState::Fail, errorCode, std::move(failureReason)};
}

// A missing failure reason is written as empty text.
std::string SignalInAppPurchase::ToString() const {
  return types::Format("{0}: {1}, {2}: {3}, {4}: {5}, {6}: {7}", "ProductName", ProductName, "State", State,
                       "ErrorCode", ErrorCode, "FailureReason",
                       FailureReason ? FailureReason->message : std::string());
}

}  // namespace Purchase::Services
