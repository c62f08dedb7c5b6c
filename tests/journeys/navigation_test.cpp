/*
 * Checks where the village's ground can be walked on. An agent is put down at the player's
 * position, PathExists tells whether it can reach spawn points and houses, and SamplePosition
 * tells whether there is ground within a small radius of a point. Begin has to come before Walker,
 * which reads the position of the player.
 */
#include "engine/navigation/nav_mesh_agent.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "played_game.h"
#include "world/game_entities.h"
#include "world/location_places.h"
#include "world/path_exists.h"

namespace {

using engine::NavMesh::SamplePosition;
using types::Vector3;

struct VillageGround : PlayedGame {
  // At the player's feet.
  engine::NavMeshAgent& Walker() {
    const auto object = engine::SceneObject::Create("Walker");
    object->position(Player().position().Value);
    return object->Add<engine::NavMeshAgent>();
  }

  template <class Component>
  std::vector<Component*> All() {
    return device_->scenes().FindAll<Component>();
  }

  engine::NavMeshPath path;
};

TEST_F(VillageGround, LeadsToEveryEnemyPointAroundTreesAndOverLoot) {
  Begin();
  engine::NavMeshAgent& walker = Walker();
  for (const auto* place : All<Game::Location::Spawn::EnemySpawnPointPlace>()) {
    SCOPED_TRACE(place->object().name());
    EXPECT_TRUE(SamplePosition(place->object().position(), 0.2f));
    EXPECT_TRUE(PathExists(walker, place->object().position(), path));
  }

  // has_value adds 1 for loot with ground within 0.25 of it and 0 for the rest, so at least 21
  // pieces must lie free.
  int freeLoot = 0;
  for (const GameEntity* loot : World().GetGroup(GameMatcher::Loot()))
    freeLoot += SamplePosition(GetPosition(*loot), 0.25f).has_value();
  EXPECT_GT(freeLoot, 20);
  for (const GameEntity* resource : World().GetGroup(GameMatcher::Resource()))
    EXPECT_FALSE(SamplePosition(GetPosition(*resource), 0.2f)) << GetPosition(*resource).ToString();
}

TEST_F(VillageGround, LeadsIntoEveryHouseOnlyWhileItsDoorIsOpen) {
  Begin();
  engine::NavMeshAgent& walker = Walker();
  const auto houses = All<Game::Location::HousePlace>();
  ASSERT_EQ(houses.size(), 7u);
  // Closed comes twice, so a door that was shut again must bar the way as well as one not yet
  // opened. Play gives the change time to take effect before the paths are asked for.
  for (const bool open : {false, true, false}) {
    for (GameEntity* door : World().GetGroup(GameMatcher::Door())) door->isOpened(open);
    Play(1.2);
    for (const auto* house : houses) {
      EXPECT_EQ(PathExists(walker, house->object().position() + Vector3::Up / 2, path), open)
          << house->object().name();
    }
  }
}

}  // namespace
