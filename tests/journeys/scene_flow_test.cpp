/*
 * Runs whole changes of scene through the real loading manager and checks what is loaded, which
 * window shows and what was logged. A request to the manager only begins a change; frames have to
 * pass before it is complete, which is why FinishLoading or Play follows a request before the
 * results are read. The fixture's log_ gathers ordinary lines and troubles over a whole test, so
 * an expectation on troubles covers everything that happened up to that point.
 */
#include <fstream>
#include <set>

#include "composition/scene_flow.h"
#include "core/binding/resource_substitute.h"
#include "core/contexts.h"
#include "core/generated/scheduler_context.h"
#include "core/scheduler/scheduled_actions.h"
#include "game_model/generated/uid_component.h"
#include "journey.h"
#include "presentation/location_view_holder.h"
#include "project_root.h"
#include "tap.h"
#include "ui/menu/menu_windows.h"
#include "ui/project/project_windows.h"

namespace {

using Core::Models::MatchMode::EMatchMode;
using DiUtil::Test::Extensions::ResourceSubstitute;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Adds the way from a running game back to the menu, which several tests take as one step of a
// longer route.
class SceneFlow : public Journey {
 protected:
  // Resolves the manager anew at each call, so no reference to it is kept when a test starts the
  // device again.
  static ISceneLoadingManager& Loading() { return Project().Resolve<ISceneLoadingManager>(); }

