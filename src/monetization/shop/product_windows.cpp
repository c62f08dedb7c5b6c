/*
 * Fills the two product windows and tells their Checkout what is for sale. One controller opens on
 * SignalIapPurchase, which names the product; the other is called directly and looks for a product
 * that covers the reward the player lacks. Both first set the offer and then use Fill, which shows
 * the view only if the catalogue and the store both know the product.
 */
#include "monetization/shop/product_windows.h"

#include "monetization/shop/purchase_service.h"
#include "types/text.h"

namespace Game::Ui::Shop {
namespace {

using Purchase::Db::InAppProduct;

// Looks at the first reward only; a product without rewards gives 0.
int FirstRewardAmount(const InAppProduct& product) {
  return product.Rewards.empty() ? 0 : product.Rewards.front().Amount;
}

// False for what the store does not sell: that is not shown.
bool Fill(IapPurchaseView& view, EProductName name, const Purchase::Db::IInAppDatabase& database,
          const Purchase::Services::IPurchaseService& purchases) {
  // Hidden first, so that a product that cannot be shown does not leave the previous one on view.
  view.Root->SetActive(false);
  const InAppProduct* product = database.GetProduct(name);
  const kits::StoreProduct* inStore = purchases.GetProductByName(name);
  if (!product || !inStore) return false;

  const Purchase::Db::InAppProductIcons& icons = database.GetIcons(name);
  view.ProductName->text(types::ToUpper(product->Name));
  view.BigProductIcon->sprite(icons.BigIcon);
  view.SmallProductIcon->sprite(icons.SmallIcon);
  view.RewardAmount->text(std::to_string(FirstRewardAmount(*product)));
  // The price is the store's own text, not a value of the catalogue.
  view.PriceAndCurrency->text(inStore->localizedPriceString);
  view.Root->SetActive(true);
  return true;
}

}  // namespace

void IapPurchaseViewController::Initialize() {
  using Signals::Iap::SignalIapPurchase;
  checkout_.Serve(View(), *this);
  offers_.Set(
      signalBus_.Subscribe<SignalIapPurchase>([this](const SignalIapPurchase& signal) { Open(signal); }));
}

void IapPurchaseViewController::Open(const Signals::Iap::SignalIapPurchase& signal) {
  // Copies the signal, since the action runs long after its handler has returned.
  const auto whenBought = [signal] {
    if (signal.PurchasedAction) signal.PurchasedAction();
    if (signal.ExecuteAction) signal.ExecuteAction();
  };
  // ExecuteAction follows a purchase, a failure and a closed window alike; PurchasedAction runs
  // only after a purchase, and before it.
  checkout_.SetOffer({.product = signal.ProductName,
                      .sourceTypes = signal.SourceTypes,
                      .whenBought = whenBought,
                      .whenFailed = signal.ExecuteAction,
                      .whenClosed = signal.ExecuteAction});
  Fill(View(), signal.ProductName, database_, purchases_);
}

void FrictionlessIapPurchaseViewController::Open(std::function<void(int)> successAction,
                                                 const ::Db::Reward::RewardVo& rewardToBuy,
                                                 SourceTypes sourceTypes) {
  // Done before the search, which may throw, so that the last offer is not left on view.
  View().Root->SetActive(false);
  const InAppProduct& product = FindInAppProduct(rewardToBuy.RewardType, rewardToBuy.Amount);
  // The amount is taken now and kept in the action, so nothing is looked up when the purchase
  // completes.
  const auto whenBought = [action = std::move(successAction), amount = FirstRewardAmount(product)] {
    if (action) action(amount);
  };
  checkout_.SetOffer(
      {.product = product.ProductName, .sourceTypes = std::move(sourceTypes), .whenBought = whenBought});
  // The offer is already set here, but Refuse closes the window without running its action.
  if (!Fill(View(), product.ProductName, database_, purchases_)) checkout_.Refuse();
}

// Relies on the database's order, smallest amount first. With products of 100, 500 and 1200, a
// threshold of 300 finds 500, and one of 2000 is met by none and falls back to 1200. The check for
// an empty list also guards the call of back() at the end.
const InAppProduct& FrictionlessIapPurchaseViewController::FindInAppProduct(
    ::Db::Reward::ERewardType rewardType, int amountThreshold) const {
  const std::vector<const InAppProduct*> products = database_.GetSortedProductsWithReward(rewardType);
  if (products.empty()) {
    throw types::ArgumentError(
        types::Format("FrictionlessPurchaseViewController -> FindInAppProduct: cannot find product, "
                      "rewardType: {0}, amountThreshold: {1}",
                      rewardType, amountThreshold));
  }
  for (const InAppProduct* product : products) {
    if (database_.GetTotalRewardAmountByType(*product, rewardType) >= amountThreshold) return *product;
  }
  return *products.back();
}

}  // namespace Game::Ui::Shop
