#pragma once

#include <string>

#include "types/enums.h"
#include "types/record.h"

// What the store tells about its products and about purchases.
namespace kits {

struct StoreProduct {
  std::string id;
  // As the player is shown it, with the currency's sign.
  std::string localizedPriceString;
  double localizedPrice = 0;
  std::string isoCurrencyCode;
  // Of its latest purchase; empty before the first.
  std::string transactionId;

  RECORD(StoreProduct, (id), (localizedPriceString), (localizedPrice), (isoCurrencyCode), (transactionId))
};

ENUM(PurchaseFailureReason, (UserCancelled, 0), (PaymentDeclined, 1), (StoreUnreachable, 2))

struct PurchaseFailureDescription {
  std::string productId;
  PurchaseFailureReason reason{};
  std::string message;

  RECORD(PurchaseFailureDescription, (productId), (reason), (message))
};

}  // namespace kits
