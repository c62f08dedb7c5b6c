/*
 * Checks how deeds become experience, experience becomes levels and points, and points become
 * skills that raise attributes. The fixture replaces the tables with small ones whose sums are
 * easy to follow; a test then sends requests and steps. The progress is kept in one skill entity
 * of the player, while the effects are read from his body and his game entity. Tables that a test
 * changes further are set before the rules are composed or the calculator is asked.
 */
#include "core/db/tables/bonus.h"
#include "core/db/tables/progression.h"
#include "core/signals/game.h"
#include "game_model/generated/basic_stealth_component.h"
#include "game_model/generated/game_entity.h"
#include "survival/deed_reports.h"
#include "survival/generated/experience_component.h"
#include "survival/generated/level_component.h"
#include "survival/generated/skill_context.h"
#include "survival/generated/skill_points_component.h"
#include "survival/generated/strength_skill_points_component.h"
#include "survival/skill_requests.h"
#include "survival/skills/player_level_calculator.h"
#include "survival_test.h"

namespace {

using namespace Ecs::PlayerAction::PlayerActionExtensions;
using namespace Ecs::SkillAction::SkillActionExtensions;
using namespace Survival;
using Db::Player::Skill::ESkillName;
using Ecs::AttributeAction::ChangeStamina;
using Game::Signals::SignalPlayerLevelUp;

class ProgressTest : public SurvivalTest {
 protected:
  ProgressTest() {
    // Pairs of a level and the experience at which it begins.
    Table<Db::Player::Impls::ExperienceLevelBase>().levels = {{1, 0}, {2, 200}, {3, 400}};
    // The values of a skill add up point by point, and their number limits how many points count:
    // two points of strength give 3 + 2 = 5.
    Table<Db::Player::Skill::Impls::SkillSettingsBase>().skills = {{ESkillName::Strength, {3, 2}},
                                                                   {ESkillName::Stamina, {20}},
                                                                   {ESkillName::Vitality, {0.5f}},
                                                                   {ESkillName::Stealth, {4, 1}}};
  }

