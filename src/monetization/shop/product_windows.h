#pragma once

#include "core/db/services/products.h"
#include "monetization/shop/checkout.h"
#include "monetization/shop/purchase_status.h"

// The windows that show one product with its picture.
namespace Game::Ui::Shop {

class IapPurchaseView : public APurchaseView {
 public:
  engine::Handle<engine::Image> BigProductIcon;
  engine::Handle<engine::Image> SmallProductIcon;
  engine::Handle<engine::Text> ProductName;
  // Of the product's first reward.
  engine::Handle<engine::Text> RewardAmount;

  RECORD_EXTENDS(IapPurchaseView, APurchaseView, (BigProductIcon), (SmallProductIcon), (ProductName),
                 (RewardAmount))
};

class FrictionlessIapPurchaseView final : public IapPurchaseView {};

// Offers the product that SignalIapPurchase names.
class IapPurchaseViewController final
    : public Extends<SimpleUi::UiController<IapPurchaseView>, inject::IInitializable> {
 public:
  INJECT(IapPurchaseViewController(inject::SignalBus& signalBus,
                                   Purchase::Services::IPurchaseService& purchases,
                                   Purchase::Db::IInAppDatabase& database))
      : signalBus_(signalBus), purchases_(purchases), database_(database), checkout_(signalBus, purchases) {}

  void Initialize() override;

 private:
  void Open(const Signals::Iap::SignalIapPurchase& signal);

  inject::SignalBus& signalBus_;
  Purchase::Services::IPurchaseService& purchases_;
  Purchase::Db::IInAppDatabase& database_;
  Checkout checkout_;
  rx::SerialSubscription offers_;
};

// Offers what the player lacks.
class FrictionlessIapPurchaseViewController final
    : public Extends<SimpleUi::UiController<FrictionlessIapPurchaseView>, inject::IInitializable> {
 public:
  INJECT(FrictionlessIapPurchaseViewController(inject::SignalBus& signalBus,
                                               Purchase::Services::IPurchaseService& purchases,
                                               Purchase::Db::IInAppDatabase& database))
      : purchases_(purchases), database_(database), checkout_(signalBus, purchases) {}

  void Initialize() override { checkout_.Serve(View(), *this); }

  // Shows the smallest product that brings so much, or else the largest; an ArgumentError when none brings
  // any. The action, which may be empty, is given the amount that was bought, before that is credited.
  void Open(std::function<void(int)> successAction, const ::Db::Reward::RewardVo& rewardToBuy,
            SourceTypes sourceTypes);

 private:
  const Purchase::Db::InAppProduct& FindInAppProduct(::Db::Reward::ERewardType rewardType,
                                                     int amountThreshold) const;

  Purchase::Services::IPurchaseService& purchases_;
  Purchase::Db::IInAppDatabase& database_;
  Checkout checkout_;
};

class IapPurchaseWindow final : public APurchaseWindow {
 public:
  std::string Name() const override { return "IapPurchase"; }

 protected:
  void AddControllers() override;
};

class FrictionlessIapPurchaseWindow final : public APurchaseWindow {
 public:
  std::string Name() const override { return "FrictionlessIapPurchase"; }

 protected:
  void AddControllers() override;
};

}  // namespace Game::Ui::Shop
