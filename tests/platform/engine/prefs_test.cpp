/*
 * Checks that preferences survive the device that wrote them and that trouble with the file loses
 * as little as possible. Values stay in memory until Save or the end of their owner writes them to
 * prefs.json. The later tests break the reading or the writing and then open the file with a fresh
 * Prefs to see what is really in it.
 */
#include "engine/device/prefs.h"

#include <gtest/gtest.h>

#include <cmath>

#include "captured_log.h"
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
    // JSON has no number for NaN, so this needs a way of its own through the file.
    prefs.SetFloat("none", NAN);
    prefs.SetText("name", "Zoë \"7\"\n");
    prefs.SetText("gone", "1");
    prefs.Delete("gone");
    EXPECT_EQ(prefs.GetInt("count"), 3);
    EXPECT_FALSE(io::FileExists(folder / "prefs.json"));
    prefs.Save();
    EXPECT_TRUE(io::FileExists(folder / "prefs.json"));
    // Not followed by Save: the 4 read below shows that the end of the device writes too.
    prefs.SetInt("count", 4);
  }
  {
    Device device({.persistentData = folder});
    Prefs& prefs = device.prefs();
    EXPECT_EQ(prefs.GetInt("count"), 4);
    EXPECT_EQ(prefs.GetFloat("volume"), 1);
    EXPECT_TRUE(std::isnan(prefs.GetFloat("none")));
    EXPECT_EQ(prefs.GetText("name"), "Zoë \"7\"\n");
    // Kinds are kept apart: "volume" is a float, so asking for an int gives the fallback.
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
  // A kill has left these.
  io::WriteText(folder / "prefs.json.new1", "{\"ints\": {");
  io::WriteText(folder / "prefs.json.new3", "");
  io::WriteText(folder / "prefs.json", "{\"ints\": {\"cou");
  // A file cut off in the middle counts as empty instead of failing the start, and the leftover
  // new files are cleared away.
  EXPECT_FALSE(Prefs(folder / "prefs.json").Has("count"));
  EXPECT_FALSE(io::FileExists(folder / "prefs.json.new1") || io::FileExists(folder / "prefs.json.new3"));
}

TEST(PrefsTest, AFailedWriteIsLoggedAndMadeUpForByTheNext) {
  const TemporaryFolder temporary;
  const auto file = temporary.path() / "missing/prefs.json";
  const CapturedLog log;
  Prefs prefs(file);
  prefs.SetInt("count", 3);
  prefs.Save();
  EXPECT_EQ(log.troubles.size(), 1u);
  io::MakeFolderOf(file);
  // Nothing was set since the failure, so the change must still count as unsaved for this to write
  // it.
  prefs.Save();
  EXPECT_EQ(Prefs(file).GetInt("count"), 3);
}

TEST(PrefsTest, AFileThatCannotBeReadJustNowIsNeitherSetAsideNorWrittenOver) {
  const TemporaryFolder temporary;
  const auto file = temporary.path() / "prefs.json", target = temporary.path() / "target";
  // Unlike missing rights, a link to a folder also stops the superuser from reading.
  std::filesystem::create_directory(target);
  std::filesystem::create_symlink(target, file);
  Prefs prefs(file);
  // The link now leads to a good file, so the Save below could write if it tried.
  std::filesystem::remove(target);
  io::WriteText(target, R"({"ints": {"count": 3}, "floats": {}, "texts": {}})");
  prefs.SetInt("count", 1);
  prefs.Save();
  // Still 3 and not 1, because a Prefs that could not read its file does not replace what may be
  // in it.
  EXPECT_EQ(Prefs(file).GetInt("count"), 3);
}

TEST(PrefsTest, DevicesWithAFolderOfTheirOwnShareNothing) {
  // Each device ends with its statement, so the second starts after the first has written and
  // gone.
  Device().prefs().SetInt("count", 3);
  EXPECT_FALSE(Device().prefs().Has("count"));
}

}  // namespace
}  // namespace engine
