/*
 * Checks that the fake's remote configs are absent without a contents folder, and otherwise map
 * each file name without its extension to the file's text, as "Noise" for Noise.json.
 */
#include "kits/countly.h"

#include <gmock/gmock.h>

#include "io/files.h"

namespace {

TEST(FakeCountly, HasTheValuesOfTheContentsFolderOrNone) {
  engine::Device device;
  EXPECT_FALSE(kits::FakeCountly(device).RemoteConfigs()->configs);

  device.settings().content = device.settings().persistentData;
  const std::filesystem::path file = device.settings().content / "remote-config" / "Noise.json";
  io::MakeFolderOf(file);
  io::WriteText(file, "{}");
  EXPECT_THAT(kits::FakeCountly(device).RemoteConfigs()->configs,
              testing::Optional(testing::ElementsAre(testing::Pair("Noise", "{}"))));
}

}  // namespace
