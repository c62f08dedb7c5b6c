/*
 * Covers how a player enters the location, how enemies are asked for over time, and how a dead
 * player is brought back. Tests replace services and settings before the start, then advance the
 * scene and read the resulting entities, actions and signals. Enemies are only requested by the
 * systems under test: a helper answers those requests and keeps the location's count, so the tests
 * decide when a request is met. The revival test builds on the same helper and settings.
 */
#include "core/db/tables/spawn.h"
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/input_context.h"
#include "actions/use_handler.h"
#include "core/generated/capacity_component.h"
#include "core/generated/object_type_component.h"
#include "core/models/match_mode.h"
#include "core/signals/game.h"
#include "game_model/generated/enemy_count_component.h"
#include "game_model/generated/game_mode_component.h"
#include "game_model/generated/name_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/wait_time_component.h"
#include "inventory/container_entities.h"
#include "inventory/drop_container_service.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "location_test.h"
#include "monetization/ad_wrapper.h"
#include "survival/attributes.h"
#include "survival/generated/attribute_context.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_matcher.h"
#include "windows/windows_controller.h"
#include "world/game_entities.h"
#include "world/noise_service.h"

namespace {

using Db::EObjectType;
using testing::ElementsAre;
using testing::IsEmpty;
using types::Vector3;

// Writes down when it is configured and preloaded, and answers everything else with nothing or
// false. Both wrappers share one list, so the order between them can be checked as well as the
// order within each.
template <class Contract>
struct Ads final : Implements<Contract> {
  using Request = Libs::AdWrapper::AdRequest;

  Ads(std::string name, std::vector<std::string>& calls) : name(std::move(name)), calls(calls) {}
  void Configure() override { calls.push_back(name + " configured"); }
  void PreloadOnly() override { calls.push_back(name + " preloaded"); }
  void SetChangeStateAction(typename Contract::ChangeStateAction) override {}
  bool IsAdsForbidden() override { return false; }
  void RequestAllowAds(const Request&, std::function<void()>) override {}
  void DropRequest() override {}
  bool IsLoaded(const Request&) override { return false; }
  void Preload(const Request&) override {}
  void Show(const Request&) override {}

  std::string name;
  // Held by reference, so the list has to outlive any call made to the wrapper.
  std::vector<std::string>& calls;
};

class Spawn : public LocationTest {
 protected:
  // The wrappers have to be in place before the start, as the scene receives its services from
  // then on.
  Spawn() {
    using namespace Libs::AdWrapper;
    Fake<IRewardVideoWrapper>(std::make_shared<Ads<IRewardVideoWrapper>>("video", adCalls_));
    Fake<IInterstitialWrapper>(std::make_shared<Ads<IInterstitialWrapper>>("interstitial", adCalls_));
  }

  ContainerContext& Containers() { return contexts().container(); }
  std::vector<EObjectType> Carried() {
    std::vector<EObjectType> kinds;
    // Looks into the inventory alone. Items in the equipment or the inbox would not show up.
    for (auto* stack : GetEntitiesWithInContainer(contexts().containerItem(), GetInventoryUid(Containers())))
      kinds.push_back(stack->objectType().Value);
    return kinds;
  }

