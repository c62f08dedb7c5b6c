/*
 * Checks how loot is spread over the places of a location when the game starts. The tests change
 * the tables and add places to the view before Start, because the loot is laid out during it, and
 * then look at the loot entities and the logged errors.
 */
#include <set>

#include "core/db/tables/containers.h"
#include "core/db/tables/location.h"
#include "game_model/generated/position_component.h"
#include "location_test.h"

namespace {

using namespace Game::Location;
using namespace Game::Models::Location;
using namespace Db::Location::Impls;
using Db::EObjectType;

struct LootCase {
  int freeLootCount;
  std::size_t filled;
};

class FreeLoot : public LocationTest, public testing::WithParamInterface<LootCase> {};

TEST_P(FreeLoot, LiesOnDifferentPlaces) {
  Table<LocationSettingsBase>().values.at(0).freeLootCount = GetParam().freeLootCount;
  // Ten places at x = 0 to 9, so x alone tells which place a piece of loot lies on. A second piece
  // on the same place makes the insert below fail.
  for (float x = 0; x < 10; ++x) view_->lootPlaces.push_back(AddPlace<LootPlace>({x, 0, 0}));
  Start();
  std::set<float> places;
  for (const GameEntity* loot : All(GameMatcher::Loot()))
    EXPECT_TRUE(places.insert(loot->position().Value.x).second);
  EXPECT_EQ(places.size(), GetParam().filled);
}

// A count of 3 fills 3 places, 20 is cut to the 10 there are, and 0 sets no limit and fills all
// 10.
INSTANTIATE_TEST_SUITE_P(Counts, FreeLoot,
                         testing::Values(LootCase{3, 3}, LootCase{20, 10}, LootCase{0, 10}));

TEST_F(LocationTest, SetUpTellsOfLootThatIsNoItemAndOfPlacesWithoutLoot) {
  Table<LootBase>().lootVos = {{EResourceType::Food, EObjectType::Apple, 1}};
  for (const EResourceType kind : {EResourceType::Food, EResourceType::Book}) {
    view_->lootPlaces.push_back(AddPlace<LootPlace>());
    view_->lootPlaces.back()->resourceType = kind;
  }
  Start();
  // The apple is laid out in spite of the complaint about its kind; the place for books stays
  // empty.
  EXPECT_EQ(All(GameMatcher::Loot()).size(), 1u);
  EXPECT_THAT(TakeErrors(),
              testing::UnorderedElementsAre(
                  "[GenerateLootOnLocationSystem] Apple is Consumable, loot should be only Item",
                  "[GenerateLootOnLocationSystem] No loot for a place of Book"));
}

}  // namespace
