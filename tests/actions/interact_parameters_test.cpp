/*
 * Checks which differences make two interaction offers unequal, since each kind of parameters
 * compares its own selection of fields.
 */
#include "actions/interact_parameters.h"

#include <gtest/gtest.h>

namespace {

using namespace Ecs::Utils;
using Db::EObjectType;
using Db::Icons::InteractType;
using enum EObjectType;

TEST(InteractParameters, AreEqualByWhatTheyAreAbout) {
  const Uid one(1);
  const auto loot = [](Uid uid, EObjectType type, bool success = true) {
    return InfoOf(InteractType::Loot, LootInteractParameters(uid, type), success);
  };
  EXPECT_EQ(loot(one, Plank), loot(one, Plank));
  // Equal offers must also hash alike, or hashed lookups would miss them.
  EXPECT_EQ(loot(one, Plank).Hash(), loot(one, Plank).Hash());
  EXPECT_NE(loot(one, Plank), loot(Uid(2), Plank));
  EXPECT_NE(loot(one, Plank), loot(one, Stone));
  EXPECT_NE(loot(one, Plank), loot(one, Plank, false));
  // Uid and object type agree here, so only the kind of parameters differs.
  EXPECT_FALSE(LootInteractParameters(one, Plank).Equals(StationInteractParameters(one, Plank)));
  // Whether the door is open does not count, nor does the noise source's object type below, but
  // shares of durability do.
  EXPECT_TRUE(DoorInteractParameters(one, true).Equals(DoorInteractParameters(one, false)));
  EXPECT_TRUE(NoiseInteractParameters(one, Plank).Equals(NoiseInteractParameters(one, Stone)));
  EXPECT_FALSE(
      ResourceInteractParameters(one, Tree, Axe, 1).Equals(ResourceInteractParameters(one, Tree, Axe, 0.5f)));
  EXPECT_FALSE(WeaponInteractParameters(0, Ak47, 1).Equals(WeaponInteractParameters(0.5f, Ak47, 1)));
}

}  // namespace
