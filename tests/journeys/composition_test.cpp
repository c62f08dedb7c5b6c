/*
 * Checks how the project and the game are put together: which systems run and in what order, which
 * services a container hands out, what a substitute replaces, and what is left after the project
 * is destroyed. Most tests start a game and then resolve from the containers of the project or of
 * the game scene. Substitutes are registered before the start, because the containers are filled
 * during it.
 */
#include "composition/game_systems.h"
#include "core/binding/resource_substitute.h"
#include "core/contexts.h"
#include "core/db/remote/settings.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/services.h"
#include "core/generated/scheduler_context.h"
#include "core/generated/scheduler_destroyed_listener.h"
#include "core/localization/localizer.h"
#include "core/loop/hook_dispatchers.h"
#include "core/loop/main_feature.h"
#include "core/loop/time_provider.h"
#include "core/scheduler/scheduled_actions.h"
#include "core/utils/scene/ray_casts.h"
#include "core/utils/time/timers.h"
#include "ecs/context.h"
#include "engine/content/resources.h"
#include "journey.h"
#include "presentation/canvas_holder.h"
#include "types/class_name.h"
#include "world/player/player_move_service.h"

namespace {

using DiUtil::Test::Extensions::ResourceSubstitute;
using testing::ElementsAre;
using testing::IsEmpty;
using Composition = Journey;

// Made by the game's container, which passes in its own systems in their order. The class names
// are copied, so the list can be compared as text.
struct OwnSystems {
  INJECT(OwnSystems(const inject::OwnList<ecs::ISystem>& systems)) {
    for (const ecs::ISystem* system : systems) names.push_back(types::ClassName(typeid(*system)));
  }
  std::vector<std::string> names;
};

// The order refers to systems by name, so a misspelt or unregistered name is found here, without
// starting a game.
TEST_F(Composition, KnowsTheClassOfEverySystemInTheOrder) {
  const SystemRegistry systems = GameSystems();
  for (const SystemPlace& place : SystemOrder()) EXPECT_TRUE(systems.Find(place.name)) << place.name;
}

TEST_F(Composition, PutsTheClockFirstAndEventsAndCleanupsLast) {
  StartGame();
  const std::vector<std::string> names = GameScene().Make<OwnSystems>()->names;
  ASSERT_FALSE(names.empty());
  EXPECT_EQ(names.front(), "EngineTimeProvider");
  // Gives each system its part: 0 for ordinary ones, 1 for event systems, 2 for the cleaner. The
  // order is right if these numbers never fall, as in 0, 0, 1, 1, 2.
  const auto part = [](const std::string& name) {
    return name == "DestroyedCleaner" ? 2 : name.ends_with("EventSystems") ? 1 : 0;
  };
  EXPECT_TRUE(std::ranges::is_sorted(names, {}, part)) << testing::PrintToString(names);
  EXPECT_EQ(part(names.back()), 2);
  // The game's clock, not the project's, which nobody winds.
  EXPECT_GT(GameScene().Resolve<MvUtils::TimeProvider::ITimeProvider>().Time(), 0);
}

TEST_F(Composition, RemovesWhatIsFlaggedDestroyedFromEveryContext) {
  // Create is not public in the base. A derived class may name it, and the resulting member
  // pointer works on a context of whatever kind.
  struct AnyMaker : ecs::AnyContext {
    static ecs::Entity& Make(ecs::AnyContext& context) { return *(context.*&AnyMaker::Create)(); }
  };
  StartGame();
  std::vector<ecs::Entity*> flagged;
  for (ecs::AnyContext* context : Contexts::sharedInstance().allContexts()) {
    const auto& names = context->info().componentNames;
    const auto flag = std::ranges::find(names, "Destroyed");
    // Contexts without such a component have nothing to clean up in this way.
    if (flag == names.end()) continue;
    flagged.push_back(&AnyMaker::Make(*context));
    // The position of a name in the list is also the index of its component.
    flagged.back()->SetFlag(static_cast<int>(flag - names.begin()), true);
  }
  // Called directly, so that the cleanup alone accounts for the result and no frame runs in
  // between.
  GameScene().Resolve<MainFeature>().Cleanup();
  for (const ecs::Entity* entity : flagged) EXPECT_FALSE(entity->isEnabled()) << entity->context().name();
}

TEST_F(Composition, TellsListenersOfAnEntityBeforeItGoesAndOutlivesTheirErrors) {
  struct Listener final : ISchedulerDestroyedListener {
    void OnDestroyed(SchedulerEntity* entity) override {
      // The error is the proof: it is thrown only if the entity still has its uid when the
      // listener hears of it.
      if (entity->hasUid()) throw types::Error("Still there");
    }
  } listener;
  StartGame();
  SchedulerContext& scheduler = GameScene().Resolve<SchedulerContext>();
  // The game has scheduled entities of its own, so the count is compared with this number and not
  // with zero.
  const std::size_t ofTheRules = scheduler.count();
  int fired = 0;
  CreateTimerAction(
      scheduler, [&] { ++fired; }, 0)
      ->AddSchedulerDestroyedListener(&listener);
  CreateTimerAction(
      scheduler, [&] { ++fired; }, 1);
  // One frame fires the timer of 0 seconds and removes its entity although its listener throws;
  // the timer of one second remains.
  device_->Step();
  EXPECT_EQ(scheduler.count(), ofTheRules + 1);
  Play(1.1);
  EXPECT_EQ(fired, 2);
  EXPECT_THAT(log_.troubles, ElementsAre("Still there"));
}

TEST_F(Composition, GivesTheGameItsServices) {
  StartGame();
  inject::Container& game = GameScene();
  EXPECT_EQ(game.Resolve<Game::Models::Canvas::ICanvasHolder>().GetRect().width, 1920);
  EXPECT_NEAR(game.Resolve<Game::Utils::Raycast::IRayCastProvider>().GetMapPositionByRayCast(48, 88).y, 6,
              0.01);
  EXPECT_NO_THROW(game.Resolve<Db::SettingsPatch::IRemoteSettingsService>());
  using MvUtils::IntervalTimeManager::IIntervalTimeManager;
  // Each request gets an object of its own, so users do not share their intervals.
  EXPECT_NE(&game.Resolve<IIntervalTimeManager>(), &game.Resolve<IIntervalTimeManager>());
}

TEST_F(Composition, TakesSubstitutesForSingleContractsOfTables) {
  using namespace Db::Objects;
  // One table serves several contracts. Replacing it for consumables must leave the others with
  // the table from the resources.
  const auto objects = std::make_shared<Impls::ObjectsSettingBase>();
  const auto intervals = std::make_shared<Db::Impls::TimeIntervalSettings>();
  ResourceSubstitute::AddSubstitute<IConsumableObjectsBase>(objects);
  ResourceSubstitute::AddSubstitute<Db::ITimeIntervalSettings>(intervals);
  StartGame();
  const auto own = device_->resources().Load<Impls::ObjectsSettingBase>("ObjectsSettingBase");
  EXPECT_EQ(&Project().Resolve<IConsumableObjectsBase>(), objects.get());
  EXPECT_EQ(&Project().Resolve<IObjectsSettingBase>(), own.get());
  EXPECT_EQ(&Project().Resolve<IStationsSettingBase>(), own.get());
  // Here the substitute is not taken, although it was registered in the same way.
  EXPECT_NE(&Project().Resolve<Db::ITimeIntervalSettings>(), intervals.get());
}

TEST_F(Composition, TakesASubstituteForThePlayersMoves) {
  using Game::Models::Player::IPlayerMoveService;
  struct Weightless final : IPlayerMoveService {
    types::Vector3 GetPlayerVelocity(const GameEntity&, float, const types::Vector3&) const override {
      return {};
    }
    types::Vector2 GetPlayerJumpForce(GameEntity&) override { return {}; }
    float GetPlayerGravityForce(GameEntity&) override { return 0; }
    void CheckJumpAction(GameEntity&) override {}
  };
  const auto moves = std::make_shared<Weightless>();
  ResourceSubstitute::AddSubstitute<IPlayerMoveService>(moves);
  StartGame();
  EXPECT_EQ(&GameScene().Resolve<IPlayerMoveService>(), moves.get());
}

TEST_F(Composition, HasWhatDebuggingNeedsInDebugBuildsAlone) {
  // The device is switched on anew for each build, debug first, so anything that outlived the
  // restart would be found in the release build.
  for (const bool isDebug : {true, false}) {
    SwitchOn();
    ChooseBuild(isDebug ? "DebugBuildSetting" : "ReleaseBuildSetting");
    FinishLoading();
    EXPECT_EQ(device_->scenes().FindAll<GizmoRenderer>().size(), isDebug ? 1u : 0u);
    EXPECT_EQ(Project().IsBound<Db::BuildSetting::IDebugSettingsBase>(), isDebug);
  }
}

TEST_F(Composition, MakesTheProjectAnewAfterItWasDestroyed) {
  using MvLocalization::Localizer;
  StartGame({.language = "de"});
  EXPECT_EQ(Localizer::CurrentLocale(), "de");
  Localizer::SwitchCulture("en");
  const std::size_t canvases = device_->scenes().FindAll<engine::Canvas>().size();
  // A weak pointer does not keep the container alive, so its expiry shows that nothing else held
  // on to it either.
  const std::weak_ptr<inject::Container> first = Project().weak_from_this();

  engine::Destroy(inject::ProjectContext::Find()->object());
  device_->Step();
  LoadFirstScene(*device_);
  FinishLoading();
  EXPECT_TRUE(first.expired());
  EXPECT_THAT(LoadedScenes(), ElementsAre("FirstLocation", "Game"));
  // The same number as before: no canvas of the first project stayed behind and none is missing.
  EXPECT_EQ(device_->scenes().FindAll<engine::Canvas>().size(), canvases);
  // The game was started in German, so English shows that the later choice outlasts the project.
  EXPECT_EQ(Localizer::CurrentLocale(), "en");
  EXPECT_THAT(log_.troubles, IsEmpty());
}

}  // namespace
