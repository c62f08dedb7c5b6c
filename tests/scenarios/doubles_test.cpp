/*
 * Tests the fixture and the doubles that the scenarios build on, without loading the game. The
 * fixture is taken through set-up, initialisation and tear-down by hand, with a counter bound in
 * its container. The doubles are given preset values, then asked for them again, also after a
 * refused change.
 */
#include <gtest/gtest.h>

#include "core/db/items/drop_containers.h"
#include "engine/device/device.h"
#include "scenarios/doubles/device.h"
#include "scenarios/doubles/location.h"
#include "scenarios/doubles/services.h"
#include "scenarios/harness/case.h"
#include "scenarios/harness/di_fixture.h"

namespace Tests::Playable::Gameplay {
namespace {

using engine::Device;

TEST(DiFixture, InitialisesOnceWhenAskedAndDisposes) {
  struct Counter final : Implements<inject::IInitializable, inject::IDisposable> {
    void Initialize() override { ++count; }
    void Dispose() override { --count; }
    // Goes up with Initialize and down with Dispose, so a repeated initialisation would show as 2
    // and a repeated disposal as -1.
    int count = 0;
  };
  struct Fixture final : Abstracts::MvDiUnitTestFixture {
    void Install(inject::Container& container) override {
      container.BindInterfaces<Counter>().FromInstance(counter).Single();
    }
    // Owned by the fixture as well as bound, so that it can still be read after TearDown.
    std::shared_ptr<Counter> counter = std::make_shared<Counter>();
  };
  const Device device;
  Fixture fixture;
  // Otherwise SetUp would initialise by itself, and the count of 0 below could not be seen.
  fixture.AutoInitialize = false;
  fixture.SetUp();
  EXPECT_EQ(fixture.counter->count, 0);
  fixture.Initialize();
  fixture.Initialize();
  EXPECT_EQ(fixture.counter->count, 1);
  fixture.TearDown();
  EXPECT_EQ(fixture.counter->count, 0);
}

TEST(Doubles, FillEachDropContainerWithThePresetContent) {
  const Db::DropContainer::ComplexDropContainerVo record;
  Mock::DropContainerService service;
  // Without preset content the double throws rather than handing out an empty container.
  EXPECT_THROW(service.GenerateItemsForDropContainer(Uid(1), record), types::ArgumentError);
  service.SetContent({.UnlockKeysAmount = 2, .Items = {{.ObjectType = Db::EObjectType::Ore, .Count = 1}}});
  // The preset item names no container, so the service has to fill in the one it is asked for: 1
  // at first, then 2.
  for (const Uid container : {Uid(1), Uid(2)}) {
    const auto content = service.GenerateItemsForDropContainer(container, record);
    EXPECT_EQ(content.Type, Db::DropContainer::EDropContainerType::Complex);
    EXPECT_EQ(content.UnlockKeysAmount, 2);
    EXPECT_EQ(content.Items.at(0).ContainerUid, container);
  }
}

TEST(Doubles, KeepTheirValuesWhenATextCannotBeRead) {
  const Device device({.appVersion = "4.5"});
  Mock::AppVersionService version;
  EXPECT_THROW(version.SetVersion("new"), types::Error);
  EXPECT_EQ(version.GetVersion().ToString(), "4.5.0");

  // Both texts name one moment, as 13:00 at +03:00 is 10:00 in UTC.
  Mock::DateTimeService clock("2024-03-01T10:00:00", "2024-03-01T13:00:00+03:00");
  EXPECT_THROW(clock.SetNow("noon"), types::Error);
  EXPECT_EQ(clock.Now().ToIso8601(), "2024-03-01T10:00:00+00:00");
}

}  // namespace
}  // namespace Tests::Playable::Gameplay