  // Needs a game that is running and no other change under way, since a request made during a
  // change is refused.
  void GoToMenu() {
    Loading().LoadMenuFromGame();
    FinishLoading();
  }
};

TEST_F(SceneFlow, LeadsFromTheSplashIntoTheGameAndTellsOfIt) {
  StartGame({.deviceId = "4711"});
  EXPECT_THAT(LoadedScenes(), ElementsAre("FirstLocation", "Game"));
  EXPECT_EQ(device_->scenes().Active().name(), "FirstLocation");
  EXPECT_EQ(WindowOf(Project()), "Empty");
  // The view keeps the last text written to it even though its window has given way to "Empty".
  // Reports stop at 83%, so there is no "100% loaded" to wait for.
  EXPECT_EQ(Project().Resolve<LoadingView>().TextLoading->text(), "83% loaded");

  EXPECT_THAT(log_.troubles, IsEmpty());
  // Thins the log to the lines that matter for the start, so that chatter from other parts can
  // change freely. A new line that matches one of these patterns stays in the list and fails the
  // exact comparison below.
  std::erase_if(log_.lines, [](const std::string& line) {
    return !testing::Value(line,
                           testing::ContainsRegex("device ID|Splash|ThirdParty|Load|Installer]|Bootstrap]"));
  });
  // ElementsAre fixes the order as well as the content: the game is already running when Splash is
  // unloaded, and the manager reports its entry only after that.
  EXPECT_THAT(
      log_.lines,
      ElementsAre("device ID = 4711", "[SplashManager] AppMetricaDeviceID: 4711",
                  "[ThirdPartyIdMvServiceWrapper] SetAppmetricaDeviceId, appmetrica device id: 4711",
                  "[SceneLoadingManager] Leaving the splash screen for the game",
                  "[SceneLoadingManager] 17% loaded", "[LoadingProcess] The scene FirstLocation is loaded",
                  "[SceneLoadingManager] 50% loaded", "[LoadingProcess] The scene Game is loaded",
                  "[SceneLoadingManager] 83% loaded", "[EcsInstaller] Game mode: Regular",
                  "[MainBootstrap] The game is running", "[UnloadProcess] The scene Splash is unloaded",
                  "[SceneLoadingManager] Entered the game"));
}

TEST_F(SceneFlow, LeavesNothingOfAMatchBehindAndEntersTheNext) {
  StartGame();
  std::set<int> uids;
  // A game starts in Regular mode, so the first round leaves a regular match for a sandbox and the
  // second leaves that sandbox for a regular match. Both kinds are thus left once and entered once
  // from the menu.
  for (const EMatchMode mode : {EMatchMode::Sandbox, EMatchMode::Regular}) {
    // The match is running, with a clock of its own.
    int seconds = 0;
    const auto* interval = CreateIntervalAction(
        GameScene().Resolve<SchedulerContext>(), [&] { ++seconds; }, 1);
    // insert yields false for a value that is already in the set, so an action of the second match
    // must not carry the uid of the one from the first.
    EXPECT_TRUE(uids.insert(int(interval->uid().Value)).second);
    // A little more than two intervals of one second: the second tick is surely past and the third
    // is still far off.
    Play(2.1);
    EXPECT_EQ(seconds, 2);

    GoToMenu();
    EXPECT_THAT(LoadedScenes(), ElementsAre("Menu"));
    EXPECT_EQ(Loading().GetProgress(), 0.75f);
    EXPECT_EQ(WindowOf(MenuScene()), "Menu");
    // The contexts are reached through a shared instance and not through the scene's container, so
    // unloading the scene does not by itself prove them empty.
    for (const ecs::AnyContext* context : Contexts::sharedInstance().allContexts()) {
      EXPECT_EQ(context->count(), 0u) << context->name();
    }

    // Without this the mode line could be an old one: the start of the test has already logged a
    // Regular game, which would satisfy the check of the second round.
    log_.lines.clear();
    const MainMenuView& menu = MenuScene().Resolve<MainMenuView>();
    Tap(mode == EMatchMode::Sandbox ? menu.buttonSandbox : menu.buttonRegularPlay);
    FinishLoading();
    EXPECT_THAT(LoadedScenes(), ElementsAre("FirstLocation", "Game"));
    EXPECT_THAT(log_.lines, Contains("[EcsInstaller] Game mode: " + std::string(types::EnumName(mode))));
  }
  EXPECT_THAT(log_.troubles, IsEmpty());
}

// Both requests are made without a frame between them. The first is carried out and the second is
// dropped with one logged trouble, not queued; the extra second of play gives a queued change time
// to show itself.
TEST_F(SceneFlow, IgnoresASecondRequestWhileOneRuns) {
  StartGame();
  GoToMenu();
  Loading().LoadGameFromMenu();
  Loading().LoadGameFromMenu();
  FinishLoading();
  Play(1);
  EXPECT_THAT(LoadedScenes(), ElementsAre("FirstLocation", "Game"));
  EXPECT_THAT(log_.troubles, ElementsAre(HasSubstr("another change of scenes is under way")));
}

TEST_F(SceneFlow, PlaysInTheLocationThatASubstituteNames) {
  struct TestLocation final : IGameSceneNameProvider {
    std::string SceneName() const override { return "TestLocation"; }
  };
  // Has to come before StartGame, because the name of the location is asked for while the game is
  // being loaded.
  ResourceSubstitute::AddSubstitute<IGameSceneNameProvider>(std::make_shared<TestLocation>());
  StartGame();
  using Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;
  EXPECT_EQ(GameScene().Resolve<ILocationViewHolder>().LocationName(), "Test location");
  GoToMenu();
  // The location under its substituted name must be unloaded too, or it would still be listed
  // beside Menu.
  EXPECT_THAT(LoadedScenes(), ElementsAre("Menu"));
}

TEST_F(SceneFlow, StaysBehindTheLoadingWindowWhenTheContextIsMissing) {
  const std::filesystem::path content = folder_.path() / "content";
  // Works on a copy in the test's own folder, so the shipped content stays as it is. The recursive
  // option is needed to take the subfolders, scenes among them, along.
  std::filesystem::copy(ShippedContent(), content, std::filesystem::copy_options::recursive);
  // The stream is a temporary, so the file is written and closed at the end of this statement,
  // before the device reads it. What remains is a valid scene without objects, and hence without
  // the context that the menu needs.
  std::ofstream(content / "scenes/Menu.scene.json") << R"({"objects": []})";
  StartGame({.content = content});
  Loading().LoadMenuFromGame();
  // A fixed stretch of time takes the place of FinishLoading, since this change does not reach its
  // end. The old scenes are still loaded afterwards because their unloading would come later.
  Play(2);
  EXPECT_THAT(log_.troubles, ElementsAre("[RunContextProcess] Cannot find context with name: MenuContext"));
  EXPECT_EQ(WindowOf(Project()), "Loading");
  EXPECT_THAT(LoadedScenes(), ElementsAre("FirstLocation", "Game", "Menu"));
}

// Ends the device after 0, 1, 2 and so on up to 23 frames, so that the teardown meets the start at
// many different stages.
TEST_F(SceneFlow, MayBeSwitchedOffInAnyFrame) {
  for (int frames = 0; frames < 24; ++frames) {
    SwitchOn();
    for (int frame = 0; frame < frames; ++frame) device_->Step();
    // Comes before the check, so that troubles raised by the teardown itself are counted as well.
    device_.reset();
    EXPECT_THAT(log_.troubles, IsEmpty()) << frames;
  }
}

}  // namespace
