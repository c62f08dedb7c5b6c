/*
 * Follows bought goods from the store to the player and checks that they arrive exactly once,
 * however the game or the app ends in between. One group of tests counts the reward commands that
 * a game has carried out while the program goes on from game to menu to game. The other restarts
 * the program on the same save folder and compares the player's coins. In both, the fake store can
 * deliver a purchase at a chosen moment, and the order of paying, saving and leaving makes up each
 * case.
 */
#include <filesystem>

#include "actions/generated/action_context.h"
#include "actions/generated/claim_reward_component.h"
#include "core/contexts.h"
#include "core/db/tables/products.h"
#include "core/generated/capacity_component.h"
#include "core/loop/bootstrap.h"
#include "core/models/match_mode.h"
#include "core/scenes/scene_loading_manager.h"
#include "core/utils/storage/player_prefs.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/count_component.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/stacks.h"
#include "journey.h"
#include "kits/store.h"
#include "monetization/revenue_targeting_holder.h"
#include "monetization/shop/product_windows.h"
#include "survival/generated/attribute_context.h"
#include "tap.h"
#include "ui/generated/signal_context.h"

namespace {

using namespace Game::Models::RevenueTargeting;
using namespace Game::Ui::Shop;
using Core::Models::MatchMode::EMatchMode;
using Core::Models::MatchMode::IMatchModeService;
using testing::IsEmpty;

// Counts the rewards of bought products that a game has granted.
struct Claims final : ecs::ContextObserver {
  // The command can still be read here because it is not yet destroyed. It counts only if it
  // carries the mark isDestroyed, so a command that vanishes without the mark is not taken for a
  // granted reward. The cast holds because this observer is subscribed to the action context
  // alone.
  void OnEntityWillBeDestroyed(ecs::Entity* entity) override {
    const auto& command = static_cast<ActionEntity&>(*entity);
    granted +=
        command.hasClaimReward() && command.isDestroyed() && command.claimReward().Source == "InAppPurchase";
  }

  int granted = 0;
};

class Shopping : public Journey {
 protected:
  void SetUp() override {
    StartGame();
    // A reward that leaves the player as he is.
    auto& catalogue = Project().Resolve<Purchase::Db::IInAppDatabase>();
    // The catalogue belongs to the project and not to the game scene, so the change holds for the
    // next game too. The cast to a reference throws if another kind of database is bound.
    dynamic_cast<Purchase::Db::Impls::InAppDatabase&>(catalogue).products.front().Rewards = {
        {Db::Reward::ERewardType::Gasoline, 1}};
    Count();
  }

  // Expects a purchase that the current game has not granted. It may come to its end in the menu,
  // where the player already counts as paying but nothing is granted yet.
  void ExpectOneGrantInTheNextGame() {
    auto& scenes = Project().Resolve<ISceneLoadingManager>();
    scenes.LoadMenuFromGame();
    FinishLoading();
    EXPECT_FALSE(Project().Resolve<IapPurchaseStatusView>().IsShow());
    Play(3);
    EXPECT_EQ(WindowOf(MenuScene()), "Menu");
    EXPECT_EQ(claims_.granted, 0);
    EXPECT_EQ(Project().Resolve<IRevenueTargetingHolder>().Type(), ERevenueTargetingType::Paying);
    // The earlier subscription ended with the first game. claims_ is not set back, so the 1
    // expected below is the total of both games.
    Count();
    scenes.LoadGameFromMenu();
    FinishLoading();
    Play(1);
    EXPECT_EQ(claims_.granted, 1);
    EXPECT_THAT(log_.troubles, IsEmpty());
  }

  // Until the game ends.
  void Count() { Contexts::sharedInstance().action().Subscribe(claims_); }

  Claims claims_;
};

TEST_F(Shopping, APurchaseThatEndsInTheMenuIsGrantedByTheNextGame) {
  // The window is opened by a signal, which takes a frame to have its effect, before its button
  // can be tapped. The test leaves for the menu right after the tap, without a frame for the
  // purchase to finish.
  GameScene().Resolve<SignalContext>().CreateEntity()->AddSignalOpenIap({EProductName::CoinsPack1, {}});
  device_->Step();
  Tap(GameScene().Resolve<IapPurchaseView>().ButtonBuy);
  ExpectOneGrantInTheNextGame();
}

TEST_F(Shopping, APurchaseThatAPausedGameNeverGotToIsGrantedByTheNext) {
  // Paused first, so that the purchase reaches a game that does no work on it in the second that
  // follows.
  GameScene().Resolve<IBootstrap>().Pause(true);
  device_->Part<kits::FakeStore>().AddPendingPurchase("coins_pack_1");
  Play(1);
  ExpectOneGrantInTheNextGame();
}

// Lets the app end and start again on one folder, so that each start finds what the one before has
// left.
class PaidGoods : public Journey {
 protected:
  static constexpr int Pack = 100;