  SkillActionContext& Requests() { return contexts().skillAction(); }
  SkillEntity& Progress() { return *contexts().skill().playerEntity(); }
  int Experience() { return Progress().experience().Value; }
  int Level() { return Progress().level().Value; }
  int Points() { return Progress().skillPoints().Value; }
};

TEST_F(ProgressTest, DeedsEarnExperienceInTheirOwnFrame) {
  using Db::Ai::EEnemyType;
  Start();
  PlayerActionContext& deeds = contexts().playerAction();
  // Pairs of a report and what it earns. The flag on a kill raises it from 20 to 30, but an enemy
  // type that is not in the table earns nothing even with it.
  const std::pair<std::function<void()>, int> cases[] = {
      {[&] { CreateCollectItem(deeds, Uid::Empty); }, 1},
      {[&] { CreateConsumeFood(deeds, Uid::Empty); }, 2},
      {[&] { CreateHarvest(deeds, Db::EObjectType::Plank); }, 3},
      {[&] { CreateCraftItem(deeds, Db::EObjectType::Plank); }, 5},
      {[&] { CreateEnemyKill(deeds, EEnemyType::ZombieSimple, false); }, 20},
      {[&] { CreateEnemyKill(deeds, EEnemyType::ZombieSimple, true); }, 30},
      {[&] { CreateEnemyKill(deeds, EEnemyType{99}, true); }, 0},
      {[&] { CreateMove(deeds); }, 0},
  };
  // Measures the difference around a single step, because the total grows from case to case.
  for (const auto& [report, worth] : cases) {
    const int before = Experience();
    report();
    Step();
    EXPECT_EQ(Experience() - before, worth);
  }
}

TEST_F(ProgressTest, OnlyGainsAreScaledAndLevelsAndPointsFollowBothWays) {
  Table<Db::Bonus::Impls::BonusBase>().settings.ExperienceCoefficient = 2.5f;
  Compose();
  // Recording begins before the start, since the start itself already signals level 1.
  const auto& levelUps = Record<SignalPlayerLevelUp>();
  Start();
  EXPECT_EQ(Points(), 1);

  // (3 + 160) * 2.5 = 407.5, which becomes 407 in whole points. That passes both 200 and 400, so
  // two levels bring two points on top of the first.
  ChangeExperience(Requests(), Uid::Empty, 3);
  ChangeExperience(Requests(), Uid::Empty, 160);
  Step();
  EXPECT_EQ(Experience(), 407);
  EXPECT_EQ(Points(), 3);
  // The loss is not scaled: 407 - 10 = 397, not 382. It falls below 400 and takes the level and
  // its point back.
  ChangeExperience(Requests(), PlayerUid(), -10);
  Step();
  EXPECT_EQ(Experience(), 397);
  EXPECT_EQ(Level(), 2);
  EXPECT_EQ(Points(), 2);
  // The jump from 1 to 3 gives one signal with the level reached, and the fall to 2 gives none.
  EXPECT_THAT(levelUps, testing::ElementsAre(testing::Field(&SignalPlayerLevelUp::Level, 1),
                                             testing::Field(&SignalPlayerLevelUp::Level, 3)));
}

TEST_F(ProgressTest, PointsRaiseSkillsAsFarAsTheirValuesReach) {
  Start();
  // The table has two values for strength, so the third request is refused.
  for (int point = 0; point < 3; ++point) IncrementStrengthSkill(Requests());
  IncrementStaminaSkill(Requests());
  IncrementVitalitySkill(Requests());
  IncrementStealthSkill(Requests());
  Step();
  EXPECT_EQ(Progress().strengthSkillPoints().Value, 2);
  // Five raises are charged and the refused one is not. The balance is not held at 0 and ends at
  // -4.
  EXPECT_EQ(Points(), 1 - 5);
  EXPECT_EQ(Of(Strength.value), 5);
  EXPECT_EQ(Of(Strength.permanentMax), 5);
  EXPECT_EQ(Of(Stamina.permanentMax), 120);
  // The skill lifts the permanent maximum of stamina but leaves the active one where it was.
  EXPECT_EQ(Of(Stamina.activeMax), 100);
  EXPECT_EQ(Of(Vitality.value), 0.5f);
  EXPECT_EQ(Player().basicStealth().Value, 4);
}

TEST_F(ProgressTest, ALoadedPlayerKeepsLevelPointsAndSkillsAndCanSpendMore) {
  Compose();
  LoadBody(100, 115, 100);
  // The saved level of 0 is deliberately at odds with the 450 experience: the level is worked out
  // anew as 3, without a signal and without new points.
  SkillEntity* const saved = contexts().skill().CreateEntity();
  saved->AddUid(Uid(777));
  saved->AddExperience(450);
  saved->AddSkillPoints(1);
  saved->AddStrengthSkillPoints(1);
  saved->AddStaminaSkillPoints(4);
  saved->AddVitalitySkillPoints(1);
  saved->AddStealthSkillPoints(2);
  saved->isPlayer(true);
  saved->isLoaded(true);
  saved->AddLevel(0);
  const auto& levelUps = Record<SignalPlayerLevelUp>();
  Start();
  // A change of 0 makes the bounds apply once more. The 115 survives only if the active maximum
  // was raised to 120 first. Four saved points still give just 20, as the table has a single
  // value.
  ChangeStamina(Changes(), PlayerUid(), 0);
  Step();
  EXPECT_EQ(Level(), 3);
  EXPECT_EQ(Points(), 1);
  EXPECT_TRUE(levelUps.empty());
  EXPECT_EQ(Of(Stamina.activeMax), 120);
  EXPECT_EQ(Of(Stamina.value), 115);
  EXPECT_EQ(Of(Vitality.value), 0.5f);
  EXPECT_EQ(Player().basicStealth().Value, 5);

  // The raise builds on the saved point: 3 is already there and the second value adds 2.
  IncrementStrengthSkill(Requests());
  Step();
  EXPECT_EQ(Of(Strength.value), 5);
}

// Here a row holds the experience at which its level ends: 100 is already level 2 and 300 level 3.
// Beyond the last row the level stays at 4. At 150 the progress is (150 - 100) / (300 - 100) =
// 0.25.
TEST_F(ProgressTest, TheCalculatorTellsLevelAndProgress) {
  auto& rows = Table<Db::Player::Impls::PlayerXpProgressionVo>().playerXpProgressions;
  rows = {{1, 100}, {2, 300}, {3, 301}, {4, 402}};
  const auto& calculator = Project().Resolve<Game::Models::Player::IPlayerLevelCalculator>();
  const std::tuple<int, int, float> cases[] = {{0, 1, 0},   {100, 2, 0}, {150, 2, 0.25f},
                                               {299, 2, 0}, {300, 3, 0}, {551, 4, 0.5f}};
  for (const auto& [xp, level, progress] : cases) {
    EXPECT_EQ(calculator.CalcCurrentPlayerLevelByXp(xp), level) << xp;
    EXPECT_EQ(calculator.CalcPlayerLevelProgress(xp), progress) << xp;
  }
  // The calculator reads the table at the time of the call, so emptying it now is noticed, and
  // without rows it throws instead of guessing a level.
  rows.clear();
  EXPECT_THROW(calculator.CalcCurrentPlayerLevelByXp(0), types::ArgumentOutOfRangeError);
}

}  // namespace
