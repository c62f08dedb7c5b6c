/*
 * Turns presses on container-wide buttons into request entities, and shows or hides those buttons
 * by the container's state. The handlers change no container themselves. Configure stores a uid
 * and refreshes the button, while the click handlers are subscribed once in Initialize and read
 * the stored uid when pressed. Inject must therefore come first, as both steps use the contexts it
 * fills.
 */
#include "ui/containers/buttons/container_handlers.h"

#include <cstdint>

#include "core/db/items/objects.h"
#include "core/find_entities.h"
#include "core/generated/capacity_component.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/container_settings_component.h"
#include "inventory/max_capacity.h"
#include "monetization/ads_service.h"
#include "monetization/shop/product_windows.h"
#include "survival/coin_purse.h"
#include "types/numbers.h"

namespace Game::Ui::Container::Handlers {

// Asks for exactly one slot per call. The capacity is not changed here.
void RequestOneMoreSlot(ContainerActionContext& requests, Uid containerUid) {
  requests.CreateEntity()->AddExpandContainer(containerUid, 1, nullptr);
}

void AContainerHandler::Inject(inject::Container& container) {
  container.Fill(containers_, items_, requests_);
}

bool AContainerHandler::HasItems(Uid containerUid) const {
  return !GetEntitiesWithInContainer(*items_, containerUid).empty();
}

// --- expand

void AExpandHandler::Initialize() {
  OnClick(*button_, [this] {
    types::Log::Info("[ExpandContainerHandler] OnInventoryExpand");
    RequestOneMoreSlot(*requests_, containerUid_);
    InitExpandButtons();
  });
}

// No new subscription is needed for another container, because the click handler reads this field
// at the moment of the press.
void AExpandHandler::Configure(Uid containerUid) {
  containerUid_ = containerUid;
  InitExpandButtons();
}

void AExpandHandler::InitExpandButtons() {
  // A container that is not found hides the button. Otherwise it shows below the maximum: with a
  // maximum of 25, a capacity of 24 shows it and 25 hides it.
  const ContainerEntity* container = GetEntityWithUid(*containers_, containerUid_);
  button_->object().SetActive(container && container->capacity().Value <
                                               MaxCapacity(container->containerSettings().Value));
}

namespace Items {

// --- take all

void ATakeAllHandler::TakeAllFrom(Uid containerUid) {
  requests_->CreateEntity()->AddTakeAllItemsFromContainer(containerUid);
}

// The two uids are set independently, and each setter refreshes the button, so they may come in
// either order.
void AComplexTakeAllHandler::ConfigureMain(Uid containerUid) {
  mainUid_ = containerUid;
  InitButtonActiveState();
}

void AComplexTakeAllHandler::ConfigureInner(Uid containerUid) {
  innerUid_ = containerUid;
  InitButtonActiveState();
}

// The rules pass over a compartment that is locked.
void AComplexTakeAllHandler::TakeAllItems() {
  TakeAllFrom(mainUid_);
  TakeAllFrom(innerUid_);
}

// One container that passes is enough for the button: an empty main container with a filled,
// unlocked compartment still enables it.
bool AComplexTakeAllHandler::ShowButtonFor(Uid containerUid) const {
  const ContainerEntity* container = GetEntityWithUid(*containers_, containerUid);
  return container && !container->isLocked() && HasItems(containerUid);
}

// --- take double

void ATakeDoubleHandler::Inject(inject::Container& container) {
  // The base fills the item and request contexts that Price and Grant rely on.
  AContainerHandler::Inject(container);
  container.Fill(purse_, ads_, objects_, purchase_, signalBus_);
}

void ATakeDoubleHandler::Initialize() {
  OnClick(*adButton_, [this] { TakeDoubleItemsForAd(); });
  OnClick(*coinsButton_, [this] { TakeDoubleItemsForCoins(); });
}

void ATakeDoubleHandler::Configure(Uid containerUid) {
  containerUid_ = containerUid;
  InitButtonActiveState();
}

// The ad button goes away when the container is missing, empty or already doubled.
void ATakeDoubleHandler::InitButtonActiveState() {
  const ContainerEntity* container = GetEntityWithUid(*containers_, containerUid_);
  adButton_->object().SetActive(container && !container->isDoubled() && HasItems(containerUid_));
}

void ATakeDoubleHandler::TakeDoubleItemsForAd() {
  // The handler passes itself as the listener, so the items are granted in OnAdRewarded and not
  // here. A declined ad changes nothing.
  ads_->Show(Libs::AdWrapper::AdRequest::Create(AD_PLACE, this));
}

void ATakeDoubleHandler::TakeDoubleItemsForCoins() {
  // Fixed at the press, so the sum asked for in the window and the sum paid later are the same.
  const int price = Price();
  // Runs only when the purchase calls back. The number of coins bought is ignored, because what is
  // spent is the price.
  const auto payAndGrant = [this, price](int /*boughtCoins*/) {
    purse_->Pay(price, {AD_PLACE, {}});
    Grant();
  };
  SimpleUi::OpenWindowOnce<Shop::FrictionlessIapPurchaseWindow>(*signalBus_, *purchase_,
                                                                SimpleUi::EWindowLayer::Local);
  purchase_->Open(payAndGrant, {::Db::Reward::ERewardType::Coins, price},
                  {Signals::Iap::EIapSourceType::TakeDoubleItems});
}

// Adds up the coin value of each stack: 3 items at 20 and 2 at 50 give 60 + 100 = 160. An empty
// container gives 0.
int ATakeDoubleHandler::Price() const {
  int price = 0;
  for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(*items_, containerUid_)) {
    // Held in 64 bits so that the product cannot overflow an int: 100000 coins times 30000 items
    // is 3000000000, above the int limit of 2147483647.
    const std::int64_t each = objects_->GetObject(stack->objectType().Value).CoinsEquivalentPerOne;
    price = types::Saturate(price + each * stack->count().Value);
  }
  return price;
}

void ATakeDoubleHandler::Grant() {
  requests_->CreateEntity()->AddTakeDoubleItemsFromContainer(containerUid_);
}

}  // namespace Items
}  // namespace Game::Ui::Container::Handlers
