/*
 * Runs the persistent and the in-memory preference managers through the same checks, then covers
 * the points where the persistent one is stricter. The persistent manager works on the store of
 * the device, so tests can plant raw entries there and read them through the manager. The match
 * mode service is set on top of it to show what happens with unusable entries. The last test kills
 * a child process in the middle of a save and reads its folder again in the parent.
 */
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>

#include "core/models/match_mode_service.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "engine/device/device.h"
#include "engine/device/prefs.h"
#include "temporary_folder.h"
#include "types/errors.h"

namespace {

using namespace MvUtils::PlayerPrefs;
using Core::Models::MatchMode::EMatchMode;
using Core::Models::MatchMode::Impl::MatchModeService;
using MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager;
using MvUtils::PlayerPrefs::Impl::PersistancePlayerPrefsManager;

struct PlayerPrefsManagers : testing::Test {
  engine::Device device;
  PersistancePlayerPrefsManager persistent;
  InMemoryPlayerPrefsManager inMemory;
  // Takes the addresses of both managers, so the fixture must stay where it was built.
  IPlayerPrefsManager* managers[2] = {&persistent, &inMemory};

  template <class T>
  void ExpectKept(const T& value, const T& other) {
    for (IPlayerPrefsManager* manager : managers) {
      // Storing another value first shows that the second call overwrites, and after the deletion
      // that same value serves as the fallback.
      manager->SetValue("key", other);
      manager->SetValue("key", value);
      EXPECT_EQ(manager->GetValue<T>("key"), value);
      EXPECT_EQ(manager->GetValue<T>("key", other), value);
      manager->DeleteKey("key");
      EXPECT_EQ(manager->GetValue<T>("key", other), other);
    }
  }
};

TEST_F(PlayerPrefsManagers, KeepEachTypeOfValue) {
  ExpectKept(false, true);
  ExpectKept(-7, 5);
  ExpectKept(0.1f, 1.0f);
  // Too large for 32 bits, so a store that narrowed it would be noticed.
  ExpectKept(std::int64_t{1'700'000'000'000}, std::int64_t{1});
  ExpectKept(std::string("text"), std::string());
  for (IPlayerPrefsManager* manager : managers) {
    manager->SetValue(Value(PlayerPrefsKeys::SoundFxOn), true);
    EXPECT_TRUE(manager->HasKey("soundfxon"));
    manager->DeleteAll();
    EXPECT_FALSE(manager->HasKey("soundfxon"));
  }
  // Without a fallback a missing key gives zero here, whereas the persistent manager throws.
  EXPECT_EQ(inMemory.GetValue<int>("unknown"), 0);
}

TEST_F(PlayerPrefsManagers, PersistentOnesRefuseWhatTheStoreDoesNotKnow) {
  const auto errorOf = [](auto action) -> std::string {
    try {
      action();
    } catch (const types::ArgumentError& error) {
      return error.what();
    }
    // An empty text means that no ArgumentError came.
    return "";
  };
  EXPECT_EQ(errorOf([&] { persistent.GetValue<int>("key"); }), "PlayerPrefs does not contain key key");
  EXPECT_EQ(errorOf([&] { persistent.SetValue("key", 0.5); }),
            "Cannot store value with type + Double to PlayerPrefs");
  EXPECT_FALSE(persistent.HasKey("key"));
  device.prefs().SetInt("key", 2);
  // An int entry can be read as a bool, but 2 does not count as true.
  EXPECT_FALSE(persistent.GetValue<bool>("key"));
  EXPECT_EQ(errorOf([&] { persistent.GetValue<double>("key"); }),
            "Cannot get value with type + Double by key key from PlayerPrefs");
}

TEST_F(PlayerPrefsManagers, HoldingAModeThatThereIsNotGiveTheRegularOne) {
  device.prefs().SetInt("MatchMode", 3);
  EXPECT_EQ(MatchModeService(persistent).CurrentMode(), EMatchMode::Regular);
  // The name of a real mode does not help: the entry is text where a number is expected.
  device.prefs().SetText("MatchMode", "Sandbox");
  EXPECT_EQ(MatchModeService(persistent).CurrentMode(), EMatchMode::Regular);
}

// Sets the mode, and is killed in the middle of saving something else.
void PlayAndDie(const std::filesystem::path& folder) {
  engine::Device device({.persistentData = folder});
  PersistancePlayerPrefsManager prefs;
  // There is no Save between this call and the limit below, so the mode has to reach the disk
  // within SetMode itself.
  MatchModeService(prefs).SetMode(EMatchMode::Sandbox);

  // A write that takes a file past 100 bytes now raises SIGXFSZ, and the diary of 1000 letters is
  // sure to do so. The handler turns that into SIGKILL, which leaves no chance to clean up or
  // flush.
  const rlimit fewBytes{100, 100};
  setrlimit(RLIMIT_FSIZE, &fewBytes);
  std::signal(SIGXFSZ, [](int) { std::raise(SIGKILL); });
  prefs.SetValue("diary", std::string(1000, 'x'));
  prefs.Save();
}

TEST(PlayerPrefsDeathTest, KeepWhatWasSavedWhenTheProcessIsKilled) {
  const TemporaryFolder temporary;
  const std::filesystem::path& folder = temporary.path();
  // The call runs in a child process, so neither the file limit nor the kill reaches the test
  // program.
  EXPECT_EXIT(PlayAndDie(folder), testing::KilledBySignal(SIGKILL), "");
  {
    engine::Device device({.persistentData = folder});
    PersistancePlayerPrefsManager prefs;
    EXPECT_EQ(MatchModeService(prefs).CurrentMode(), EMatchMode::Sandbox);
    EXPECT_FALSE(prefs.HasKey("diary"));
    // What the broken save left behind must not hinder the next one.
    prefs.SetValue("diary", std::string("short"));
    prefs.Save();
    // A second store opened on the file shows what is on the disk, not what the manager has in
    // memory.
    EXPECT_EQ(engine::Prefs(folder / "prefs.json").GetText("diary"), "short");
  }
}

}  // namespace
