/*
 * Puts together the shop's windows and makes them known to the program. Each of the two purchase
 * windows picks the view controllers it shows, RegisterViews pairs controllers with their views,
 * and BindWindows places the windows in the container. A controller that a window adds here has
 * its view registered in RegisterViews, except for the coins controller, which this code only
 * uses.
 */
#include "actions/generated/action_context.h"
#include "monetization/ads_service.h"
#include "monetization/shop/product_windows.h"
#include "monetization/shop/purchase_service.h"
#include "monetization/shop/registration.h"
#include "monetization/shop/resource_windows.h"
#include "ui/status/coins.h"
#include "windows/binding.h"

using namespace Game::Ui::Shop;

void IapPurchaseWindow::AddControllers() {
  // The coins are tied to the Regular mode, while the purchase controller below is added without a
  // condition.
  AddControllerWhenInMode<CoinsViewController>(::Core::Models::MatchMode::EMatchMode::Regular);
  AddController<IapPurchaseViewController>();
}

void FrictionlessIapPurchaseWindow::AddControllers() {
  AddControllerWhenInMode<CoinsViewController>(::Core::Models::MatchMode::EMatchMode::Regular);
  AddController<FrictionlessIapPurchaseViewController>();
}

void Modules::Monetization::Shop::RegisterViews() {
  engine::RegisterComponent<OfferItemView>();
  engine::RegisterComponent<ResourcesCollection>();

  SimpleUi::RegisterView<IapPurchaseStatusViewController, IapPurchaseStatusView>();
  SimpleUi::RegisterView<IapPurchaseViewController, IapPurchaseView>();
  SimpleUi::RegisterView<FrictionlessIapPurchaseViewController, FrictionlessIapPurchaseView>();
  SimpleUi::RegisterView<IapPurchaseResourcesViewController, IapPurchaseResourcesView>();
  SimpleUi::RegisterView<ResourcesForVideoViewController, ResourcesForVideoView>();
}

void Modules::Monetization::Shop::BindWindows(inject::Container& container) {
  container
      .BindSelfAndInterfaces<FrictionlessIapPurchaseWindow, IapPurchaseWindow, IapPurchaseResourceWindow,
                             ResourcesForVideoWindow>()
      .Single();
}
