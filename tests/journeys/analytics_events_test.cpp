/*
 * Checks that analytics events come exactly once when scenes replace each other or overlap, and
 * that the first purchase is told once across restarts and scene changes. Signals are fired on the
 * project's bus and read back from AppMetrica. MetricaEvents empties its record, so a call before
 * the firing drops older events.
 */
#include "analytics_journey.h"
#include "core/scenes/scene_loading_manager.h"
#include "monetization/ad_signal.h"
#include "monetization/purchase_signals.h"
#include "tap.h"
#include "ui/interact/interact_view.h"
#include "ui/menu/menu_windows.h"

namespace {

using namespace Libs::AdWrapper;
using namespace Purchase::Services;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(AnalyticsEvents, ComeOnceFromEachSceneThatIsEntered) {
  // ElementsAre demands exactly these two events, so a second set of back ends listening beside
  // the first would show up as four.
  const auto expectOneAd = [&] {
    MetricaEvents();
    Project().signals().Fire(SignalAd{{}, EAdType::Banner, EAdState::Loaded});
    EXPECT_THAT(MetricaEvents(), ElementsAre(HasSubstr("ad{ad_type:Banner"), HasSubstr("ad{type:banner")));
  };
  StartGame();
  ChangeScene(&ISceneLoadingManager::LoadMenuFromGame);
  EXPECT_THAT(MetricaEvents(), Contains("openview{view:Menu}").Times(1));
  expectOneAd();
  Tap(MenuScene().Resolve<MainMenuView>().buttonRegularPlay);
  EXPECT_EQ(MetricaEvents(), Texts{"ui{button:play_regular,windows::Menu}"});
  FinishLoading();
  Play(2);
  expectOneAd();
  GameScene().Resolve<Game::Ui::Interact::InteractView>().ButtonInventory->Button->clicked().Next();
  EXPECT_THAT(MetricaEvents(), Contains(HasSubstr("ui{button:open_inventory,windows::Gameplay")).Times(1));
  EXPECT_EQ(log_.troubles, Texts{});
}

TEST_F(AnalyticsEvents, OfTheProjectComeOnceWhileTwoScenesLive) {
  StartGame();
  auto& scenes = Project().Resolve<ISceneLoadingManager>();
  for (const auto change :
       {&ISceneLoadingManager::LoadMenuFromGame, &ISceneLoadingManager::LoadGameFromMenu}) {
    (scenes.*change)();
    // The check runs in each frame while the Loading window is up, when the old and the new scene
    // may both listen to the project; do-while makes sure of at least one frame.
    do {
      device_->Step();
      MetricaEvents();
      Project().signals().Fire(SignalAd{{}, EAdType::Banner, EAdState::Loaded});
      ASSERT_THAT(MetricaEvents(), Contains(HasSubstr("ad{ad_type:Banner")).Times(1));
    } while (WindowOf(Project()) == "Loading");
    Play(0.1);
  }
  EXPECT_EQ(log_.troubles, Texts{});
}

TEST_F(AnalyticsEvents, TellOfTheFirstPurchaseOnceWithTheAdsAndDaysBeforeIt) {
  const auto buy = [&](EPurchaseState state) {
    MetricaEvents();
    Project().signals().Fire(SignalInAppPurchase::Build(EProductName::KeyPack,
                                                        kits::StoreProduct{"keys", "", 1.5, "", ""}, state));
    Texts events = MetricaEvents();
    std::erase_if(events, [](const std::string& event) { return !event.starts_with("game.firstpurchase"); });
    return events;
  };
  const auto watch = [&](EAdType type, EAdState state) {
    Project().signals().Fire(SignalAd{{}, type, state});
  };
  StartGame({.persistentData = folder_.path()});
  const types::DateTime firstStart = device_->clock().UtcNow();
  watch(EAdType::Video, EAdState::Complete);
  // Close is not counted: the later total of 2 is the completed video above and the completed
  // interstitial after the restart.
  watch(EAdType::Video, EAdState::Close);

  StartGame({.persistentData = folder_.path()});
  // 36 hours are 1.5 days, and day_of_play:1 is expected, so a begun day does not count.
  device_->clock().SetUtcNow(firstStart + types::TimeSpan::FromSeconds(36 * 3600));
  watch(EAdType::Interstitial, EAdState::Complete);
  EXPECT_EQ(buy(EPurchaseState::InProcess), Texts{});
  EXPECT_EQ(buy(EPurchaseState::Complete),
            Texts{"game.firstpurchase{level:0,product_id:KeyPack,price:1.5,day_of_play:1,ad_offers:2}"});
  EXPECT_EQ(buy(EPurchaseState::Complete), Texts{});
  // Both scenes are entered anew, and the first purchase must still count as told.
  ChangeScene(&ISceneLoadingManager::LoadMenuFromGame);
  ChangeScene(&ISceneLoadingManager::LoadGameFromMenu);
  EXPECT_EQ(buy(EPurchaseState::Complete), Texts{});
}

}  // namespace
