/*
 * Checks how the app fits its device to the machine: an id that belongs to a folder of saves, and
 * language and time zone from the environment.
 */
#include "own_phone.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>

#include "engine/device/prefs.h"
#include "temporary_folder.h"

namespace {

std::string IdOf(const std::filesystem::path& saves) {
  engine::Device device({.persistentData = saves});
  TakeIdOfSaves(device);
  return device.settings().deviceId;
}

TEST(OwnPhone, KeepsAnIdWithItsSaves) {
  const TemporaryFolder mine;
  const TemporaryFolder another;
  // The id that all devices start with is already stored in the first folder, yet the folder must
  // get its own id and keep it.
  const std::string common = engine::DeviceSettings().deviceId;
  // A run that is to be repeated has been there first.
  engine::Device({.persistentData = mine.path()}).prefs().SetText("DeviceID", common);

  const std::string id = IdOf(mine.path());
  EXPECT_EQ(IdOf(mine.path()), id);
  EXPECT_THAT((std::vector{common, IdOf(another.path())}), testing::Not(testing::Contains(id)));
}

TEST(OwnPhone, TakesTheLanguageThatTheContentHasAndTheTimeZone) {
  const TemporaryFolder content;
  std::filesystem::create_directory(content.path() / "localization");
  std::ofstream(content.path() / "localization" / "de.json") << "{}";
  // Summer time lasts all year in this zone, so the result does not depend on the day: -5 h + 1 h
  // = -4 h.
  setenv("TZ", "EST5EDT,0,365", 1);
  // Only German has a file in the content, so French falls back to English, as do C and an empty
  // value.
  const std::pair<const char*, const char*> cases[] = {
      {"de_DE.UTF-8", "de"}, {"fr_FR.UTF-8", "en"}, {"C", "en"}, {"", "en"}};
  for (const auto& [environment, language] : cases) {
    setenv("LANG", environment, 1);
    engine::DeviceSettings settings{.content = content.path()};
    TakePlaceOfMachine(settings);
    EXPECT_EQ(settings.language, language) << environment;
    EXPECT_EQ(settings.utcOffset.TotalSeconds(), -4 * 3600);
    EXPECT_EQ(settings.summerTime.TotalSeconds(), 3600);
  }
}

}  // namespace
