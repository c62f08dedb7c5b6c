/*
 * Checks that a settings table asked for a key it has no value for throws types::Error, with a
 * message that names the table and the key.
 */
#include <gmock/gmock.h>

#include "core/db/tables/location.h"

namespace {

using namespace Game::Models::Location;
using namespace Db::Location::Impls;
using Db::EObjectType;

TEST(LocationTables, NameWhatTheyLack) {
  const auto says = [](const char* text) {
    return testing::ThrowsMessage<types::Error>(testing::StrEq(text));
  };
  EXPECT_THAT([] { LocationSettingsBase().GetSettings(ELocationType::Station); },
              says("[LocationSettingsBase] no value for ELocationType Station"));
  // With two keys the message joins both names without a space. The comparison is exact, so a
  // change of wording shows up here.
  EXPECT_THAT([] { LocationSettingsBase().GetResourceSettings(ELocationType::Station, EObjectType::Tree); },
              says("[LocationSettingsBase] no value for ELocationType.StationEObjectType.Tree"));
  EXPECT_THAT([] { HouseSettingsBase().GetValues(EHouseType::Food); },
              says("[HouseSettingsBase] no value for houseType Food"));
}

}  // namespace
