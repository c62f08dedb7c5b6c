#include <random>

#include "game_model/generated/game_context.h"
#include "io/files.h"
#include "saved_game.h"

namespace {

using Db::EObjectType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST_F(SavedGame, FallsBackOnTheBackupWhenItIsDamaged) {
  const GeneralState whole = NewGame(77);
  std::vector<Bytes> files{{}, Bytes(50), Bytes(5 << 20), BytesOf(whole)};
  files.back().pop_back();
  void (*const damages[])(GeneralState&) = {
      [](GeneralState& state) { state.Equipment.Uid.reset(); },
      [](GeneralState& state) { state.Inventory.Capacity = 1 << 30; },
      [](GeneralState& state) { state.ContainerItems.back().Index = 1 << 30; },
      [](GeneralState& state) { state.Skill.Experience.reset(); },
      [](GeneralState& state) { state.Loots.back().ObjectType = EObjectType{999}; },
      [](GeneralState& state) { state.Resources.back().ObjectType = EObjectType::Apple; },
      [](GeneralState& state) { state.Resources.back().Uid = state.Doors.front().Uid; },
  };
  for (const auto damage : damages) {
    GeneralState state = whole;
    state.PlayerAttributes.Coins = 1;
    damage(state);
    files.push_back(BytesOf(state));
  }

  io::WriteBytes(File("generalState.bak"), BytesOf(whole));
  for (const Bytes& file : files) {
    SCOPED_TRACE(&file - files.data());
    io::WriteBytes(File(), file);
    Restart();
    EXPECT_EQ(Lasting(Snapshot()), Lasting(whole));
    const auto troubles = TakeTroubles();
    ASSERT_THAT(troubles, testing::Not(IsEmpty()));
    EXPECT_THAT(troubles.back(), HasSubstr("damaged"));
    EXPECT_TRUE(io::ReadBytes(File("generalState.damaged")) == file);
  }

  std::filesystem::remove(File());  // as it was saved when the first note came
  io::WriteBytes(File("generalState.bak"), files.back());
  Restart();
  EXPECT_FALSE(World().isGameLoaded());
  EXPECT_EQ(Snapshot().Resources.size(), whole.Resources.size());
  EXPECT_THAT(TakeTroubles().back(), HasSubstr("damaged"));
}

TEST_F(SavedGame, NeverKeepsTheGameFromStartingHoweverItIsGarbled) {
  constexpr int Files = 10;
  const Bytes whole = BytesOf(NewGame(1));
  std::mt19937 random(1);
  for (int file = 0; file < Files; ++file) {
    Bytes garbled = whole;
    for (int change = 0; change < 3; ++change)
      garbled[random() % whole.size()] = static_cast<std::byte>(random());
    io::WriteBytes(File(), garbled);
    log_.lines.clear();
    Restart();
    EXPECT_THAT(log_.lines, Contains("[MainBootstrap] The game is running")) << file;
    TakeTroubles();
    Play(0.2);
    EXPECT_THAT(TakeTroubles(), IsEmpty()) << file;
  }
}

// A folder in a file's place fails as a full or read-only disk does, whoever runs the test.
TEST_F(SavedGame, OutlivesFilesThatCannotBeWrittenOrRenamed) {
  const Bytes whole = BytesOf(NewGame(77));
  io::WriteBytes(File(), Bytes(3));
  io::WriteBytes(File("generalState.bak"), whole);
  for (const char* name : {"generalState.damaged", "generalState.tmp"})
    std::filesystem::create_directory(File(name));
  Restart();
  EXPECT_EQ(Snapshot().PlayerAttributes.Coins, 77);
  TakeTroubles();

  for (const char* name : {"generalState.damaged", "generalState.tmp"}) {
    Play(5.2);
    EXPECT_THAT(TakeTroubles(), ElementsAre(HasSubstr("[GeneralStateDao]"))) << name;
    EXPECT_EQ(io::ReadBytes(File("generalState.bak")), whole);
    std::filesystem::remove(File(name));
  }
  Play(5.2);
  EXPECT_TRUE(io::FileExists(File()));
  EXPECT_EQ(io::ReadBytes(File("generalState.bak")), whole);
}

}  // namespace
