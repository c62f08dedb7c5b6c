/*
 * Describes the state of a store purchase for whoever listens, and marks the same record up for
 * analytics. One builder takes a product and a state, the other an error code and perhaps the
 * store's reason.
 */
#pragma once

#include <optional>
#include <string>

#include "analytics/app_metrica_attributes.h"
#include "core/signals/attributes.h"
#include "core/values/product_name.h"
#include "kits/store_records.h"

namespace Purchase::Services {

ENUM(EPurchaseState, (InProcess, 0), (Fail, 1), (Complete, 2))

ENUM(InAppPurchaseErrorCode, (None, 0), (NotInitialized, 1), (WaitConfirmation, 2), (ProductNotFound, 3),
     (ProductNotAvailable, 4), (PurchaseFailed, 6))

// How a purchase stands. The project declares it, for all scenes.
struct SignalInAppPurchase {
  EProductName ProductName = EProductName::None;
  // None when the purchase failed.
  std::optional<kits::StoreProduct> Product;
  // A signal filled in by hand starts as in process, without an error.
  EPurchaseState State = EPurchaseState::InProcess;
  InAppPurchaseErrorCode ErrorCode = InAppPurchaseErrorCode::None;
  // Where the store gives one.
  std::optional<kits::PurchaseFailureDescription> FailureReason;

  static SignalInAppPurchase Build(EProductName productName, std::optional<kits::StoreProduct> product,
                                   EPurchaseState state);
  // Takes no product, as a failed purchase carries none.
  static SignalInAppPurchase Fail(EProductName productName, InAppPurchaseErrorCode errorCode,
                                  std::optional<kits::PurchaseFailureDescription> failureReason = {});

  std::string ToString() const;

  // Product is kept out of analytics, and the condition on State names Complete as the state to
  // send. The revenue attribute refers to State by a string, which the compiler does not check
  // when the field is renamed.
  RECORD(SignalInAppPurchase, (ProductName), (Product, ::Libs::Analytics::IgnoreAttribute{}),
         (State, ::Libs::Analytics::SendEventConditionAttribute{EPurchaseState::Complete}), (ErrorCode),
         (FailureReason))
  RECORD_ATTRIBUTES(::Libs::Analytics::ISignalAnalytic{},
                    ::Libs::AnalyticsAppMetrica::AppMetricaRevenueEventAttribute{"State"})
};

}  // namespace Purchase::Services
