// What a new version does to what an older one has stored: migrations and patches.

#include "core/utils/storage/player_prefs_managers.h"
#include "persistence/versions/migrations.h"
#include "persistence/versions/patches.h"
#include "stores_fixture.h"

namespace {

using namespace Game::Models::Persistence;
using ByteFormatter::Bytes;
using MvUtils::PlayerPrefs::IPlayerPrefsManager;
using MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager;

// Adds its minor number to the bytes.
struct Migrator final : Migration::AGeneralStateDaoMigrator {
  explicit Migrator(int minor) : number(minor) {}
  // Gives 1.2.0 for the minor number 2, so the bytes appended show which migrators ran, and in
  // which order.
  MvUtils::AppVersion::Version Version() const override { return {1, number, 0}; }
  Bytes Migrate(Bytes bytes) override {
    bytes.push_back(static_cast<std::byte>(number));
    return bytes;
  }
  int number;
};

TEST_F(Stores, MigrateAnOldFileOnceAndNeverWriteBackWhatProvesDamaged) {
  Override([](inject::Container& container) {
    // They are bound as 1.2.0, 1.0.0 and 1.1.0, while the file must show the order of versions.
    for (const int minor : {2, 0, 1})
      container.Bind<Migration::AGeneralStateDaoMigrator>().FromInstance(std::make_shared<Migrator>(minor));
  });
  auto& prefs = Project().Resolve<IPlayerPrefsManager>();
  // The stored version is 1.0.0, so the migrator of 1.0.0 has nothing to do and only 1.1.0 and
  // 1.2.0 run.
  prefs.SetValue("generalState.version", std::string("1.0.0"));
  Start();
  Bytes bytes(50);
  io::WriteBytes(File("generalState"), Bytes(60));
  io::WriteBytes(File("generalState.bak"), bytes);
  auto& dao = Get<IGeneralStateDao>();
  dao.Load();
  // Called before any step, while the migrated bytes may still wait to be written. They must not
  // bring the main file back afterwards.
  dao.SetAsideDamaged();
  Step(5);
  EXPECT_FALSE(io::FileExists(File("generalState")));

  // The backup of 50 bytes is now loaded, migrated and stored with 01 and 02 at its end. The
  // second load finds version 1.2.3 noted and appends nothing more.
  bytes.insert(bytes.end(), {std::byte{1}, std::byte{2}});
  for (int load = 0; load < 2; ++load) {
    dao.Load();
    Step(5);
    EXPECT_EQ(io::ReadBytes(File("generalState")), bytes);
    EXPECT_EQ(prefs.GetValue<std::string>("generalState.version"), "1.2.3");
  }
}

TEST(Patches, RunOnceEachInTheOrderOfTheirVersionsUntilOneFails) {
  struct Patch final : Patches::APersistencePatch {
    Patch(const char* version, std::vector<std::string>& ran) : APersistencePatch(version), applied(ran) {}
    void ApplyPatch() override {
      // Stands for a patch that fails each time it is tried.
      if (Version().major == 2) throw types::Error("Broken");
      applied.push_back(Version().ToString());
    }
    std::vector<std::string>& applied;
  };
  std::vector<std::string> applied;
  Patch broken("2.0.0", applied), third("1.2.0", applied), first("1.0.5", applied), second("1.1.0", applied);
  InMemoryPlayerPrefsManager prefs;
  prefs.SetValue("AppVersionPatchKey", std::string("1.0.5"));
  Patches::PersistencePatcher patcher({&broken, &third, &first, &second}, prefs);
  // The first start skips 1.0.5, which is already noted, runs 1.1.0 and 1.2.0, and stops at 2.0.0.
  // The version is noted after each success, so the second start tries only 2.0.0 again.
  for (int start = 0; start < 2; ++start) EXPECT_THROW(patcher.ApplyAllPatches(), types::Error);
  EXPECT_EQ(applied, (std::vector<std::string>{"1.1.0", "1.2.0"}));
  EXPECT_EQ(prefs.GetValue<std::string>("AppVersionPatchKey"), "1.2.0");
}

}  // namespace
