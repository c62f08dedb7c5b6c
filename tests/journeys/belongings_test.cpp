/*
 * Handles the equipment screen by finger in two games of one run and leaves each for the menu
 * while the screen is still open, so that anything the first game left behind would trip the
 * second.
 */
#include "core/contexts.h"
#include "core/scenes/scene_loading_manager.h"
#include "game_model/generated/game_context.h"
#include "journey.h"
#include "touch_screen/finger.h"
#include "ui/containers/equipment.h"
#include "windows/window_signals.h"

namespace {

using namespace Game::Ui::Container;

using Belongings = Journey;

TEST_F(Belongings, CanBeHandledAgainAfterAGameWasLeftWithTheirScreenOpen) {
  StartGame();
  auto& scenes = Project().Resolve<ISceneLoadingManager>();
  touch_screen::Finger finger(*device_);

  for (int game = 1; game <= 2; ++game) {
    SCOPED_TRACE(game);
    SimpleUi::OpenWindow(GameScene().signals(), "Equipment", SimpleUi::EWindowLayer::Local);
    for (const char* line : {R"(drag "BaseballBat" to "Weapon")", R"(tap "Apple")", R"(tap "Button - Use")",
                             R"(tap "Rope")", R"(tap "Button - Drop")", "wait 0.2"}) {
      // Do answers with an empty text when a line went well, so a failure shows both the line and
      // its answer.
      EXPECT_EQ(finger.Do(line), "") << line;
    }
    EXPECT_TRUE(Contexts::sharedInstance().game().playerEntity()->hasItemInHands());
    EXPECT_EQ(GameScene().Resolve<InventoryView>().GetLinkableContainerItems()[2].Count(), 1);

    scenes.LoadMenuFromGame();
    FinishLoading();
    // The question has outlasted its game.
    EXPECT_EQ(finger.Do(R"(tap "Button - Confirm")"), "");
    scenes.LoadGameFromMenu();
    FinishLoading();
    EXPECT_FALSE(Contexts::sharedInstance().game().isGamePaused());
  }
  // Checked after both games, so that trouble logged while leaving or reloading counts too.
  EXPECT_THAT(log_.troubles, testing::IsEmpty());
}

}  // namespace
