/*
 * Checks how version texts are read and compared, and then the services that keep the running
 * version and the first start in the preferences. The services are resolved from a container but
 * share the in-memory preferences of the fixture, so a test can plant entries and look at what was
 * written.
 */
#include "core/utils/device/start_services.h"

#include <gtest/gtest.h>

#include "core/utils/storage/player_prefs_managers.h"
#include "engine/device/device.h"
#include "inject/container.h"

namespace {

using MvUtils::AppVersion::Version;

// Missing parts become 0, and what follows the third is not looked at, so the x in "1.4.2.x" does
// no harm. Spaces and signs around a number are accepted.
TEST(Version, ReadsUpToThreeNumbers) {
  const struct {
    const char* text;
    Version version;
  } cases[] = {{"1.2.3", {1, 2, 3}},
               {"7", {7, 0, 0}},
               {"1.4", {1, 4, 0}},
               {"1.4.2.x", {1, 4, 2}},
               {" +1. -2 ", {1, -2, 0}}};
  for (const auto& [text, version] : cases) EXPECT_EQ(Version::FromString(text), version) << text;
  EXPECT_EQ((Version{1, 2, 0}.ToString()), "1.2.0");
  // Nothing at all, an empty part, a letter within the first three parts, and a number too large
  // for an int.
  for (const char* broken : {"", "1..3", "1.2.x", "99999999999"}) {
    try {
      Version::FromString(broken);
      // Reached only if nothing was thrown.
      ADD_FAILURE() << broken;
    } catch (const types::ArgumentError& error) {
      EXPECT_EQ(error.what(), "version " + std::string(broken) + " has wrong format");
    }
  }
}

TEST(Version, IsOrderedByNumbers) {
  const Version version{1, 9, 7};
  EXPECT_EQ(version.CompareTo({1, 9, 6}), 1);
  // Compared as text, 1.10.0 would come before 1.9.7.
  EXPECT_EQ(version.CompareTo({1, 10, 0}), -1);
  EXPECT_EQ(version.CompareTo(version), 0);
}

struct StartServices : testing::Test {
  StartServices() {
    container.Bind<MvUtils::PlayerPrefs::IPlayerPrefsManager>().FromInstance(prefs);
    container.BindInterfaces<MvUtils::DateTimeService::Impl::DateTimeService>().Single();
    container.BindInterfaces<MvUtils::AppVersion::Impl::AppVersionService>().Single();
    container.BindInterfaces<MvUtils::FirstStartService::Impl::FirstStartService>().Single();
  }

  engine::Device device{{.appVersion = "2.5"}};
  MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager prefs;
  inject::Container container;
};

TEST_F(StartServices, LeaveTheRunningVersionInThePrefs) {
  // Starting the services is enough to store the version; nothing asks for it first.
  container.Initialize();
  EXPECT_EQ(prefs.GetValue<std::string>("AppVersion"), "2.5");
  EXPECT_EQ(container.Resolve<MvUtils::AppVersion::IAppVersionService>().GetVersion(), (Version{2, 5, 0}));
}

TEST_F(StartServices, TakeAStoredVersionThatIsNoneForTheFirst) {
  // A missing entry and one that cannot be read both give the default version, without the error
  // that FromString throws.
  EXPECT_EQ(MvUtils::AppVersion::StoredVersion(prefs, "key"), Version());
  for (const auto& [stored, version] : {std::pair{"1.2.3", Version{1, 2, 3}}, {"new", Version()}}) {
    prefs.SetValue("key", std::string(stored));
    EXPECT_EQ(MvUtils::AppVersion::StoredVersion(prefs, "key"), version) << stored;
  }
}

TEST_F(StartServices, RememberTheFirstStartAlone) {
  auto& service = container.Resolve<MvUtils::FirstStartService::IFirstStartService>();
  EXPECT_EQ(service.GetFirstStartTimeUtc(), std::nullopt);

  int firstStarts = 0;
  const types::DateTime firstStart = device.clock().UtcNow();
  service.SaveFirstStart([&] { ++firstStarts; });
  // The entry tells whether the latest start was the first one, so the second call below turns it
  // to false.
  EXPECT_TRUE(prefs.GetValue<bool>("Game.FirstStartTs"));

  // Moves the clock on, so a second call that stored its own time would be noticed.
  device.Step(60);
  service.SaveFirstStart([&] { ++firstStarts; });
  EXPECT_FALSE(prefs.GetValue<bool>("Game.FirstStartTs"));
  EXPECT_EQ(firstStarts, 1);
  EXPECT_EQ(service.GetFirstStartTimeUtc(), firstStart);
}

}  // namespace
