/*
 * Opens the game's dialogs by signals and services, taps them on a simulated device, and checks
 * which window is then on top. Alerts, confirmations and the load window are looked up in the
 * project, which outlasts a change of scene, while the review window belongs to the game scene.
 * "Empty" is the answer when no dialog is open.
 */
#include "core/scenes/scene_loading_manager.h"
#include "core/signals/game.h"
#include "journey.h"
#include "monetization/ads_service.h"
#include "tap.h"
#include "ui/alerts.h"
#include "ui/project/dialog_windows.h"

namespace {

using Game::Signals::SignalConfirmation;
using testing::ElementsAre;
using testing::IsEmpty;
using Dialogs = Journey;

// Press and release come within one step, at a point that lies outside the dialogs' buttons.
void TapCorner(engine::Device& device) {
  auto& pointers = device.Part<engine::Pointers>();
  pointers.Press({10, 10});
  pointers.Release();
  device.Step();
}

TEST_F(Dialogs, ShowTheLatestAlertUntilEachIsClosed) {
  StartGame();
  const AlertView& view = Project().Resolve<AlertView>();
  ShowAlert(GameScene().signals(), "No free space");
  ShowAlert(GameScene().signals(), "Not enough keys");
  EXPECT_EQ(view.Message->text(), "Not enough keys");
  Tap(view.CloseButton);
  // One tap closes one alert, so the earlier one is still open.
  EXPECT_EQ(WindowOf(Project()), "Alert");
  TapCorner(*device_);
  EXPECT_EQ(WindowOf(Project()), "Empty");
}

TEST_F(Dialogs, ActOnlyOnAConfirmationAndAfterItsWindowHasClosed) {
  StartGame();
  const ConfirmationView& view = Project().Resolve<ConfirmationView>();
  inject::SignalBus& signals = GameScene().signals();
  std::vector<std::string> done;
  const SignalConfirmation second{"Really?", [&] { done.push_back("dropped"); },
                                  SignalConfirmation::Color::Red};
  const SignalConfirmation first{"Drop it?", [&] {
                                   // Records the window on top while the action runs: "Empty"
                                   // proves that the dialog had closed by then. Asking again from
                                   // inside the action must work too.
                                   done.push_back(WindowOf(Project()));
                                   AskConfirmation(signals, second);
                                 }};
  AskConfirmation(signals, first);
  Tap(view.CloseButton);
  AskConfirmation(signals, first);
  TapCorner(*device_);
  EXPECT_THAT(done, IsEmpty());

  AskConfirmation(signals, first);
  Tap(view.ConfirmButton);
  EXPECT_TRUE(view.ImageRedButton->IsActiveAndEnabled() && !view.ImageGreenButton->IsActiveAndEnabled());
  // The same view now shows the second question, so the same button answers it.
  Tap(view.ConfirmButton);
  EXPECT_THAT(done, ElementsAre("Empty", "dropped"));
  EXPECT_EQ(WindowOf(Project()), "Empty");
}

TEST_F(Dialogs, TakeTheLoadWindowOfAnAdAwayWithTheGame) {
  StartGame();
  GameScene().Resolve<IRewardVideoService>().Show(Libs::AdWrapper::AdRequest::Create("SpeedUp"));
  EXPECT_EQ(WindowOf(Project()), "Load");
  Project().Resolve<ISceneLoadingManager>().LoadMenuFromGame();
  FinishLoading();
  EXPECT_EQ(WindowOf(Project()), "Empty");
  // Gives a late answer to the ad request time to reopen the window or log a trouble.
  Play(25);
  EXPECT_EQ(WindowOf(Project()), "Empty");
  EXPECT_THAT(log_.troubles, IsEmpty());
}

TEST_F(Dialogs, LetTheAppOrTheProjectEndBehindTheLoadWindow) {
  // The first round ends the app with everything in place; the second destroys the project first
  // and lets the request run on without it.
  for (const bool endsProjectFirst : {false, true}) {
    StartGame();
    GameScene().Resolve<IRewardVideoService>().Show(Libs::AdWrapper::AdRequest::Create("SpeedUp"));
    if (endsProjectFirst) {
      engine::Destroy(inject::ProjectContext::Find()->object());
      Play(25);
    }
    device_.reset();
    EXPECT_THAT(log_.troubles, IsEmpty()) << endsProjectFirst;
  }
}

TEST_F(Dialogs, AskForAReviewAtTheSecondReturnFromTheMenu) {
  StartGame();
  for (int returns = 0; returns <= 2; ++returns) {
    if (returns > 0) {
      Project().Resolve<ISceneLoadingManager>().LoadMenuFromGame();
      FinishLoading();
      Project().Resolve<ISceneLoadingManager>().LoadGameFromMenu();
      FinishLoading();
    }
    // Only the first start of a scene counts.
    GameScene().signals().Fire(Game::Signals::SignalStart{});
    Play(1);
    // Checked in each round, so a window that comes at the first start or the first return fails
    // as well.
    EXPECT_EQ(WindowOf(GameScene()) == "RateUs", returns == 2) << returns;
  }
  EXPECT_THAT(log_.troubles, IsEmpty());
}

}  // namespace
