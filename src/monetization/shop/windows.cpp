#include "actions/generated/action_context.h"
#include "core/binding/still_to_come.h"
#include "monetization/ads/ads_service.h"
#include "monetization/shop/bindings.h"
#include "monetization/shop/product_windows.h"
#include "monetization/shop/purchase_service.h"
#include "monetization/shop/resource_windows.h"
#include "ui/framework/binding.h"

using namespace Game::Ui::Shop;

void Modules::Shop::RegisterViews() {
  engine::RegisterComponent<OfferItemView>();
  engine::RegisterComponent<ResourcesCollection>();

  SimpleUi::RegisterView<IapPurchaseStatusViewController, IapPurchaseStatusView>();
  SimpleUi::RegisterView<IapPurchaseViewController, IapPurchaseView>();
  SimpleUi::RegisterView<FrictionlessIapPurchaseViewController, FrictionlessIapPurchaseView>();
  SimpleUi::RegisterView<IapPurchaseResourcesViewController, IapPurchaseResourcesView>();
  SimpleUi::RegisterView<ResourcesForVideoViewController, ResourcesForVideoView>();
}

void Modules::Shop::BindWindows(inject::Container& container) {
  container
      .BindSelfAndInterfaces<FrictionlessIapPurchaseWindow, IapPurchaseWindow, IapPurchaseResourceWindow,
                             ResourcesForVideoWindow>()
      .Single();
  // Their first controller, in the regular mode alone.
  ToCome(container, {"CoinsViewController of FrictionlessIapPurchaseWindow and IapPurchaseWindow"});
}
