/*
 * Sets up a game with survival, inventory, shop and paid actions, and gives tests the means to
 * play it. The constructor just names the systems and bindings, and the game starts in Begin, so a
 * test can change tables, store and services in between. Begin also opens an empty HUD as the
 * lowest window, which the window list then leaves out.
 */
#include "shop_fixture.h"

#include "engine/content/scenes.h"
#include "game_canvas.h"
#include "game_model/generated/coins_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "monetization/ad_wrapper.h"
#include "monetization/module.h"
#include "survival/generated/attribute_context.h"
#include "tap.h"
#include "ui/paid_actions/registration.h"
#include "ui/signals/registration.h"
#include "ui/signals/shop_signal_systems.h"
#include "windows/binding.h"

using SimpleUi::EWindowLayer;

namespace {

void BindScreens(inject::Container& container) {
  BindLocalWindows<EmptyHud>(container);
  engine::SceneObject& canvas = MakeGameCanvas();
  SimpleUi::BindViews(
      container, canvas,
      {"CoinsView", "IapPurchaseView", "FrictionlessIapPurchaseView", "ActionForVideoView",
       "VideoAdOrCoinsView", "ActionForCoinsView", "KeysCoinsOrAdsView", "Yodo1ConsentDialogView",
       "ResourcesForVideoView", "IapPurchaseResourcesView", "InboxAddingItemsView", "RateUsView"});
}

}  // namespace

ShopFixture::ShopFixture() {
  using namespace Modules;
  UseSurvival();
  UseInventory();
  // The lambda supplies the extra argument, so the binder fits in with the others that take a
  // container alone.
  Use(Monetization::RegisterSystems, Monetization::BindGameWindows, Monetization::BindGameServices,
      [](inject::Container& container) { Monetization::BindStartOffers(container, 1); });
  Use(Ui::PaidActions::RegisterSystems, Ui::PaidActions::BindWindows, Ui::PaidActions::BindHandlers,
      Ui::Signals::RegisterShopSystems, BindScreens);
}

void ShopFixture::Begin(int coins) {
  Start();
  // Adds to the balance instead of setting it, so coins granted during the start are kept.
  contexts().attribute().playerEntity()->ReplaceCoins(Coins() + coins);
  SimpleUi::OpenWindow<EmptyHud>(GameScene().signals(), EWindowLayer::Local);
  Get<Libs::AdWrapper::IRewardVideoWrapper>().Configure();
  Step();
}

void ShopFixture::Press(const std::string& name) {
  std::vector<engine::Handle<engine::Button>> found;
  for (const auto& button : engine::Device::Current().scenes().FindAll<engine::Button>()) {
    if (button->object().name() == name) found.push_back(button);
  }
  // Two buttons of one name fail as well as none, since a tap on the wrong one would mislead. The
  // assertion leaves this method, but the test goes on.
  ASSERT_EQ(found.size(), 1u) << name;
  Tap(found.front());
}

void ShopFixture::PressBesideTheWindow() {
  auto& pointers = engine::Device::Current().Part<engine::Pointers>();
  // A fixed point that has to stay clear of the windows under test.
  pointers.Press({100, 500});
  pointers.Release();
  Step();
}

ShopFixture::Names ShopFixture::Windows(EWindowLayer layer) {
  inject::Container& container = layer == EWindowLayer::Project ? Project() : GameScene();
  Names names;
  for (const auto* window : container.Resolve<SimpleUi::IWindowsController>().Windows())
    names.push_back(window->Name());
  // With the HUD gone too, an empty list would look like success, so a telling name is returned
  // and the comparison fails.
  if (names.empty()) return {"not even the first window"};
  // Drops the lowest window by position, not by name, so a second HUD opened on top still shows in
  // the list.
  names.pop_back();
  return names;
}

int ShopFixture::Coins() { return contexts().attribute().playerEntity()->coins().Value; }

// Counts the inbox, where bought goods arrive, not the player's inventory.
int ShopFixture::InInbox(Db::EObjectType type) {
  return Get<Game::Models::Container::IContainerService>().GetCurrentItemCountInContainerByType(
      type, GetInboxUid(contexts().container()));
}