  std::vector<std::string> adCalls_;
};

TEST_F(Spawn, BeginsANewGameAtTheNearestRespawnPointWithTheDefaultItems) {
  using Game::Location::Spawn::PlayerRespawnPlace;
  // The first point listed is the farthest from the origin, so the order of the list alone cannot
  // give the right answer. Seen from the origin, the other two are equally far, at 10, and the
  // earlier one is expected.
  view_->playerRespawnPointViews = {AddPlace<PlayerRespawnPlace>({0, 0, 30}),
                                    AddPlace<PlayerRespawnPlace>({0, 0, 10}),
                                    AddPlace<PlayerRespawnPlace>({10, 0, 0})};
  Start();
  EXPECT_EQ(Player().position().Value, (Vector3{0, 0, 10}));
  EXPECT_THAT(Carried(), ElementsAre(EObjectType::Axe, EObjectType::BaseballBat, EObjectType::Apple,
                                     EObjectType::BottleOfWater, EObjectType::Rope));
  EXPECT_EQ(Containers().equipmentEntity()->capacity().Value, EquipmentSlots);
  EXPECT_TRUE(Game().isCamera() && Game().hasGameMode());
  EXPECT_EQ(contexts().signal().GetGroup(SignalMatcher::SignalGameStart()).size(), 1u);

  EXPECT_EQ(Location().name().Value, "Test location");
  EXPECT_EQ(Location().transform().Value.Get(), &view_->object());
  EXPECT_FALSE(Location().hasWayPoints() || Location().hasSpawnEnemyPoints() || Location().hasNoteModels());
}

TEST_F(Spawn, GivesTheSandboxNoWeaponsAndNoTools) {
  using namespace Core::Models::MatchMode;
  // Set on the project's container and before the start, because the default items are handed out
  // while the scene starts. Compared with the ordinary game, the axe and the bat are missing.
  Project().Resolve<IMatchModeService>().SetMode(EMatchMode::Sandbox);
  Start();
  EXPECT_THAT(Carried(), ElementsAre(EObjectType::Apple, EObjectType::BottleOfWater, EObjectType::Rope));
}

// The containers belong to a uid other than the new player's, so the expectation on the owner can
// only hold if the start has handed them over. An inventory that was loaded empty has to stay
// empty, without the default items.
TEST_F(Spawn, HandsLoadedContainersToTheNewPlayerWithoutRefillingThem) {
  const Uid formerPlayer(9000);
  Compose();
  const std::vector loaded{CreateInventory(Containers(), formerPlayer, {.StartCapacity = 4}),
                           CreateEquipment(Containers(), formerPlayer),
                           CreateInbox(Containers(), formerPlayer)};
  Start();
  for (const ContainerEntity* container : loaded) EXPECT_EQ(container->owner().Uid, PlayerUid());
  EXPECT_EQ(loaded[1]->capacity().Value, EquipmentSlots);
  EXPECT_THAT(Carried(), IsEmpty());
}

TEST_F(Spawn, PreparesTheAdsOnceAfterASecond) {
  Start();
  Play(0.9);
  EXPECT_THAT(adCalls_, IsEmpty());
  // Runs well past the first second, so a second round of preparation would show up as further
  // entries.
  Play(3);
  EXPECT_THAT(adCalls_, ElementsAre("video configured", "video preloaded", "interstitial configured",
                                    "interstitial preloaded"));
}

TEST_F(Spawn, LeavesTheAdsAloneWhenTheSceneEndsBefore) {
  Start();
  // The scene ends before the second is over, and the time played afterwards would be enough for
  // the preparation to run if it were still waiting.
  End();
  Play(2);
  EXPECT_THAT(adCalls_, IsEmpty());
}

class Enemies : public LocationTest {
 protected:
  Enemies() {
    // Two enemies come at the start, two may be there at once, and five are in store. Equal lower
    // and upper delays make the wait exactly one second, so the tests can count on it.
    Table<Db::Oasis::Impls::OasisSpawnEnemyBase>().locations = {{.startEnemyCount = 2,
                                                                 .maxSpawnedEnemy = 2,
                                                                 .enemyCount = 5,
                                                                 .minSpawnDelay = 1,
                                                                 .maxSpawnDelay = 1}};
  }

  // As the spawner does.
  std::vector<GameEntity*> SpawnRequested() {
    std::vector<GameEntity*> spawned;
    // Destroying a request takes it out of the group, so the loop has to run over a copy.
    for (ActionEntity* request : ecs::Copy(contexts().action().GetGroup(ActionMatcher::SpawnEnemy()))) {
      request->Destroy();
      // The store is lowered here, with the request. After the first two enemies it stands at 3.
      Location().ReplaceEnemyCount(Location().enemyCount().Value - 1);
      spawned.push_back(CreateAi(Game(), {}, {}));
      // The owner is what ties the enemy to this location.
      spawned.back()->AddOwner(view_->LocationUid());
    }
    return spawned;
  }
};

TEST_F(Enemies, ComeAfterAWaitThatStandsStillWhileTheLocationIsFull) {
  Start();
  const auto first = SpawnRequested();
  ASSERT_EQ(first.size(), 2u);
  // Five seconds are far more than the delay of one, yet a full location asks for nobody.
  Play(5);
  EXPECT_THAT(SpawnRequested(), IsEmpty());

  // A death makes room. Had the wait run on during those five seconds, a request would come at
  // once, but it comes only between 0.9 and 1.1 seconds later.
  first[0]->isDead(true);
  Play(0.9);
  EXPECT_THAT(SpawnRequested(), IsEmpty());
  Play(0.2);
  EXPECT_EQ(SpawnRequested().size(), 1u);

  first[1]->isDead(true);
  // There is room again after the second death, but nothing is left in store, so no time played
  // brings another enemy.
  Location().ReplaceEnemyCount(0);
  Play(5);
  EXPECT_THAT(SpawnRequested(), IsEmpty());
}

TEST_F(Enemies, StayAwayFromALocationWithoutSettings) {
  // Without a row for the location the service reports an error and goes on without enemies. The
  // error has to be taken, and its text is compared in full.
  Table<Db::Oasis::Impls::OasisSpawnEnemyBase>().locations.clear();
  Start();
  Play(2);
  EXPECT_THAT(SpawnRequested(), IsEmpty());
  EXPECT_THAT(TakeErrors(), ElementsAre("[AiRespawnService] No settings for spawn FishermanVillage"));
}

TEST_F(Enemies, WaitWithTheWholeGameUntilTheLastPauseIsEnded) {
  Start();
  const float wait = Location().waitTime().Value;
  // The pause is signalled twice and ended once, and after that single end the wait runs on.
  for (int window = 0; window < 2; ++window) GameScene().signals().Fire(Game::Signals::SignalPause{true});
  Step(3);
  // Compared exactly, since not even a small part of a frame may be taken off while the game is
  // paused.
  EXPECT_EQ(Location().waitTime().Value, wait);
  GameScene().signals().Fire(Game::Signals::SignalPause{false});
  Step();
  EXPECT_LT(Location().waitTime().Value, wait);
}

using Revive = Enemies;

// Only the reset has an effect: it clears the mark of being used. When that mark is gone after the
// revival, the reset must have reached the entity's handler.
struct Switch final : Ecs::Utils::IUseHandler {
  using Response = std::unique_ptr<Ecs::Utils::IUseResponse>;

