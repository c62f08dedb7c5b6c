/*
 * Replaces fsync and rename for the whole test program and checks how the game keeps its save
 * through damage, refused writes and restarts. While a Disk exists, both functions hand their
 * calls to it to be recorded or refused; otherwise they go straight to the kernel. The tests put
 * bytes in the save's place, restart, and compare the state, the troubles told and the files left.
 */
#include <fcntl.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <random>

#include "game_model/generated/game_context.h"
#include "io/files.h"
#include "saved_game.h"
#include "survival/generated/attribute_context.h"

namespace {

// Hears, as long as it exists, what this program asks of the disk: its calls come here in place of the
// library.
struct Disk {
  // Only one may live at a time: a second would take over the calls, and its end would leave the
  // first one deaf.
  Disk() { listening = this; }
  ~Disk() { listening = nullptr; }

  int Call(const char* action, const std::filesystem::path& file, auto... call) {
    const std::string name = file.filename();
    calls.push_back(std::string(action) + " " + name);
    // Asks the kernel directly, since the library's names lead back to the functions below and
    // would recurse without end. A refused call has been recorded by now too.
    if (name != locked) return static_cast<int>(syscall(call...));
    errno = EACCES;
    return -1;
  }

  std::vector<std::string> calls;
  // A file with which nothing can be done.
  std::string locked;

  static inline Disk* listening = nullptr;
};

}  // namespace

extern "C" int fsync(int number) {
  if (!Disk::listening) return static_cast<int>(syscall(SYS_fsync, number));
  // A descriptor carries no name, so the link that Linux keeps for it gives the path.
  const auto file = std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(number));
  return Disk::listening->Call("sync", file, SYS_fsync, number);
}
extern "C" int rename(const char* from, const char* to) noexcept {
  if (!Disk::listening) return static_cast<int>(syscall(SYS_renameat2, AT_FDCWD, from, AT_FDCWD, to, 0));
  // The name recorded and checked is the old one, so locking a file stops it from being moved
  // away, not another from taking its name.
  return Disk::listening->Call("rename", from, SYS_renameat2, AT_FDCWD, from, AT_FDCWD, to, 0);
}

namespace {

using Db::EObjectType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST_F(SavedGame, FallsBackOnTheBackupWhenItIsDamaged) {
  const GeneralState whole = NewGame(77);
  std::vector<Bytes> files{{}, Bytes(50), Bytes(600 << 10), BytesOf(whole)};
  // Cut short by one byte; the files before it are empty, 50 bytes and 614,400 bytes long.
  files.back().pop_back();
  void (*const damages[])(GeneralState&) = {
      [](GeneralState& state) { state.Equipment.Uid.reset(); },
      [](GeneralState& state) { state.Inventory.Capacity = 1 << 30; },
      [](GeneralState& state) { state.ContainerItems.back().Index = 1 << 30; },
      [](GeneralState& state) { state.Skill.Experience.reset(); },
      [](GeneralState& state) { state.Skill.SkillPoints = std::numeric_limits<int>::min(); },
      [](GeneralState& state) { state.Skill.StrengthSkillPoints = 1 << 30; },
      [](GeneralState& state) { state.Loots.back().ObjectType = EObjectType{999}; },
      [](GeneralState& state) { state.Resources.back().ObjectType = EObjectType::Apple; },
      [](GeneralState& state) { state.Resources.back().Uid = state.Doors.front().Uid; },
  };
  for (const auto damage : damages) {
    GeneralState state = whole;
    // Marks the damaged state, so that loading it by mistake cannot pass for loading the backup,
    // which has 77 coins.
    state.PlayerAttributes.Coins = 1;
    damage(state);
    files.push_back(BytesOf(state));
  }

  io::WriteBytes(File("generalState.bak"), BytesOf(whole));
  for (const Bytes& file : files) {
    const auto before = &file - files.data();
    SCOPED_TRACE(before);
    io::WriteBytes(File(), file);
    Restart();
    EXPECT_EQ(Lasting(Snapshot()), Lasting(whole));
    const auto troubles = TakeTroubles();
    ASSERT_THAT(troubles, testing::Not(IsEmpty()));
    EXPECT_THAT(troubles.back(), HasSubstr("damaged"));
    // The file at index 0 is kept under the plain name, the one at index 1 as damaged2, and so on,
    // so no copy overwrites an earlier one.
    const std::string number = before > 0 ? std::to_string(before + 1) : "";
    EXPECT_TRUE(io::ReadBytes(File(("generalState.damaged" + number).c_str())) == file);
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
    // The restart may tell of the damage; only what comes after it must be quiet.
    TakeTroubles();
    Play(0.2);
    EXPECT_THAT(TakeTroubles(), IsEmpty()) << file;
  }
}

TEST_F(SavedGame, KeepsTheLastSaveWhenNoLoadWouldTakeTheNext) {
  Restart();
  Save();
  const Bytes saved = io::ReadBytes(File());
  All().attribute().playerEntity()->ReplaceOxygen(std::numeric_limits<float>::quiet_NaN());
  BeginSave();
  EXPECT_FALSE(Dao().SaveInProgress());
  EXPECT_THAT(TakeTroubles(), ElementsAre(testing::ContainsRegex("not saved: .*Oxygen: NaN")));
  EXPECT_EQ(io::ReadBytes(File()), saved);
}

// A folder in a file's place fails as a full or read-only disk does, whoever runs the test.
TEST_F(SavedGame, OutlivesFilesThatCannotBeWrittenOrRenamed) {
  const Bytes whole = BytesOf(NewGame(77));
  io::WriteBytes(File(), Bytes(3));
  io::WriteBytes(File("generalState.bak"), whole);
  std::filesystem::create_directory(File("generalState.tmp"));
  Disk disk;
  disk.locked = "generalState";
  Restart();
  EXPECT_EQ(Snapshot().PlayerAttributes.Coins, 77);
  TakeTroubles();

  const auto expectFailure = [&] {
    Play(5.2);
    EXPECT_THAT(TakeTroubles(), ElementsAre(HasSubstr("[GeneralStateDao]")));
    EXPECT_EQ(io::ReadBytes(File("generalState.bak")), whole);
  };
  expectFailure();
  // The save can be moved again, but the folder still stands in the way of the temporary file.
  disk.locked.clear();
  expectFailure();
  std::filesystem::remove(File("generalState.tmp"));
  Play(5.2);
  EXPECT_TRUE(io::FileExists(File()));
  EXPECT_EQ(io::ReadBytes(File("generalState.bak")), whole);
}

TEST_F(SavedGame, FollowsNoLinkThatHasComeWithItsFolder) {
  io::WriteText(File("letter"), "Dear all");
  // The target is relative to the link's folder, so writing through the link would spoil the
  // letter.
  std::filesystem::create_symlink("letter", File("generalState.tmp"));
  Restart();
  Save();
  EXPECT_EQ(io::ReadText(File("letter")), "Dear all");
}

TEST_F(SavedGame, IsOnTheDiskBeforeItTakesTheNameOfTheLast) {
  Restart();
  Save();
  // Listens only to the second save, when there is a last one to move aside. The new bytes must be
  // synced before they take its name, and the folder after that, or a power cut could lose the
  // change.
  Disk disk;
  Save();
  EXPECT_THAT(disk.calls,
              ElementsAre("rename generalState", "sync generalState.tmp", "rename generalState.tmp",
                          "sync " + folder_.path().filename().string()));
}

}  // namespace
