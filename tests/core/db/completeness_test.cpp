/*
 * Asks the shipped tables for every key that can occur, such as each hour, each clothing row or
 * each value of an enum, and fails where a table has no answer. Each test loads its tables by
 * folder through the AllContent fixture and goes through their own lookup methods, so missing rows
 * show up as exceptions or empty results.
 */
#include <gtest/gtest.h>

#include "all_content.h"
#include "core/db/tables/environment.h"
#include "core/db/tables/player.h"
#include "core/db/tables/presentation.h"
#include "core/db/tables/progression.h"

namespace {

TEST_F(AllContent, KnowsTheTemperatureOfEveryHour) {
  const auto hours = Load<Db::Environment::Impls::DayHourDegreesBase>("Game/Environment");
  const auto temperatures = Load<Db::Environment::Impls::TemperatureBase>("Game/Environment");
  for (int hour = 0; hour < 24; ++hour) {
    // Chains two tables: the hour gives degrees and the degrees give a temperature. A missing hour
    // and a gap between the temperature ranges both fail here, and the hour is printed.
    EXPECT_NO_THROW(temperatures->GetTemperatureByDegrees(hours->GetDegreesByDayHour(hour))) << hour;
  }
  const auto clothes = Load<Db::Environment::Impls::ClothingTemperatureBase>("Game/Environment");
  for (const auto& clothing : clothes->clothes) {
    // The keys come from the table's own rows, and a type without a row would give an empty result
    // and not an exception. What can fail here is reading the value of a row.
    EXPECT_NO_THROW(clothes->GetClothingTemperature(clothing.clothingObjectType));
  }
  for (const auto& debuff :
       Load<Db::Environment::Impls::TemperatureDebuffBase>("Game/Environment")->Debuffs()) {
    EXPECT_NO_THROW(debuff.BaseTemperatureValue()) << debuff.id;
  }
}

TEST_F(AllContent, StartsThePlayerAtLevelOne) {
  EXPECT_EQ(Load<Db::Player::Impls::ExperienceLevelBase>("Game/Player")->GetLevelByExperience(0), 1);
}

// A player may spend the point of every level on one skill.
TEST_F(AllContent, HasAValueForEverySkillPoint) {
  const int points = Load<Db::Player::Impls::ExperienceLevelBase>("Game/Player")->MaxLevel();
  const auto skills = Load<Db::Player::Skill::Impls::SkillSettingsBase>("Game/Player");
  // The values come from the enum itself, so a skill added later is checked without a change here.
  for (const auto skill : types::EnumValues<Db::Player::Skill::ESkillName>()) {
    EXPECT_NO_THROW(skills->GetSkillValueByPoints(skill, points)) << types::EnumName(skill);
  }
}

TEST_F(AllContent, LetsASwimmerBreatheWhereRisingEnds) {
  // The comparison is strict: a border equal to the submergence limit of the underwater oxygen
  // setting fails too.
  EXPECT_LT(Load<Db::Player::Impls::SwimmingSettingsBase>("Game/Player")->SubmergenceBorder(),
            Load<Db::Player::Attributes::Impls::PlayerAttributesBase>("Game/Player")
                ->OxygenSettings()
                .changeOxygenUnderWaterPerSecond.maxSubmergence);
}

TEST_F(AllContent, HasNoisesIconsSoundsAndPatternsForAllTypes) {
  const auto noises = Load<Db::Noise::Impls::NoiseSettingsBase>("Game/Environment");
  for (const auto noise : types::EnumValues<Db::Noise::ENoiseType>())
    EXPECT_NO_THROW(noises->GetNoise(noise));

  const auto icons = Load<Db::Icons::Impls::InteractingIconBase>("Game/Presentation");
  for (const auto type : types::EnumValues<Db::Icons::InteractType>()) {
    // None needs no icon. The other loops skip nothing, so there each value of the enum needs an
    // entry.
    if (type == Db::Icons::InteractType::None) continue;
    EXPECT_NO_THROW(icons->Get(type));
  }
  const auto structures = Load<Db::Icons::Impls::PrimitiveStructureIconBase>("Game/Presentation");
  for (const auto structure : types::EnumValues<Db::Building::EPrimitiveStructureType>()) {
    EXPECT_NO_THROW(structures->Get(structure));
  }

  const auto footsteps = Load<Db::Sound::Impls::FootstepSoundBase>("Game/Presentation");
  const auto player = Load<Db::Sound::Impls::PlayerSoundBase>("Game/Presentation");
  for (const auto surface : types::EnumValues<Db::ESurfaceType>()) {
    // The clip getters are judged by their result, so a surface without a clip fails even when
    // nothing is thrown.
    EXPECT_TRUE(footsteps->GetRandomPlayerStepClip(surface)) << types::EnumName(surface);
    EXPECT_TRUE(footsteps->GetRandomZombieStepClip(surface)) << types::EnumName(surface);
    EXPECT_TRUE(player->GetRandomLand(surface)) << types::EnumName(surface);
  }

  const auto logs = Load<Db::GameLog::Impls::GameLogsBaseScriptable>("Game/Presentation");
  for (const auto type : types::EnumValues<Db::GameLog::GameLogType>()) {
    EXPECT_NO_THROW(logs->GetPatternByLogType(type));
  }
}

}  // namespace
