/*
 * Selects in-app products for the one store fixed below and adds up their rewards. Lookups by name
 * or id walk the product list and take the first match for that store; a missing name is logged
 * and gives null, while a missing id throws. Results are pointers or references into the table's
 * vectors, so they must not be kept once those change.
 */
#include "core/db/tables/products.h"

#include "core/db/find.h"
#include "types/log.h"

namespace Purchase::Db::Impls {
namespace {

constexpr PlatformSocial store = PlatformSocial::GooglePlay;

}  // namespace

std::vector<const InAppProduct*> InAppDatabase::Get() const {
  std::vector<const InAppProduct*> found;
  for (const InAppProduct& product : products) {
    if (product.Platform == store) found.push_back(&product);
  }
  return found;
}

const InAppProduct* InAppDatabase::GetProduct(Services::EProductName name) const {
  for (const InAppProduct& product : products) {
    if (product.Platform == store && product.ProductName == name) return &product;
  }
  types::Log::Error(
      types::Format("[{0}] Cannot find product {1} for platform {2}", "InAppDatabase", name, store));
  return nullptr;
}

// The id must match exactly, and the caller gets a reference without a null case to handle.
const InAppProduct& InAppDatabase::GetProductById(std::string_view id) const {
  for (const InAppProduct& product : products) {
    if (product.Platform == store && product.ProductId == id) return product;
  }
  throw types::Error(types::Format("[{0}] Cannot find product id {1} for platform {2}", "InAppDatabase",
                                   std::string(id), store));
}

// Adds up all rewards of the type: amounts of 100 and 50 give 150, and a product with none gives
// 0.
int InAppDatabase::GetTotalRewardAmountByType(const InAppProduct& product,
                                              ::Db::Reward::ERewardType type) const {
  int total = 0;
  for (const auto& reward : product.Rewards) {
    if (reward.RewardType == type) total += reward.Amount;
  }
  return total;
}

std::vector<const InAppProduct*> InAppDatabase::GetSortedProductsWithReward(
    ::Db::Reward::ERewardType type) const {
  std::vector<const InAppProduct*> found;
  for (const InAppProduct& product : products) {
    if (!product.IsFrictionless) continue;
    // The count serves as the filter too: no matching reward inserts nothing, one inserts the
    // product once and two insert it twice.
    found.insert(found.end(), std::ranges::count(product.Rewards, type, &::Db::Reward::RewardVo::RewardType),
                 &product);
  }
  // Sorts by rising total and keeps table order among equals, so totals of 300, 100 and 100 come
  // out as 100, 100 and 300.
  std::ranges::stable_sort(
      found, {}, [&](const InAppProduct* product) { return GetTotalRewardAmountByType(*product, type); });
  return found;
}

const InAppProductIcons& InAppDatabase::GetIcons(Services::EProductName name) const {
  return ::Db::Get(icons, &InAppProductIcons::ProductName, name,
                   "[InAppDatabase] Cannot find icon for product ");
}

}  // namespace Purchase::Db::Impls
