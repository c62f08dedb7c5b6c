/*
 * Declares two windows that show rewards as rows, one sold through the store and one given for an
 * ad. In each, a window adds its controller, the controller fills a view, and the view holds the
 * handles to texts and buttons. A caller first calls Open on the controller with the offer and two
 * actions, then opens the window by its type. The purchase controller leaves the buttons and the
 * outcome to its checkout, while the ad controller handles them itself.
 */
#pragma once

#include "core/db/items/objects.h"
#include "core/db/presentation/icons.h"
#include "core/db/services/products.h"
#include "engine/canvas/canvas.h"
#include "monetization/rewarded_ad_listener.h"
#include "monetization/shop/checkout.h"
#include "monetization/shop/purchase_status.h"
#include "windows/collections/lists.h"

class ActionContext;
struct IRewardVideoService;

// The windows that list what the player gets, for money or for watching an ad. Each action may be empty.
namespace Game::Ui::Shop {

using Rewards = std::vector<::Db::Reward::RewardVo>;

// One reward: its icon, title and amount. ListRewards places the row through its RectTransform and
// dereferences that without a test, so the requirement must stay.
class OfferItemView final : public SimpleUi::UiView {
 public:
  using Requires = engine::RectTransform;

  engine::Handle<engine::Text> TextItemName;
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::Text> TextCount;

  RECORD(OfferItemView, (TextItemName), (ImageIcon), (TextCount))
};

// Creates the rows but does not place them; ListRewards sets each position.
class ResourcesCollection final : public SimpleUi::UiListCollection<OfferItemView> {};

class IapPurchaseResourcesView final : public APurchaseView {
 public:
  // Only the list is added here. The price text and the root that Open also sets are inherited.
  engine::Handle<ResourcesCollection> Resources;

  RECORD_EXTENDS(IapPurchaseResourcesView, APurchaseView, (Resources))
};

// Both closing buttons do the same thing. The video button leaves the window open until the ad has
// been rewarded.
class ResourcesForVideoView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Button> CloseArea;
  engine::Handle<engine::Button> CloseButton;
  engine::Handle<ResourcesCollection> Resources;
  engine::Handle<engine::Button> ButtonVideo;

  RECORD(ResourcesForVideoView, (CloseArea), (CloseButton), (Resources), (ButtonVideo))
};

// Keeps no offer of its own: Open passes the product, its source and both actions to checkout_, so
// the next Open replaces them there.
class IapPurchaseResourcesViewController final
    : public Extends<SimpleUi::UiController<IapPurchaseResourcesView>, inject::IInitializable> {
 public:
  INJECT(IapPurchaseResourcesViewController(inject::SignalBus& signalBus,
                                            Purchase::Services::IPurchaseService& purchases,
                                            Purchase::Db::IInAppDatabase& database,
                                            ::Db::Icons::IIconsDatabase& icons,
                                            ::Db::Objects::IObjectsSettingBase& objects))
      : purchases_(purchases),
        database_(database),
        icons_(icons),
        objects_(objects),
        checkout_(signalBus, purchases) {}

  // The view is tied to the checkout here, apart from any offer; Open later changes only what is
  // sold.
  void Initialize() override { checkout_.Serve(View(), *this); }

  // Fills the view; the caller opens the window.
  void Open(EProductName productName, std::function<void()> successAction, std::function<void()> cancelAction,
            SourceTypes sourceTypes);

 private:
  std::string PriceOf(EProductName productName) const;

  Purchase::Services::IPurchaseService& purchases_;
  Purchase::Db::IInAppDatabase& database_;
  ::Db::Icons::IIconsDatabase& icons_;
  ::Db::Objects::IObjectsSettingBase& objects_;
  Checkout checkout_;
};

// Acts as the listener for the ad it requests, so the outcome arrives in OnAdRewarded or
// OnAdDeclined some time after the click. One offer is held at a time, and Open overwrites the
// previous one.
class ResourcesForVideoViewController final
    : public Extends<SimpleUi::UiController<ResourcesForVideoView>, inject::IInitializable>,
      public Libs::AdWrapper::ARewardedAdListener {
 public:
  INJECT(ResourcesForVideoViewController(inject::SignalBus& signalBus, IRewardVideoService& ads,
                                         ActionContext& action, ::Db::Icons::IIconsDatabase& icons,
                                         ::Db::Objects::IObjectsSettingBase& objects))
      : signalBus_(signalBus), ads_(ads), action_(action), icons_(icons), objects_(objects) {}

  void Initialize() override;

  // Fills the view; the caller opens the window. The player cancels by closing it, or by declining the ad,
  // which leaves it open.
  void Open(Rewards rewards, std::function<void()> successAction, std::function<void()> cancelAction);

 private:
  void OnAdRewarded() override;
  // Declining counts as a refusal of the offer but does not close the window, so the cancel action
  // can put the next offer into it.
  void OnAdDeclined() override { Cancel(); }
  void Cancel();

  inject::SignalBus& signalBus_;
  IRewardVideoService& ads_;
  ActionContext& action_;
  ::Db::Icons::IIconsDatabase& icons_;
  ::Db::Objects::IObjectsSettingBase& objects_;
  // The same list is shown and later claimed, so the player gets what the rows promised.
  Rewards rewards_;
  std::function<void()> successAction_;
  // Stays set after it has run; only the next Open replaces it.
  std::function<void()> cancelAction_;
};

// The analytics know these two windows by one name, so they are opened by their types.

class IapPurchaseResourceWindow final : public APurchaseWindow {
 public:
  std::string Name() const override { return "IapPurchaseResource"; }

 protected:
  void AddControllers() override { AddController<IapPurchaseResourcesViewController>(); }
};

// Bears the same Name as the purchase window, so a lookup by that name could not tell them apart.
class ResourcesForVideoWindow final : public Extends<SimpleUi::WindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "IapPurchaseResource"; }

 protected:
  void AddControllers() override { AddController<ResourcesForVideoViewController>(); }
};

}  // namespace Game::Ui::Shop
