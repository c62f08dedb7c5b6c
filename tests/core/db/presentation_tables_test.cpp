/*
 * Checks the tables of sounds, icons and log patterns with assets made in memory instead of loaded
 * ones. Sound tables pick a clip at random from the list that belongs to a surface or an enemy, so
 * the tests draw often or give a list of one clip. Icons and patterns are looked up by type, and a
 * type without an entry throws. For sounds a missing row or an empty list gives no clip instead.
 */
#include <gtest/gtest.h>

#include <set>

#include "core/db/tables/presentation.h"
#include "engine/device/device.h"
#include "raises.h"

namespace {

using Db::ESurfaceType;
using Db::Icons::InteractType;

// Assets compare by pointer in these tests; the name only tells them apart when it is read back.
template <class T>
std::shared_ptr<T> Make(std::string name) {
  auto asset = std::make_shared<T>();
  asset->name(std::move(name));
  return asset;
}

class Sounds : public testing::Test {
 protected:
  engine::Device device_;
  std::shared_ptr<engine::AudioClip> first_ = Make<engine::AudioClip>("First");
  std::shared_ptr<engine::AudioClip> second_ = Make<engine::AudioClip>("Second");
};

TEST_F(Sounds, OfFootstepsComeFromTheListOfTheirSurface) {
  Db::Sound::Impls::FootstepSoundBase table;
  table.playerFootsteps = {{ESurfaceType::Sand, {first_, second_}}};
  table.zombieFootsteps = {{ESurfaceType::Sand, {first_}}, {ESurfaceType::Sand, {second_}}};
  std::set<std::shared_ptr<engine::AudioClip>> heard;
  // With even chances, 50 draws miss one of the two clips about twice in 10^15 runs, so both are
  // expected to be heard.
  for (int i = 0; i < 50; ++i) heard.insert(table.GetRandomPlayerStepClip(ESurfaceType::Sand));
  EXPECT_EQ(heard, (std::set{first_, second_}));
  EXPECT_FALSE(table.GetRandomPlayerStepClip(ESurfaceType::Wood));
  // The repeated row for Sand is found only when a zombie step is asked for; the player's lookups
  // above worked in spite of it.
  EXPECT_THROW(table.GetRandomZombieStepClip(ESurfaceType::Sand), types::DuplicateKeyError);
  table.zombieFootsteps = {{ESurfaceType::Sand, {}}};
  // A surface listed without clips is refused already on loading, unlike a surface that is not
  // listed, which just has no sound.
  EXPECT_THROW(table.OnLoaded(), types::ArgumentError);
}

TEST_F(Sounds, OfEnemiesAreAsLoudAsTheirGroup) {
  // The type is left at its default, which the lookups below find as ZombieSimple.
  Db::Sound::ZombieSound zombie;
  zombie.calm = {0.5f, {first_}};
  zombie.death.volume = 1;
  Db::Sound::Impls::ZombieSoundBase table;
  table.sounds = {zombie};
  const auto calm = table.GetRandomCalm(Db::Ai::EEnemyType::ZombieSimple);
  EXPECT_EQ(calm.clip, first_);
  EXPECT_EQ(calm.volume, 0.5f);
  const auto silent = table.GetRandomDeath(Db::Ai::EEnemyType::ZombieSimple);
  EXPECT_FALSE(silent.clip);
  // A group without clips reports volume 0, although its own volume was set to 1.
  EXPECT_EQ(silent.volume, 0);
  EXPECT_FALSE(table.GetRandomCalm(Db::Ai::EEnemyType::ZombieSimple2).clip);
}

TEST(InteractingIcons, BelongToTheWholeType) {
  Db::Icons::Impls::InteractingIconBase table;
  // InteractType is a set of flags. The combined value has to match an entry as a whole: the icon
  // for Loot alone does not serve for Loot and Door together.
  const auto both =
      static_cast<InteractType>(static_cast<int>(InteractType::Loot) | static_cast<int>(InteractType::Door));
  table.interactingIcons = {{InteractType::Loot, Make<engine::Sprite>("Hand")}};
  EXPECT_EQ(table.Get(InteractType::Loot)->name(), "Hand");
  EXPECT_FALSE(table.GetAimable(InteractType::Loot));
  EXPECT_THAT([&] { table.Get(both); },
              Raises("[InteractingIconBase] No icon for interact type: Loot, Door"));
}

TEST(Patterns, AreAskedForByTypeAlone) {
  using enum Db::GameLog::GameLogType;
  Db::GameLog::Impls::GameLogsBaseScriptable table;
  table.gameLogs = {{DealDamage, "-{0} HP", false, ""}};
  EXPECT_EQ(table.GetPatternByLogType(DealDamage).Pattern, "-{0} HP");
  EXPECT_THAT([&] { table.GetPatternByLogType(ToolRequired); },
              Raises<types::ArgumentError>("Pattern for game log type ToolRequired does not exist"));
}

}  // namespace
