/*
 * Checks how the shop table filters and orders its products, first on a table built by hand and
 * then on the shipped content. The second test joins two shipped tables: whatever the start offers
 * name must be found in the shop, and the shop's products must have icons.
 */
#include "core/db/tables/products.h"

#include <gmock/gmock.h>

#include "all_content.h"
#include "core/db/tables/services.h"

namespace {

using Db::Reward::ERewardType;
using Purchase::Db::PlatformSocial;
using Purchase::Services::EProductName;

TEST(Products, AreOrderedByWhatTheyBring) {
  Purchase::Db::Impls::InAppDatabase table;
  const auto add = [&](EProductName name, PlatformSocial platform, bool isFrictionless,
                       std::vector<Db::Reward::RewardVo> rewards) {
    auto& product = table.products.emplace_back();
    product.ProductName = name;
    product.Platform = platform;
    product.IsFrictionless = isFrictionless;
    product.Rewards = std::move(rewards);
  };
  add(EProductName::CoinsPack2, PlatformSocial::GooglePlay, true,
      {{ERewardType::Coins, 4}, {ERewardType::Coins, 5}});
  add(EProductName::CoinsPack1, PlatformSocial::AppleAppStore, true, {{ERewardType::Coins, 5}});
  add(EProductName::KeyPack, PlatformSocial::GooglePlay, false, {{ERewardType::Coins, 1}});

  // Taken only after the last add, because growing the vector may move the products and leave
  // earlier pointers dangling.
  const auto* const large = &table.products[0];
  const auto* const small = &table.products[1];
  // Products are ordered by the sum of their coins, 5 before 4 + 5 = 9; by single amounts the 4
  // would come first. The large pack appears once for each of its coin rewards. KeyPack, added as
  // not frictionless, is left out, while the platform plays no part.
  EXPECT_THAT(table.GetSortedProductsWithReward(ERewardType::Coins),
              testing::ElementsAre(small, large, large));
  // Here the platform does count: only the two GooglePlay products are given, and asking for the
  // AppleAppStore one yields null. An unknown id throws instead.
  EXPECT_THAT(table.Get(), testing::ElementsAre(large, &table.products[2]));
  EXPECT_EQ(table.GetProduct(EProductName::CoinsPack1), nullptr);
  EXPECT_THROW(table.GetProductById("coins"), types::Error);
}

TEST_F(AllContent, SellsWhatItOffers) {
  const auto shop = Load<Purchase::Db::Impls::InAppDatabase>("Game/Services");
  const auto offers = Load<Db::StartOffers::Impls::StartOffersBase>("Game/Services");
  auto names = offers->GetStartOfferProductIds();
  names.push_back(offers->GetSpecialOfferProductId());
  for (const EProductName name : names) EXPECT_TRUE(shop->GetProduct(name)) << types::EnumName(name);
  for (const auto* product : shop->Get()) EXPECT_NO_THROW(shop->GetIcons(product->ProductName));
}

}  // namespace
