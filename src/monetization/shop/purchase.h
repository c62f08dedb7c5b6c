#pragma once

#include <string>
#include <vector>

#include "core/values/product_name.h"
#include "kits/store_records.h"
#include "rx/subject.h"

namespace Purchase::Db {
struct InAppProduct;
}

namespace Purchase::Services {

struct PurchaseResult {
  std::string ProductId;
  bool Success = false;
};

// The store, in the terms of the catalogue. Only PurchaseService talks to it.
//
// It fires SignalInAppPurchase: InProcess when a purchase begins, then Complete or Fail. The result and
// Complete come in one call, the result first, so that the coins of a pack and the price that they were
// bought for are summed in one frame.
struct IPurchase {
  virtual ~IPurchase() = default;
  virtual void Initialize(const std::vector<const Db::InAppProduct*>& products) = 0;
  // One for each purchase that ends.
  virtual const rx::Stream<Services::PurchaseResult>& PurchaseResult() const = 0;
  virtual void PurchaseProduct(EProductName name) = 0;
  // Null when the store does not know it.
  virtual const kits::StoreProduct* GetProductByName(EProductName name) const = 0;
};

}  // namespace Purchase::Services
