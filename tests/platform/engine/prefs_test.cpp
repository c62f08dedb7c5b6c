#include "engine/device/prefs.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/device/device.h"
#include "io/files.h"
#include "temporary_folder.h"

namespace engine {
namespace {

TEST(PrefsTest, ValuesOutliveTheDeviceWithTheirKinds) {
  const TemporaryFolder temporary;
  const std::filesystem::path& folder = temporary.path();
  {
    Device device({.persistentData = folder});
    Prefs& prefs = device.prefs();
    prefs.SetInt("count", 3);
    prefs.SetFloat("volume", 1);
    prefs.SetFloat("none", NAN);
    prefs.SetText("name", "Zoë \"7\"\n");
    prefs.SetText("gone", "1");
    prefs.Delete("gone");
    EXPECT_EQ(prefs.GetInt("count"), 3);
    EXPECT_FALSE(io::FileExists(folder / "prefs.json"));
    prefs.Save();
    EXPECT_TRUE(io::FileExists(folder / "prefs.json"));
    prefs.SetInt("count", 4);
  }
  {
    Device device({.persistentData = folder});
    Prefs& prefs = device.prefs();
    EXPECT_EQ(prefs.GetInt("count"), 4);
    EXPECT_EQ(prefs.GetFloat("volume"), 1);
    EXPECT_TRUE(std::isnan(prefs.GetFloat("none")));
    EXPECT_EQ(prefs.GetText("name"), "Zoë \"7\"\n");
    EXPECT_EQ(prefs.GetInt("volume", 7), 7);
    EXPECT_FALSE(prefs.Has("gone"));
  }
  {
    // A device without a folder of its own writes to one that goes with it.
    Device device;
    device.prefs().SetInt("count", 5);
    device.prefs().Save();
    EXPECT_TRUE(io::FileExists(device.settings().persistentData / "prefs.json"));
  }
  io::WriteText(folder / "prefs.json", "{\"ints\": {\"cou");
  EXPECT_FALSE(Prefs(folder / "prefs.json").Has("count"));
}

TEST(PrefsTest, DevicesWithAFolderOfTheirOwnShareNothing) {
  Device().prefs().SetInt("count", 3);
  EXPECT_FALSE(Device().prefs().Has("count"));
}

}  // namespace
}  // namespace engine
