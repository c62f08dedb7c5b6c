/*
 * Plays the game through its own controls: a test walks, turns and presses buttons, lets time
 * pass, and then reads the screen text, the carried goods or the state of an entity. SetUp edits
 * the settings between switching on and the end of loading, so that play starts with known loot.
 * Interact is the shared step: come near, face the point, press, wait.
 */
#include "core/db/tables/location.h"
#include "engine/content/resources.h"
#include "game_model/generated/game_context.h"
#include "played_game.h"
#include "world/game_entities.h"

namespace {

using Db::EObjectType;
using testing::HasSubstr;
using testing::Not;
using types::Vector3;

class InTheVillage : public PlayedGame {
 protected:
  // Chance would choose where the nearest plank lies, and the way there may be barred.
  void SetUp() override {
    SwitchOn();
    using namespace Db::Location::Impls;
    for (auto& location : device_->resources().Load<LocationSettingsBase>("LocationSettingsBase")->values)
      location.freeLootCount = 0;  // all places
    for (auto& loot : device_->resources().Load<LootBase>("LootBase")->lootVos)
      loot.objectType = EObjectType::Plank;
    FinishLoading();
    Play(1);
  }

  void Interact(const Vector3& point, double seconds) {
    WalkTo(point, 1.2f);
    Face(point);
    Press("Button - Interact");
    Play(seconds);
  }
};

TEST_F(InTheVillage, ThePlayerPicksUpLootAndFellsATree) {
  Interact(GetPosition(Nearest(EObjectType::Plank)), 0.5);
  EXPECT_GT(Carried(EObjectType::Plank), 0) << Shown();

  // Taken once, so that each blow falls on the same tree even if another comes to lie nearer.
  GameEntity& tree = Nearest(EObjectType::Tree);
  // The limit of 20 blows ends the loop for a tree that never falls; the check below then fails
  // instead of the test hanging.
  for (int blow = 0; blow < 20 && !tree.isInvisible(); ++blow) Interact(GetPosition(tree) + Vector3::Up, 1.5);
  EXPECT_TRUE(tree.isInvisible());
  EXPECT_THAT(Shown(), HasSubstr("Tree, felled"));
  EXPECT_GT(Carried(EObjectType::Wood), 2);
}

TEST_F(InTheVillage, LootOnThePierDoesNotBarTheWay) {
  const Vector3 loot = PlaceOf("Part 1");
  // From 20 beyond the loot to 5 before it at the same x, so the second walk leads straight across
  // its place.
  for (const float beside : {20.0f, -5.0f}) WalkTo({loot.x, 0, loot.z + beside});
}

TEST_F(InTheVillage, ThePlayerSearchesACrateAndTakesAll) {
  Interact(PlaceOf("Beach Crate") + Vector3::Up * 0.3f, 6);
  ASSERT_EQ(WindowOf(GameScene()), "DropContainer") << Shown();
  EXPECT_THAT(Shown(), HasSubstr("Loot 1: "));
  Press("TakeAll");
  Play(0.5);
  EXPECT_THAT(Shown(), Not(HasSubstr("Loot 1: ")));
}

TEST_F(InTheVillage, ADoorBarsTheWayUntilThePlayerOpensIt) {
  const Vector3 house = PlaceOf("Smokehouse");
  WalkTo({0, 0, house.z});
  Face(house + Vector3::Up * 1.5f);
  // Pushes against the closed door; the player has to stay more than 3 short of the house.
  Do(R"(drag "Stick" 0 200 4)");
  EXPECT_LT(PlayerPosition().x, house.x - 3);

  WalkTo({house.x - 5, 0, house.z});
  Interact({house.x - 2.9f, 1.6f, house.z}, 2);
  WalkTo(house);
  EXPECT_NEAR(PlayerPosition().y, 0.5f, 0.05f);
}

TEST_F(InTheVillage, ThePlayerEatsAndSpendsHisSkillPoint) {
  Press("Inventory");
  EXPECT_THAT(Shown(), HasSubstr("You have 1 skill point |"));
  for (const char* line :
       {R"(tap "Button - Stamina")", R"(tap "Apple")", R"(tap "Button - Use")", "wait 0.2"})
    Do(line);
  EXPECT_THAT(Shown(), HasSubstr("Stamina 1 / 1"));
  EXPECT_EQ(Carried(EObjectType::Apple), 1);
}

TEST_F(InTheVillage, ThePlayerDrownsInTheSeaAndComesBackOnLand) {
  WalkTo({0, 0, -30});
  EXPECT_TRUE(Player().hasInWater());
  Do(R"(drag "Button - Down" 0 0 3)");
  // Goes on in steps of one second, and stops as soon as the player is dead.
  for (int second = 0; second < 120 && !Player().isPlayerDead(); ++second)
    Do(R"(drag "Button - Down" 0 0 1)");
  ASSERT_TRUE(Player().isPlayerDead()) << Shown();
  EXPECT_EQ(WindowOf(GameScene()), "GameEnded");

  Play(5);
  EXPECT_FALSE(Player().isPlayerDead());
  EXPECT_FALSE(Player().hasInWater());
  // A walk shows that the controls work again, not only that the flags are reset.
  WalkTo(PlayerPosition() + Vector3::Forward * 2);
}

TEST_F(InTheVillage, ThePlayerLeavesForTheMenuAndComesBack) {
  Press("Menu");
  Press("Main menu");
  FinishLoading();
  Press("Play");
  FinishLoading();
  Interact(GetPosition(Nearest(EObjectType::Plank)), 0.5);
  EXPECT_GT(Carried(EObjectType::Plank), 0) << Shown();
}

}  // namespace
