#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/db/patch.h"
#include "core/db/services/reward.h"
#include "core/values/product_name.h"
#include "engine/content/assets.h"
#include "types/interfaces.h"

// What the shop sells for money.
namespace Purchase::Db {

ENUM(PlatformSocial, (None, 0), (GooglePlay, 1), (AppleAppStore, 2))

ENUM(ProductType, (Consumable, 0), (NonConsumable, 1))

struct InAppProduct {
  Services::EProductName ProductName{};
  // The store's own name for it.
  std::string ProductId;
  std::string Name;
  PlatformSocial Platform{};
  // The game itself does not read this.
  ProductType Type{};
  // May be offered when the player lacks what it brings.
  bool IsFrictionless = false;
  std::vector<::Db::Reward::RewardVo> Rewards;

  RECORD(InAppProduct, (ProductName, types::Required{}), (ProductId, types::Required{}), (Name),
         (Platform, types::Required{}), (Type), (IsFrictionless), (Rewards))
};

struct InAppProductIcons {
  Services::EProductName ProductName{};
  std::shared_ptr<engine::Sprite> BigIcon;
  std::shared_ptr<engine::Sprite> SmallIcon;

  RECORD(InAppProductIcons, (ProductName, types::Required{}), (BigIcon), (SmallIcon))
};

// Only looks at the products of this build's store, unless it says otherwise.
struct IInAppDatabase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  virtual std::vector<const InAppProduct*> Get() const = 0;
  // Null, with a line in the log, when there is none.
  virtual const InAppProduct* GetProduct(Services::EProductName name) const = 0;
  virtual int GetTotalRewardAmountByType(const InAppProduct& product,
                                         ::Db::Reward::ERewardType type) const = 0;
  // The frictionless products of all stores, once for each reward of the type, those with the least first.
  virtual std::vector<const InAppProduct*> GetSortedProductsWithReward(
      ::Db::Reward::ERewardType type) const = 0;
  // What is missing is an error in these two.
  virtual const InAppProductIcons& GetIcons(Services::EProductName name) const = 0;
  virtual const InAppProduct& GetProductById(std::string_view id) const = 0;
};

}  // namespace Purchase::Db