  bool CanBeUsed(GameEntity&, GameEntity*) override { return true; }
  void PreHandleUseBegin(GameEntity&, GameEntity*) override {}
  Response HandleUseBegin(GameEntity&, GameEntity*) override { return nullptr; }
  void HandleUseExecute(GameEntity&, GameEntity*) override {}
  Response HandleUseComplete(GameEntity&, GameEntity*) override { return nullptr; }
  void Reset(GameEntity& entity) override { entity.isUsed(false); }
};

struct OpenWindows final : SimpleUi::IWindowsController {
  const std::vector<SimpleUi::IWindow*>& Windows() const override { return stack; }
  void Reset() override { stack.clear(); }

  // The one null entry makes the stack count as not empty. It is empty later only if the
  // controller has been reset.
  std::vector<SimpleUi::IWindow*> stack{nullptr};
};

TEST_F(Revive, RestoresThePlayerInAQuietWorldWithFreshEnemies) {
  using namespace Survival;
  using ::Game::Models::GameMode;
  view_->playerRespawnPointViews.push_back(AddPlace<Game::Location::Spawn::PlayerRespawnPlace>({50, 0, 0}));
  const auto windows = std::make_shared<OpenWindows>();
  Fake<SimpleUi::IWindowsController>(windows);
  Start();
  Step(2);
  const Uid player = PlayerUid();
  AttributeEntity& record = *contexts().attribute().playerEntity();
  // Set to 1 so that a return to 100 is plain to see. Oxygen is lowered as well, because it must
  // not be refilled.
  for (const Attribute* attribute : {&Health, &Hunger, &Thirst, &Stamina, &Oxygen})
    attribute->value.Replace(record, 1);
  // The limit in force is lowered too, so stamina can reach 100 only if the revival is not held
  // back by these 50.
  Stamina.activeMax.Replace(record, 50);
  // The added respawn point at 50 is now 10 away, so the player is expected there and not where
  // the body lay.
  Player().ReplacePosition({40, 0, 0});
  Player().isPlayerDead(true);
  contexts().input().SetPlacementMode(EObjectType::WoodenFloor, std::nullopt);
  Game().ReplaceGameMode(GameMode::PreEditPlacement);
  auto& noise = Get<Game::Services::Noise::INoiseService>();
  noise.CreateNoise({}, Db::Noise::ENoiseType::Radio);
  // What an enemy leaves is a game entity and, once the service has run, also a container with the
  // same uid. The revival has to remove both.
  GameEntity& remains = *CreateDropContainer(Game(), {}, {});
  const Uid remainsUid = remains.uid().Value;
  // Meets the two requests of the start, which leaves 3 in store. The owner is the second of these
  // enemies.
  remains.AddOwner(SpawnRequested().at(1)->uid().Value);
  Get<Game::Models::Container::IDropContainerService>().CreateContainer(remains);
  GameEntity& usable = *CreateWithUid(Game());
  usable.AddUseHandle(std::make_shared<Switch>());
  usable.isUsed(true);

  contexts().action().CreateEntity()->AddRevive(true);
  Step();

  // The player must be the same entity revived, not a new one, as the attributes read below belong
  // to the record fetched before.
  ASSERT_EQ(PlayerUid(), player);
  EXPECT_FALSE(Player().isPlayerDead());
  EXPECT_EQ(Player().position().Value, (Vector3{50, 0, 0}));
  for (const Attribute* attribute : {&Health, &Hunger, &Thirst, &Stamina})
    EXPECT_EQ(attribute->value.Of(record), 100);
  EXPECT_LT(Oxygen.value.Of(record), 100);
  EXPECT_FALSE(contexts().input().hasPlacementMode());
  EXPECT_EQ(Game().gameMode().Value, GameMode::Game);
  EXPECT_FALSE(usable.isUsed());
  EXPECT_THAT(windows->stack, IsEmpty());
  EXPECT_EQ(noise.GetNoiseInRange({}, 100), nullptr);
  EXPECT_THAT(All(GameMatcher::Ai()), IsEmpty());
  EXPECT_FALSE(GetEntityWithUid(Game(), remainsUid) || GetEntityWithUid(contexts().container(), remainsUid));
  // Has to be read before the requests are met again, because the helper lowers the count.
  EXPECT_EQ(Location().enemyCount().Value, 5);
  EXPECT_EQ(SpawnRequested().size(), 2u);
  EXPECT_EQ(contexts().signal().GetGroup(SignalMatcher::SignalRevive()).size(), 1u);
}

}  // namespace
