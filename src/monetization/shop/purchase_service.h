#pragma once

#include <functional>
#include <vector>

#include "core/db/products.h"
#include "inject/service.h"
#include "monetization/shop/purchase.h"

namespace Purchase::Services {

struct IPurchaseService {
  virtual ~IPurchaseService() = default;
  // SignalInAppPurchase tells how it goes; the rewards are granted without the caller.
  virtual void PurchaseProduct(EProductName name) = 0;
  // Null when the store does not know it.
  virtual const kits::StoreProduct* GetProductByName(EProductName name) const = 0;
};

// Outlives the scenes, and keeps what was paid for until a game is there to grant it.
class PurchaseService final
    : public Implements<IPurchaseService, inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(PurchaseService(IPurchase& purchase, Db::IInAppDatabase& database))
      : purchase_(purchase), database_(database) {}

  void Initialize() override;
  void Dispose() override;

  void PurchaseProduct(EProductName name) override { purchase_.PurchaseProduct(name); }
  const kits::StoreProduct* GetProductByName(EProductName name) const override {
    return purchase_.GetProductByName(name);
  }

  // The action is given all that was kept, and from then on each product that is bought. An empty one ends
  // that.
  void SetSuccessAction(std::function<void(EProductName)> action);
  // Hands a product that was paid for to that action, or keeps it.
  void Deliver(EProductName name);

 private:
  void OnResult(const PurchaseResult& result);

  IPurchase& purchase_;
  Db::IInAppDatabase& database_;
  std::function<void(EProductName)> successAction_;
  std::vector<EProductName> kept_;
  rx::SerialSubscription results_;
};

}  // namespace Purchase::Services
