// Cases that start the game a second time.

#include <algorithm>

#include "core/db/tables/spawn.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/player_respawn_points_component.h"
#include "game_model/generated/uid_component.h"
#include "scenarios/cases/player.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/location.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/case.h"
#include "scenarios/harness/player_attribute_utils.h"
#include "world/game_entities.h"

namespace Tests::Playable::Gameplay {
namespace {

using types::Vector3;

// The spawn place is made by the case and handed over through the location double, so it is known
// where the player should turn up.
class PlayerSpawnPointPlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    locationViewHolder_ =
        Substitute<Ecs::Views::Linkable::Impl::Location::ILocationViewHolder, Mock::LocationViewHolder>();
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine Player_Revived_On_Closest_Spawn_Point() {
    co_await SetUpLocation();
    // Kept before health is taken away, because the revived player stands somewhere else and the
    // closest point is sought from where he died.
    const Vector3 died = PlayerPosition();
    Utils::PlayerAttributeUtils::Health(0);
    co_await Seconds(5);
    Assert::Less(types::Distance(PlayerPosition(), ClosestCandidate(died)), Near);
    co_await Seconds(2);
  }

  Routine Player_Respawn_On_Closest_Spawn_Point() {
    co_await SetUpLocation();
    // Far enough from the spawn place at {0, 0, 10} to tell the two apart: 14 along one axis and 1
    // along another make a distance of about 14, well over Near.
    const Vector3 aside{0, 1, -4};
    co_await GameplayUtils::SetPlayerPosition(aside);
    const Vector3 before = PlayerPosition();
    // Chosen before the next load, from the points of the world that the player is about to leave.
    const Vector3 closest = ClosestCandidate(before);
    co_await Seconds(2);
    co_await GameplayUtils::Load();
    co_await Seconds(2);
    Assert::Less(types::Distance(PlayerPosition(), closest), Near);
    // The closest point must be the one made here, and the player must really have moved; without
    // these two checks, a player who stayed where he was beside some other point would pass.
    Assert::Less(types::Distance(closestSpawnPosition_, closest), Near);
    Assert::Greater(types::Distance(PlayerPosition(), before), Near);
  }

 private:
  // Serves both ways: less than this from a point counts as standing on it, more counts as having
  // moved.
  static constexpr float Near = 2;

  static GameContext& World() { return Contexts::sharedInstance().game(); }
  static Vector3 PlayerPosition() { return GetPosition(PlayerEntity()); }

  // Gathers the points of the holders that are not marked as destroyed and returns a copy of the
  // nearest. Squared lengths order points just as lengths do: seen from the origin, {0, 0, 3}
  // gives 9 and {0, 0, 10} gives 100, so the first wins.
  static Vector3 ClosestCandidate(const Vector3& to) {
    std::vector<Vector3> candidates;
    for (const GameEntity* holder :
         World().GetGroup(GameMatcher::PlayerRespawnPoints().NoneOf(GameMatcher::Destroyed())))
      std::ranges::copy(holder->playerRespawnPoints().Value, std::back_inserter(candidates));
    // The search for a minimum below is undefined for an empty list, so the case has to fail here
    // first.
    Assert::IsFalse(candidates.empty(), "There is no respawn point");
    return std::ranges::min(candidates, {},
                            [&](const Vector3& point) { return (point - to).SquaredLength(); });
  }

  static auto* CreatePlayerSpawnPlace(const Vector3& position) {
    return &CreateKeptObject("Test Spawn Place", position).Add<Game::Location::Spawn::PlayerRespawnPlace>();
  }

  // Loads twice: the place is made while the first world runs, and the second load is the one that
  // can take it up. It therefore has to be an object that survives a load.
  Routine SetUpLocation() {
    co_await GameplayUtils::Load();
    co_await Seconds(1);
    // Replaces whatever the double held, so this is the only view it offers.
    locationViewHolder_->playerRespawnPointViews.assign(1, CreatePlayerSpawnPlace(closestSpawnPosition_));
    co_await GameplayUtils::Load();
  }

  const Vector3 closestSpawnPosition_{0, 0, 10};
  std::shared_ptr<Mock::LocationViewHolder> locationViewHolder_;
};

CASE(PlayerSpawnPointPlayableTest, Player_Revived_On_Closest_Spawn_Point);
CASE(PlayerSpawnPointPlayableTest, Player_Respawn_On_Closest_Spawn_Point);

class ReloadGamePersistencePlayableTests final : public UiTest {
 public:
  void SubstituteResources() override {
    // Settings and oasis come from tables of this test, so that what stands near the player is the
    // same in each run.
    SubstituteTable<Db::Spawn::IObjectSpawnSettingsBase, Db::Spawn::Impls::ObjectSpawnSettingsBase>(
        SpawnSettingsPath);
    Substitute<Db::Receipts::IDefaultItemsBase, Mock::DefaultItemBase>();
    SubstituteTable<Db::Oasis::IOasisBase, Db::Oasis::Impls::OasisBaseScriptable>(OasisBasePath);
    SubstitutePrefs();
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine ReloadGame_Oasis_DropContainer_Test() {
    co_await GameplayUtils::Load();
    co_await Seconds(1);
    // The short step back and the two drags after it aim the player at the object he interacts
    // with. They fit the starting position and the tables substituted above, and have to be tuned
    // again when those change.
    co_await GameplayUtils::FakeMoveBackward();
    co_await Seconds(0.2);
    co_await GameplayUtils::FakeMoveStop();
    co_await GameplayUtils::FakeTouchDown(350);
    co_await GameplayUtils::FakeTouchLeft(100);
    co_await Seconds(1);
    co_await GameplayUtils::Interact();
    co_await Seconds(9);
    // Awaited before the identifier is read, because ContainerUid expects a container to exist.
    co_await HasDropContainer();
    const Uid before = ContainerUid();
    co_await GameplayUtils::Load();
    co_await Seconds(1);
    co_await HasDropContainer();
    // An equal identifier shows that the container came back from the save; one that was merely
    // dropped anew would not prove that.
    Assert::AreEqual(before, ContainerUid(), "The container is the one that was saved");
    co_await Seconds(2);
  }

 private:
  static constexpr const char* SpawnSettingsPath = "BaseGameLoop/ReloadGamePersistence/ObjectSpawnSettings";
  static constexpr const char* OasisBasePath = "BaseGameLoop/ReloadGamePersistence/OasisBaseTest";

  // Both the wait and the reading of the identifier use this test, so they agree on what counts as
  // a container.
  static bool IsContainer(const GameEntity* entity) {
    return entity->isDropContainer() && entity->hasParentTransform();
  }

  // Takes the first match and relies on there being one. The list is held in a named variable so
  // that the iterator found in it is still valid when it is read.
  static Uid ContainerUid() {
    const auto containers = Contexts::sharedInstance().game().entities();
    return (*std::ranges::find_if(containers, IsContainer))->uid().Value;
  }

  // Builds the routine and hands it to the caller to await. It is satisfied as soon as one entity
  // passes the filter, and gives up at the timeout of 5.
  static Routine HasDropContainer() {
    return AssertEntityMatch<GameEntity>("Has drop container")
        .SetEntityFilter(IsContainer)
        .SetCustomMatch([](const std::vector<GameEntity*>& containers) { return !containers.empty(); })
        .SetTimeout(5)
        .Build();
  }
};

CASE(ReloadGamePersistencePlayableTests, ReloadGame_Oasis_DropContainer_Test, .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Gameplay
