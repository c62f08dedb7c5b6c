#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/device/device.h"
#include "kits/store_records.h"
#include "rx/subscription.h"

namespace kits {

// Hears, on the main thread and never within a call to the store, how purchases end.
class IStoreListener {
 public:
  // Also of one that was paid while the app was not listening.
  virtual void OnPurchased(const StoreProduct& product) = 0;
  virtual void OnPurchaseFailed(const PurchaseFailureDescription& failure) = 0;

 protected:
  ~IStoreListener() = default;
};

// The phone's store, which sells products for money.
class IStore {
 public:
  virtual ~IStore() = default;
  // Tells the store what the app sells. The listener must release the store before it goes.
  virtual void Initialize(const std::vector<std::string>& productIds, IStoreListener& listener) = 0;
  virtual void Release(IStoreListener& listener) = 0;
  virtual bool IsInitialized() const = 0;
  // Null for what the store does not sell.
  virtual const StoreProduct* Find(const std::string& productId) const = 0;
  // Shows the store's dialog for a product that it sells.
  virtual void InitiatePurchase(const std::string& productId) = 0;
};

// Takes no money, and answers as it is set to. One per device: device.Part<FakeStore>().
class FakeStore final : public IStore {
 public:
  explicit FakeStore(engine::Device& device) : device_(device) {}

  // --- read by Initialize
  // A store that cannot be reached is never initialised.
  bool isReachable = true;
  std::set<std::string> notForSale;
  // In dollars.
  std::map<std::string, double> prices;
  double defaultPrice = 0.99;

  // --- read by each purchase
  // Game time.
  double purchaseSeconds = 2;
  // Purchases fail while there is one.
  std::optional<PurchaseFailureReason> failure;

  // The products whose dialogs were shown.
  std::vector<std::string> purchases;

  // A payment that went through without a dialog, such as one that a parent approved later. It is reported in
  // the next frame, or in the frame after Initialize.
  void AddPendingPurchase(std::string productId);

  void Initialize(const std::vector<std::string>& productIds, IStoreListener& listener) override;
  void Release(IStoreListener& listener) override;
  bool IsInitialized() const override { return listener_ != nullptr; }
  const StoreProduct* Find(const std::string& productId) const override;
  void InitiatePurchase(const std::string& productId) override;

 private:
  // Keeps it for the next listener while there is none.
  void ReportPurchase(const std::string& productId);

  engine::Device& device_;
  IStoreListener* listener_ = nullptr;
  std::map<std::string, StoreProduct> products_;
  std::vector<std::string> unreported_;
  int transactions_ = 0;
  rx::SubscriptionGroup timers_;
};

}  // namespace kits
