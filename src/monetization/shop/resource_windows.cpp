/*
 * Fills the two resource windows from a list of rewards and routes the player's answer back to
 * whoever offered them. For a purchase, Open hands the product and both actions to the checkout,
 * then shows the price and the rewards. For an ad, the controller keeps the rewards and actions
 * itself: the button asks for the ad with the controller as listener, and the claims are made once
 * the ad reports its reward. Both share ListRewards, which rebuilds the rows from nothing at each
 * opening.
 */
#include "monetization/shop/resource_windows.h"

#include "engine/device/device.h"
#include "monetization/ads_service.h"
#include "monetization/shop/purchase_service.h"
#include "monetization/shop/reward_service.h"
#include "types/text.h"
#include "windows/window_signals.h"

namespace Game::Ui::Shop {
namespace {

// The place of the ad, and the source of what it brings.
constexpr const char* ResourcesForVideoPlace = "ResourcesForVideo";

// One row below the other.
void ListRewards(ResourcesCollection& rows, const Rewards& rewards, const ::Db::Icons::IIconsDatabase& icons,
                 const ::Db::Objects::IObjectsSettingBase& objects) {
  // The view is reused between offers, so the rows of the last one must go first. An empty list
  // just leaves it blank.
  rows.Clear();
  float y = 0;
  for (const ::Db::Reward::RewardVo& reward : rewards) {
    OfferItemView& row = rows.Create();
    row.ImageIcon->sprite(icons.GetIconObject(reward.ObjectType));
    row.TextCount->text(types::Format("+{0}", reward.Amount));
    row.TextItemName->text(objects.GetObject(reward.ObjectType).Title);

    auto& rectangle = *row.object().Get<engine::RectTransform>();
    rectangle.anchoredPosition({0, y});
    // Up is positive, so y falls by each row's own height: rows 80 high stand at 0, -80, -160.
    y -= rectangle.sizeDelta().y;
  }
}

}  // namespace

void IapPurchaseResourcesViewController::Open(EProductName productName, std::function<void()> successAction,
                                              std::function<void()> cancelAction, SourceTypes sourceTypes) {
  checkout_.SetOffer({.product = productName,
                      .sourceTypes = std::move(sourceTypes),
                      .whenBought = std::move(successAction),
                      .whenClosed = std::move(cancelAction)});
  // An unknown product gives null and is shown with no rows. The price is still asked for by name.
  const Purchase::Db::InAppProduct* product = database_.GetProduct(productName);
  View().PriceAndCurrency->text(PriceOf(productName));
  ListRewards(*View().Resources, product ? product->Rewards : Rewards(), icons_, objects_);
  View().Root->SetActive(true);
}

// Editors have no store and get a fixed text. On a phone the store's own localized price is used,
// or "#Error" when it has no such product. Any other platform throws, which leaves Open before the
// rows are rebuilt.
std::string IapPurchaseResourcesViewController::PriceOf(EProductName productName) const {
  const engine::Platform platform = engine::Device::Current().settings().platform;
  switch (platform) {
    case engine::Platform::MacEditor:
    case engine::Platform::WindowsEditor:
      return "Price STUB (EDITOR)";
    case engine::Platform::Android:
    case engine::Platform::IPhonePlayer: {
      const kits::StoreProduct* inStore = purchases_.GetProductByName(productName);
      return inStore ? inStore->localizedPriceString : "#Error";
    }
  }
  throw types::ArgumentOutOfRangeError("platform", types::EnumName(platform), "This platform has no store");
}

void ResourcesForVideoViewController::Initialize() {
  OnClick(*View().ButtonVideo,
          [this] { ads_.Show(Libs::AdWrapper::AdRequest::Create(ResourcesForVideoPlace, this)); });
  // Closes first and runs the action second, because the action may open this same window for the
  // next offer, and a later close would hit that one.
  const auto close = [this] {
    SimpleUi::CloseWindow(signalBus_, *this, SimpleUi::EWindowLayer::Local);
    Cancel();
  };
  OnClick(*View().CloseArea, close);
  OnClick(*View().CloseButton, close);
}

void ResourcesForVideoViewController::Open(Rewards rewards, std::function<void()> successAction,
                                           std::function<void()> cancelAction) {
  rewards_ = std::move(rewards);
  successAction_ = std::move(successAction);
  cancelAction_ = std::move(cancelAction);
  // Reads the member, since the parameter has been moved from.
  ListRewards(*View().Resources, rewards_, icons_, objects_);
}

// Here and below copies are used: the actions may open the next offer.
void ResourcesForVideoViewController::OnAdRewarded() {
  // A nested Open would overwrite rewards_ and replace the very function that is running. With the
  // copies, the claims made last are still those of the offer whose ad was watched.
  const Rewards rewards = rewards_;
  if (const auto action = successAction_) action();
  SimpleUi::CloseWindow(signalBus_, *this, SimpleUi::EWindowLayer::Local);
  Services::Reward::ClaimRewards(action_, rewards, ResourcesForVideoPlace);
}

void ResourcesForVideoViewController::Cancel() {
  if (const auto action = cancelAction_) action();
}

}  // namespace Game::Ui::Shop
