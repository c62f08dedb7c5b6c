/*
 * Checks what the HUD shows when a game opens and when the player revives, going through the real
 * menu and scene loading and reading the views from the current scene's container.
 */
#include "core/contexts.h"
#include "core/scenes/scene_loading_manager.h"
#include "core/signals/game.h"
#include "journey.h"
#include "tap.h"
#include "ui/generated/signal_context.h"
#include "ui/hud/hint.h"
#include "ui/menu/menu_windows.h"
#include "ui/status/noise.h"
#include "ui/status/vitals.h"

namespace {

using namespace Game::Ui;
using Hud = Journey;

TEST_F(Hud, OpensWithEachGameAndHasNeitherNoiseNorHintsInTheSandbox) {
  StartGame();
  // StartGame leaves the regular game running for the first pass; the end of that pass goes
  // through the menu into the sandbox for the second.
  for (const bool isRegular : {true, false}) {
    EXPECT_EQ(WindowOf(GameScene()), "Gameplay");
    EXPECT_TRUE(GameScene().Resolve<VitalParametersView>().IsShow());
    EXPECT_EQ(GameScene().Resolve<NoiseIndicatorView>().IsShow(), isRegular);
    EXPECT_EQ(GameScene().Resolve<HintView>().IsShow(), isRegular);

    Project().Resolve<ISceneLoadingManager>().LoadMenuFromGame();
    FinishLoading();
    Tap(MenuScene().Resolve<MainMenuView>().buttonSandbox);
    FinishLoading();
  }
}

TEST_F(Hud, IsBackBeforeAnybodyHearsOfARevival) {
  StartGame();
  SimpleUi::OpenWindow(GameScene().signals(), "IapPurchase", SimpleUi::EWindowLayer::Local);
  std::string top;
  // Reads the top window inside the handler, since a look after the frame could not tell which
  // came first.
  GameScene().signals().Subscribe<Game::Signals::SignalRevive>([&] { top = WindowOf(GameScene()); });
  Contexts::sharedInstance().signal().CreateEntity()->AddSignalRevive(true);
  Play(0.1);
  EXPECT_EQ(top, "Gameplay");
}

}  // namespace
