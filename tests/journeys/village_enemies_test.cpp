/*
 * Lets the enemies of the village act against the player and what he has built, and checks where
 * they stand, whom they turn to and which blows land. The tests put an enemy at a chosen place,
 * set its target by hand where the choice is not the point, and play in short steps with a limit,
 * so that a wait for some event can not go on for ever. Player, village and enemies are read from
 * the live game entities after each step.
 */
#include <cmath>
#include <set>

#include "actions/generated/action_context.h"
#include "core/db/tables/containers.h"
#include "core/db/tables/spawn.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "crafting/furniture_factory.h"
#include "engine/content/resources.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "game_model/generated/ai_current_attack_data_component.h"
#include "game_model/generated/ai_wake_count_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/nav_mesh_agent_component.h"
#include "game_model/generated/spawn_enemy_points_component.h"
#include "game_model/generated/target_component.h"
#include "game_model/generated/uid_component.h"
#include "played_game.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "world/game_entities.h"
#include "world/location/respawn_services.h"
#include "world/path_exists.h"

namespace {

using Db::Ai::EEnemyType;
using types::Vector3;

// Gives access to the village and its enemies, and can reduce them to a single one.
class EnemiesOfTheVillage : public PlayedGame {
 protected:
  static const ecs::Group<GameEntity>& Enemies() { return World().GetGroup(GameMatcher::Ai()); }
  // Finds the village as the first entity with an enemy count, so it needs a game that has been
  // loaded.
  static GameEntity& Village() { return *World().GetGroup(GameMatcher::EnemyCount()).entities().First(); }
  static float PlayerHealth() {
    return Contexts::sharedInstance().attribute().playerEntity()->health().Value;
  }

  // In place of all others.
  GameEntity& SpawnOnly(EEnemyType type, const Vector3& position) {
    GameScene().Resolve<Game::Services::IAiRespawnService>().DestroyAll();
    // With one point and a count of one, the spawn command can bring only this type to this place.
    // The village keeps these values, so later spawns in the same test use them too.
    Village().ReplaceSpawnEnemyPoints({{type, position}});
    Village().ReplaceEnemyCount(1);
    Contexts::sharedInstance().action().CreateEntity()->AddSpawnEnemy(Village().uid().Value);
    Play(0.2);
    return *Enemies().entities().First();
  }

