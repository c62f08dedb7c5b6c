#pragma once

#include <functional>
#include <vector>

#include "core/db/services/products.h"
#include "inject/service.h"
#include "monetization/shop/purchase.h"

namespace MvUtils::PlayerPrefs {
struct IPlayerPrefsManager;
}

namespace Purchase::Services {

struct IPurchaseService {
  virtual ~IPurchaseService() = default;
  // SignalInAppPurchase tells how it goes; the rewards are granted without the caller.
  virtual void PurchaseProduct(EProductName name) = 0;
  // Null when the store does not know it.
  virtual const kits::StoreProduct* GetProductByName(EProductName name) const = 0;
};

// Outlives the scenes. What was paid for stays noted in the prefs until a game has granted and saved it, so
// neither the menu nor the end of the app loses it.
class PurchaseService final
    : public Implements<IPurchaseService, inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(PurchaseService(IPurchase& purchase, Db::IInAppDatabase& database,
                         MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs))
      : purchase_(purchase), database_(database), prefs_(prefs) {}

  void Initialize() override;
  void Dispose() override;

  void PurchaseProduct(EProductName name) override { purchase_.PurchaseProduct(name); }
  const kits::StoreProduct* GetProductByName(EProductName name) const override {
    return purchase_.GetProductByName(name);
  }

  // The action is given all that no game has saved, and from then on each product that is bought. An empty
  // one ends that.
  void SetSuccessAction(std::function<void(EProductName)> action);
  // What no saved game is known to hold, in the order in which it was paid for.
  std::vector<EProductName> Unsaved();
  // So many of those, from the first on, have gone into a saved game.
  void ForgetSaved(std::size_t count);

 private:
  void OnResult(const PurchaseResult& result);
  void Note(const std::vector<EProductName>& unsaved);

  IPurchase& purchase_;
  Db::IInAppDatabase& database_;
  MvUtils::PlayerPrefs::IPlayerPrefsManager& prefs_;
  std::function<void(EProductName)> successAction_;
  rx::SerialSubscription results_;
};

}  // namespace Purchase::Services
