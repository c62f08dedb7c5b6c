/*
 * Tests what the harness itself promises: that the content loads, that checks of the player fail
 * when there is none, and that a failed case leaves nothing behind. Most of it goes through Play,
 * which runs a few steps as a case and returns the outcome. Entities are made within those steps,
 * in the shared context that the checks read.
 */
#include <gmock/gmock.h>

#include "composition/game_classes.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "improvised_case.h"
#include "project_root.h"
#include "scenarios/doubles/device.h"
#include "scenarios/doubles/location.h"
#include "scenarios/doubles/services.h"
#include "scenarios/module.h"
#include "ui/status/coins.h"

namespace Tests::Playable::Gameplay {
namespace {

using engine::Device;
using testing::HasSubstr;

GameEntity& MakePlayer() {
  GameEntity& player = *Contexts::sharedInstance().game().CreateEntity();
  player.isPlayer(true);
  return player;
}

TEST(AllContent, HasNoMistakes) {
  RegisterGameClasses();
  Modules::Scenarios::RegisterClasses();
  EXPECT_THAT(Device({.content = ShippedContent()}).resources().LoadAll(), testing::IsEmpty());
}

TEST(PlayerChecks, NeedAPlayer) {
  const Steps checks[] = {[] { return GameplayAssert::PlayerExists("PlayerExists"); },
                          [] { return GameplayAssert::PlayerDead("PlayerDead"); },
                          [] { return GameplayAssert::AssertPlayerHealth(0); },
                          [] { return GameplayAssert::AssertPlayerHunger(0); },
                          [] { return GameplayAssert::AssertPlayerThirst(0); }};
  // Plays the check beside one entity that is no player. A check that counted all entities would
  // find 1, so the count of 0 in the reason shows that it looks for players.
  const auto amongOthers = [](const Steps& check) {
    return Play([&] {
             Contexts::sharedInstance().game().CreateEntity();
             return check();
           })
        .Reason();
  };
  for (const Steps& check : checks)
    EXPECT_THAT(amongOthers(check), HasSubstr(" : Unexpected count case, actual count: 0)"));
  // The opposite check holds in the same world, so an empty reason is right here.
  EXPECT_EQ(amongOthers([] { return GameplayAssert::PlayerDestroyed(1); }), "");

  // The same player passes at 40 and fails at 41, which shows that the value is compared and not
  // just the player's presence.
  const runner::Outcome wounded = Play([]() -> Routine {
    MakePlayer().AddHealth(40);
    co_await GameplayAssert::AssertPlayerHealth(40);
    co_await GameplayAssert::AssertPlayerHealth(41);
  });
  EXPECT_THAT(wounded.Reason(), HasSubstr("EntityMatch(PlayerHealth : Unexpected entity match case)"));
}

TEST(Cases, LeaveNothingToTheNextOneWhenTheyFail) {
  // Leaves a substitute, a loaded scene, an entity and a changed static, then throws, so that no
  // later step of its own could tidy up.
  const runner::Outcome first = Play([]() -> Routine {
    Substitute<IGameSceneNameProvider, Mock::GameSceneNameProvider>();
    co_await GameplayUtils::LoadSplash();
    MakePlayer();
    Game::Ui::CoinsView::Instant = true;
    throw types::Error("Halfway");
  });
  EXPECT_EQ(first.error, "Halfway");
  // Looked up between the two runs, so it is the end of the first case that must have removed it,
  // not the start of the second.
  EXPECT_EQ(ResourceSubstitute::GetSubstituteData<IGameSceneNameProvider>(), nullptr);

  const runner::Outcome second = Play([]() -> Routine {
    EXPECT_FALSE(Contexts::sharedInstance().game().isPlayer());
    EXPECT_FALSE(Game::Ui::CoinsView::Instant);
    EXPECT_EQ(DiUtils::Container(), nullptr);
    co_return;
  });
  // The expectations within the steps report to gtest themselves. This one adds that the second
  // case ran to its end without an error.
  EXPECT_EQ(second.Reason(), "");
}

}  // namespace
}  // namespace Tests::Playable::Gameplay