  // The old device is gone before the new one reads the folder, so whatever it writes at its end
  // is complete. The half second afterwards lets outstanding purchases be granted before the coins
  // are counted.
  void Restart() {
    device_.reset();
    process_ = FreshProcess();
    StartGame({.persistentData = folder_.path()});
    Play(0.5);
  }
  // Without the time to write anything.
  void Kill() {
    using std::filesystem::copy_options;
    // Keeps the state of the folder from before the end, lets the device shut down and write as it
    // likes, and then puts the kept files back over the newer ones.
    const TemporaryFolder written;
    copy(folder_.path(), written.path(), copy_options::recursive);
    device_.reset();
    copy(written.path(), folder_.path(), copy_options::recursive | copy_options::overwrite_existing);
  }
  void Pay() {
    device_->Part<kits::FakeStore>().AddPendingPurchase("coins_pack_1");
    Play(0.1);
  }
  // Needs a running game, for there is no player to ask in the menu.
  static int Coins() { return Contexts::sharedInstance().attribute().playerEntity()->coins().Value; }
  // Only places the request; the save is made when the game handles it in a later frame.
  static void AskForSave() { Contexts::sharedInstance().action().CreateEntity()->isSaveGame(true); }
};

TEST_F(PaidGoods, ComeExactlyOnceWheneverTheAppEnds) {
  Restart();
  // Long enough for the game to save by itself, so that the start value is on disk before the
  // first purchase.
  Play(6);
  const int start = Coins();

  Project().Resolve<ISceneLoadingManager>().LoadMenuFromGame();
  FinishLoading();
  Pay();
  Restart();
  EXPECT_EQ(Coins(), start + Pack) << "paid in the menu";

  // The running game has granted this pack but ends before a save, so the next start must grant it
  // again on top of the older state.
  Pay();
  Restart();
  EXPECT_EQ(Coins(), start + 2 * Pack) << "granted, but not saved";

  // No frame passes between the request and the purchase, so both are handled together.
  AskForSave();
  Pay();
  Restart();
  EXPECT_EQ(Coins(), start + 3 * Pack) << "saved in the frame of the purchase";

  Pay();
  AskForSave();
  // One frame starts the save, and the app ends right after it.
  device_->Step();
  Restart();
  EXPECT_EQ(Coins(), start + 4 * Pack) << "saved as the app ended";

  Pay();
  AskForSave();
  device_->Step();
  Pay();
  Restart();
  // Two packs at once, from 4 to 6: one paid before the save was asked for and one after it had
  // begun.
  EXPECT_EQ(Coins(), start + 6 * Pack) << "paid before a save and during it";

  // A folder under the name of the temporary file makes the save fail. It is removed again so that
  // later saves succeed.
  std::filesystem::create_directory(folder_.path() / "generalState.tmp");
  AskForSave();
  Pay();
  std::filesystem::remove(folder_.path() / "generalState.tmp");
  // Takes the expected trouble out of the log, so that the check after the damaged note sees only
  // its own.
  EXPECT_THAT(std::exchange(log_.troubles, {}),
              testing::ElementsAre(testing::HasSubstr("[GeneralStateDao]")));
  Restart();
  EXPECT_EQ(Coins(), start + 7 * Pack) << "the save failed";

  // A list that breaks off after its comma cannot be read. The purchase after it must still be
  // granted at once, in the same run.
  Project().Resolve<MvUtils::PlayerPrefs::IPlayerPrefsManager>().SetValue("UnsavedPurchases",
                                                                          std::string("[1,"));
  Pay();
  EXPECT_EQ(Coins(), start + 8 * Pack) << "with a damaged note";
  EXPECT_THAT(log_.troubles, testing::ElementsAre(testing::HasSubstr("is damaged")));

  Pay();
  Play(6);
  Kill();
  Restart();
  // The pack was in the save before the kill. Had a note of it survived as unsaved, it would come
  // a second time and make 10 packs instead of 9.
  EXPECT_EQ(Coins(), start + 9 * Pack) << "killed after a save";
}

TEST_F(PaidGoods, WaitForTheNextRegularGameWhenASandboxComesFirst) {
  Restart();
  Play(6);
  const int start = Coins();
  // The mode is set in the menu, after the old game has ended and before the next one is composed
  // for it.
  const auto enter = [this](EMatchMode mode) {
    auto& scenes = Project().Resolve<ISceneLoadingManager>();
    scenes.LoadMenuFromGame();
    FinishLoading();
    Project().Resolve<IMatchModeService>().SetMode(mode);
    scenes.LoadGameFromMenu();
    FinishLoading();
  };
  Pay();
  enter(EMatchMode::Sandbox);
  // The sandbox has coins of its own, so its count is compared only with itself: a purchase made
  // there must not change it.
  const int inSandbox = Coins();
  Pay();
  Play(6);
  EXPECT_EQ(Coins(), inSandbox);
  enter(EMatchMode::Regular);
  Play(0.5);
  // One pack was paid just before the sandbox and one within it; both have waited for this game.
  EXPECT_EQ(Coins(), start + 2 * Pack);
}

using Gifts = PaidGoods;

// Runs on the same fixture under a suite name of its own. The gifts are known by three numbers:
// coins, bottles in the inbox and the capacity of the inventory.
TEST_F(Gifts, ComeAtEachStartUntilAGameHasSavedThem) {
  const auto belongings = [] {
    Contexts& all = Contexts::sharedInstance();
    int bottles = 0;
    for (const ContainerItemEntity* stack :
         GetEntitiesWithInContainer(all.containerItem(), GetInboxUid(all.container())))
      bottles += stack->count().Value;
    return std::vector{Coins(), bottles, all.container().inventoryEntity()->capacity().Value};
  };
  Restart();
  const std::vector<int> given = belongings();
  // With 0 seconds the app ends before its regular save, so the gifts have to come anew. After 6
  // seconds they are saved and must not be added a second time. Either way the numbers stay as
  // they were at the first start.
  for (const double seconds : {0.0, 0.0, 6.0, 6.0, 0.0}) {
    Play(seconds);
    Restart();
    EXPECT_EQ(belongings(), given);
  }
}

}  // namespace
