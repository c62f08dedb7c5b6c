/*
 * Checks lookups in the tables of the player's levels, skills, actions and rewards, each filled by
 * hand and without a device. The cases turn on the edges: empty tables, rows out of order,
 * repeated rows and keys that have no row. Some lookups answer a missing row with 0 or an empty
 * result, while skill values throw, and callers depend on that difference.
 */
#include <gtest/gtest.h>

#include "core/db/services/reward.h"
#include "core/db/tables/player.h"
#include "core/db/tables/progression.h"
#include "raises.h"

namespace {

using namespace Db::Player;

TEST(ExperienceLevels, FollowFromExperienceInWhateverOrderTheyAreListed) {
  Db::Player::Impls::ExperienceLevelBase table;
  EXPECT_EQ(table.MaxLevel(), 0);
  table.levels = {{3, 300}, {1, 100}, {2, 200}};
  EXPECT_EQ(table.MaxLevel(), 3);
  // Each level begins exactly at its experience: 99 is still below the 100 of level 1, 200 already
  // gives level 2, and 1000 stays at the highest level, 3.
  EXPECT_EQ(table.GetLevelByExperience(99), 0);
  EXPECT_EQ(table.GetLevelByExperience(200), 2);
  EXPECT_EQ(table.GetLevelByExperience(1000), 3);
  EXPECT_EQ(table.GetExperienceByLevel(1), 100);
  EXPECT_EQ(table.GetExperienceByLevel(4), 0);
}

TEST(SkillValues, CountFromTheFirstPoint) {
  Skill::Impls::SkillSettingsBase table;
  table.skills = {{Skill::ESkillName::Stamina, {5, 3}}};
  EXPECT_EQ(table.GetSkillValueByPoints(Skill::ESkillName::Stamina, 1), 5);
  EXPECT_EQ(table.GetSkillValueByPoints(Skill::ESkillName::Stamina, 2), 3);
  // Points count from 1, so the values {5, 3} answer for 1 and 2 only. Below and above that range
  // the lookup throws instead of taking the nearest value.
  for (const int points : {-1, 0, 3}) {
    EXPECT_THROW(table.GetSkillValueByPoints(Skill::ESkillName::Stamina, points),
                 types::ArgumentOutOfRangeError);
  }
  EXPECT_THAT([&] { table.GetSkillValueByPoints(Skill::ESkillName::Stealth, 1); },
              Raises("[SkillSettingsBase] No value for skillName Stealth"));
}

TEST(Deeds, WithoutARowAreWorthNothing) {
  Db::Player::Impls::ExperienceByActionBase actions;
  actions.experienceByActions = {{EPlayerAction::Craft, 5}, {EPlayerAction::Craft, 7}};
  // The first of two rows for the same action counts, so the result is 5, neither 7 nor the sum
  // 12.
  EXPECT_EQ(actions.GetExperienceByAction(EPlayerAction::Craft), 5);
  EXPECT_EQ(actions.GetExperienceByAction(EPlayerAction::Harvest), 0);
  EXPECT_FALSE(
      Db::Player::Impls::ExperienceByKillBase().GetExperienceByEnemyKill(Db::Ai::EEnemyType::ZombieSimple));
  EXPECT_FALSE(Attributes::Impls::PlayerAttributesBase().GetStaminaDecreaseByAction(EPlayerAction::Move));
}

TEST(Rewards, DifferByTheirKindsThoughTheirHashesAreEqual) {
  using Db::Reward::RewardVo;
  const RewardVo wood(Db::Reward::ERewardType::Object, Db::EObjectType::Wood, 3);
  const RewardVo stone(Db::Reward::ERewardType::Object, Db::EObjectType::Stone, 3);
  EXPECT_NE(wood, stone);
  // Equal hashes are allowed for unequal rewards, as hashed containers tell them apart with ==.
  // What must hold is the reverse: equal rewards need equal hashes.
  EXPECT_EQ(std::hash<RewardVo>()(wood), std::hash<RewardVo>()(stone));
  EXPECT_EQ(wood.ToString(), "RewardType: Object, ObjectType: Wood, Amount: 3");
}

TEST(ProgressionTables, TellWhatTheyHold) {
  SimplePlayerXpProgressionVo progression;
  progression.playerXpProgressions = {{1, 100}, {2, 250}};
  EXPECT_EQ(progression.ToString(), "PlayerLevel: 1, XpToNextLevel: 100, PlayerLevel: 2, XpToNextLevel: 250");
  EXPECT_EQ(SimplePlayerGameRewardVo().ToString(),
            "XpForFollowersCoeffs: A: 0, B: 0, C: 0, XpForEliminationsCoeffs: A: 0, B: 0, C: 0, "
            "CoinsPerCapturedFollower: 0, CoinsPerElimination: 0");
}

}  // namespace