  // Turns before it presses, because the button acts on what the player faces. The seconds have to
  // last until the action has taken effect.
  void Use(const Vector3& point, double seconds) {
    Face(point);
    Press("Button - Interact");
    Play(seconds);
  }
};

TEST_F(EnemiesOfTheVillage, RoamFromEveryPlaceAndLeaveTheBeachInPeace) {
  Begin();
  EXPECT_EQ(Enemies().size(), 5u);
  std::vector<std::pair<const GameEntity*, Vector3>> starts;
  // Creates one enemy at each point directly, past the village's own count, so that no place is
  // left out by chance.
  for (const auto& point : Village().spawnEnemyPoints().Value)
    starts.emplace_back(CreateAi(World(), point.EnemyType, point.Position), point.Position);
  Play(0.3);
  for (const auto& [enemy, start] : starts) {
    EXPECT_TRUE(enemy->navMeshAgent().Value->isOnNavMesh()) << start.ToString();
    // Besides being on the mesh, an enemy must not have been moved to some distant part of it.
    EXPECT_LT(Distance(GetPosition(*enemy), start), 1) << start.ToString();
  }

  // A set, because an enemy that is away in several seconds counts once. It is enough to have been
  // more than one unit away at a single look.
  std::set<const GameEntity*> strolled;
  for (int second = 0; second < 45; ++second) {
    Play(1);
    for (const auto& [enemy, start] : starts) {
      if (Distance(GetPosition(*enemy), start) > 1) strolled.insert(enemy);
      ASSERT_FALSE(enemy->hasTarget());
    }
  }
  EXPECT_EQ(strolled.size(), starts.size());
}

// An enemy that finds no mesh is put at height 0, which for those of the hill is the closed meadow beneath
// it.
TEST_F(EnemiesOfTheVillage, ThoseOfTheStartStandOnTheHillAndNotUnderIt) {
  // SwitchOn and FinishLoading stand apart here, since the table has to be changed before the game
  // reads it.
  SwitchOn();
  const auto crowd = device_->resources().Load<Db::Oasis::Impls::OasisSpawnEnemyBase>(
      "Settings/Game/Spawn/OasisSpawnEnemyBase");
  // Raises the number at the start to the full one, so that as many places as possible are tried.
  for (auto& location : crowd->locations) location.startEnemyCount = location.enemyCount;
  FinishLoading();

  int onTheHill = 0;
  engine::NavMeshPath path;
  for (const GameEntity* enemy : Enemies()) {
    onTheHill += GetPosition(*enemy).y > 2;
    // Height alone could mislead; a path to the player proves that the enemy is not shut in below.
    EXPECT_TRUE(PathExists(*enemy->navMeshAgent().Value, PlayerPosition(), path))
        << GetPosition(*enemy).ToString();
  }
  // Guards the test itself, which would say nothing about the hill if no enemy stood there.
  EXPECT_GT(onTheHill, 0);
}

TEST_F(EnemiesOfTheVillage, BuiltWallsHoldOneUntilItHasBrokenTheNearestToThePlayer) {
  Begin();
  const GameEntity& site = *World().GetGroup(GameMatcher::ConstructionContainer()).entities().First();
  const auto build = [&](Db::EObjectType type, Db::Constructions::ConstructionPlace place, float degrees) {
    return GameScene().Resolve<Game::Models::Constructions::IFurnitureFactory>().Create(
        site, type, place, types::Quaternion::FromEuler({0, degrees, 0}));
  };
  const Vector3 cell{6, 0, -1.5f};
  WalkTo(cell + Vector3{-6, 0, 0});
  // Placed before the walls are built, so that it is inside once they stand.
  GameEntity& enemy = SpawnOnly(EEnemyType::ZombieSimple3, cell);
  build(Db::EObjectType::WoodenFloor, {12, 0, -3}, 0);
  // The walls stand three steps from the floor's middle on its four sides. This one, at x 9, faces
  // the player, who waits at a lower x. Its uid is kept instead of a reference, because the entity
  // is gone once the wall is broken.
  const Uid nearWall = build(Db::EObjectType::WoodenWall, {9, 0, -3}, 90)->uid().Value;
  build(Db::EObjectType::WoodenWall, {12, 0, 0}, 0);
  build(Db::EObjectType::WoodenWall, {15, 0, -3}, 90);
  build(Db::EObjectType::WoodenWall, {12, 0, -6}, 0);
  Play(0.2);
  // Asks for one more enemy at the same point, which now lies between the walls, and expects none
  // to appear.
  Village().ReplaceEnemyCount(1);
  Contexts::sharedInstance().action().CreateEntity()->AddSpawnEnemy(Village().uid().Value);
  Play(0.2);
  EXPECT_EQ(Enemies().size(), 1u) << "another one came inside the walls";

  const float unhurt = PlayerHealth();
  enemy.ReplaceTarget(Player().uid().Value);
  int seconds = 0;
  for (; GetEntityWithUid(World(), nearWall) && seconds < 30; ++seconds) {
    ASSERT_LT(Distance(GetPosition(enemy), cell), 1.5f);
    Play(1);
  }
  // More than three seconds shows that the wall had to be beaten down; a count of 30 would mean
  // that the loop ran out.
  ASSERT_THAT(seconds, testing::AllOf(testing::Gt(3), testing::Lt(30)));
  EXPECT_EQ(PlayerHealth(), unhurt);
  // Time for the freed enemy to cover the way to the player and strike him.
  Play(7);
  EXPECT_LT(PlayerHealth(), unhurt);
}

TEST_F(EnemiesOfTheVillage, OneThatBeatsAWallTurnsToThePlayerBesideIt) {
  Begin();
  const GameEntity& site = *World().GetGroup(GameMatcher::ConstructionContainer()).entities().First();
  const GameEntity& wall = *GameScene().Resolve<Game::Models::Constructions::IFurnitureFactory>().Create(
      site, Db::EObjectType::WoodenWall, {12, 0, 0}, types::Quaternion::Identity);
  Play(0.2);
  const Vector3 beside = GetPosition(wall) + Vector3{0, 0, -1};
  WalkTo(beside + Vector3{-4, 0, 0});
  GameEntity& enemy = SpawnOnly(EEnemyType::ZombieSimple3, beside);
  // Begins with the wall as its target and the player four units to the side, so a changed target
  // shows that it has noticed him.
  enemy.ReplaceTarget(wall.uid().Value);
  Play(3);
  EXPECT_EQ(enemy.target().Uid, Player().uid().Value);
}

TEST_F(EnemiesOfTheVillage, ARunnerBitesFromAfarBeforeItSwipesAndHasTwoLives) {
  using enum Db::Ai::Attack::EAttackType;
  Begin();
  PutOn(Db::EObjectType::BaseballBat);
  GameEntity& runner = SpawnOnly(EEnemyType::ZombieSimple2, PlayerPosition() + Vector3{-10, 0, 0});
  runner.ReplaceTarget(Player().uid().Value);

  // Each blow that landed, and from how far.
  std::vector<std::pair<Db::Ai::Attack::EAttackType, float>> blows;
  for (int frame = 0; frame < 200 && blows.size() < 2; ++frame) {
    const float before = PlayerHealth();
    device_->Step();
    // A loss of more than 1 within one frame counts as a blow; smaller losses are passed over.
    // Type and distance are read in that same frame, before either of the two moves on.
    if (PlayerHealth() < before - 1)
      blows.emplace_back(runner.aiCurrentAttackData().Value->attackType,
                         Distance(GetPosition(runner), PlayerPosition()));
  }
  ASSERT_THAT(blows, testing::ElementsAre(testing::Pair(Second, testing::Gt(2)),
                                          testing::Pair(First, testing::Le(1.8f))));
  EXPECT_THAT(log_.lines, testing::Contains(testing::HasSubstr("strikes you")).Times(2));

  for (int round = 0; round < 40 && !runner.isDead(); ++round) {
    // Aims 1.3 above the position of the runner, which lies at its feet. The position is read anew
    // each round because the runner moves.
    Use(GetPosition(runner) + Vector3::Up * 1.3f, 0.5);
    ASSERT_FALSE(Player().isPlayerDead());
  }
  EXPECT_TRUE(runner.isDead()) << Shown();
  EXPECT_EQ(runner.aiWakeCount().Value, 1);
}

TEST_F(EnemiesOfTheVillage, OneFindsThePlayerInAHouseOnceTheDoorIsOpenAndLeavesLootWhenKilled) {
  SwitchOn();
  // The village's own enemies may carry nothing.
  DiUtil::Test::Extensions::ResourceSubstitute::AddSubstitute<Db::DropContainer::IAiContainersBase>(
      device_->resources().Load<Db::DropContainer::Impls::AiContainersBase>(
          "BaseGameLoop/Ai/KillTest_AiContainersBase"));
  FinishLoading();
  Play(1);
  PutOn(Db::EObjectType::BaseballBat);

  // Its door faces west.
  const Vector3 house = PlaceOf("Smokehouse");
  const auto isInside = [&](const Vector3& at) {
    return std::abs(at.x - house.x) < 3 && std::abs(at.z - house.z) < 4;
  };
  // Serves to open and to close alike, and looks up the leaf at each call. It stops 1.4 units
  // short, and the 1.5 seconds let the door finish its movement.
  const auto useDoor = [&] {
    const Vector3 leaf = device_->scenes().FindObject("Smokehouse")->FindByName("Leaf")->position();
    WalkTo(leaf, 1.4f);
    Use({leaf.x, 1.6f, leaf.z}, 1.5);
  };
  WalkTo({0, 0, house.z});
  // Opens the door from the west, goes in and shuts it again, so that the player is closed in
  // before the enemy exists.
  useDoor();
  WalkTo(house);
  useDoor();

  // His steps draw it to the wall that he is nearest to, and no farther.
  const float unhurt = PlayerHealth();
  // Stands to the east, on the side away from the door, so that the straight way to the player
  // leads against a wall.
  const GameEntity& enemy = SpawnOnly(EEnemyType::ZombieSimple, house + Vector3{9, 0, -4});
  for (int round = 0; round < 5; ++round) {
    for (const float aside : {-1.5f, 1.5f}) WalkTo(house + Vector3{0.6f, 0, aside});
    Play(1);
  }
  // The inside ends 3 units from the middle, so 3.5 is just outside the east wall.
  EXPECT_NEAR(GetPosition(enemy).x, house.x + 3.5f, 0.5f);
  EXPECT_EQ(PlayerHealth(), unhurt);

  // Now there is a way: around the house and in at the front.
  useDoor();
  WalkTo(house);
  Vector3 entry;
  // Stops at the first frame in which the enemy is inside, so entry holds the point where it
  // crossed the boundary.
  for (int frame = 0; frame < 900 && !isInside(entry); ++frame) {
    device_->Step();
    entry = GetPosition(enemy);
  }
  // Three units west of the middle and near the house's own z is the doorway; an enemy that came
  // through a wall would cross elsewhere.
  EXPECT_NEAR(entry.x, house.x - 3, 0.2f);
  EXPECT_NEAR(entry.z, house.z, 0.75f);
  Play(3);
  ASSERT_LT(PlayerHealth(), unhurt);

  bool hasPretended = false;
  for (int second = 0; second < 60 && !enemy.isDead(); ++second) {
    // Noted in each round, since the state passes and can not be read from the enemy once it is
    // really dead.
    hasPretended |= enemy.isFakeDead();
    Use(GetPosition(enemy) + Vector3::Up * 1.3f, 0.5);
    ASSERT_FALSE(Player().isPlayerDead());
  }
  ASSERT_TRUE(enemy.isDead()) << Shown();
  EXPECT_TRUE(hasPretended);
  EXPECT_THAT(Shown(), testing::AllOf(testing::HasSubstr("Wanderer on the ground"),
                                      testing::Not(testing::HasSubstr("Hand:"))));

  Play(1);
  // Aims lower than in the fight, at 0.6, because the body now lies on the ground.
  Use(GetPosition(enemy) + Vector3::Up * 0.6f, 2);
  ASSERT_EQ(WindowOf(GameScene()), "DropContainer") << Shown();
  Press("TakeAll");
  Play(0.5);
  EXPECT_GT(Carried(Db::EObjectType::Bone), 0);
}

}  // namespace
