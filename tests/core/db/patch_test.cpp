/*
 * Checks how texts from the remote configuration become models and how such models patch tables
 * that are already in use. The fixture binds a fake ICountly and the settings service in a
 * container, so its tests go from a key's text through the service to the table. The plain tests
 * skip the service: they parse a text into a second table of the same class and hand it to
 * ApplyPatch. Together they fix what a patch replaces, what it leaves alone and when it throws.
 */
#include <gmock/gmock.h>

#include "captured_log.h"
#include "core/db/remote/patches.h"
#include "core/db/remote/settings_service.h"
#include "core/db/tables/containers.h"
#include "core/db/tables/environment.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/spawn.h"
#include "engine/device/device.h"
#include "raises.h"
#include "types/maths.h"

namespace {

using Db::EObjectType;
using Db::RemoteConfigParameter;
using Db::Objects::Impls::ObjectsSettingBase;
using Db::SettingsPatch::IRemoteSettingsService;
using testing::ElementsAre;
using testing::IsEmpty;

// The order of members matters: countly_ is built from device_, and container_ is destroyed before
// the countly_ instance that is bound in it.
class RemoteValuesTest : public testing::Test {
 protected:
  RemoteValuesTest() {
    container_.Bind<kits::ICountly>().FromInstance(countly_);
    container_.BindInterfaces<Game::Utils::RemoteSettings::Impls::RemoteSettingsService>().Single();
  }

  // emplace() starts a new, empty set of values, so after each call the given key is the only one.
  void Give(const char* key, const char* json) { countly_.remoteConfigs->configs.emplace()[key] = json; }
  IRemoteSettingsService& Settings() { return container_.Resolve<IRemoteSettingsService>(); }

  engine::Device device_;
  kits::FakeCountly countly_{device_};
  inject::Container container_;
  CapturedLog log_;
};

// Gives the table a patch as the text of a remote value.
template <class Table>
void Patch(Table& table, const char* json) {
  table.ApplyPatch(io::FromJson<Table>(json));
}

TEST_F(RemoteValuesTest, BecomeModelsOrNothing) {
  EXPECT_FALSE(Settings().GetModel<types::Vector3>("Place"));
  Give("Place", R"("1|2.5|-3")");
  // A key without a value is an ordinary case: the result is empty and nothing is logged. Only a
  // value that cannot be converted leaves lines in the log, as below.
  EXPECT_FALSE(Settings().GetModel<types::Vector3>("Other"));
  EXPECT_THAT(log_.lines, IsEmpty());
  EXPECT_EQ(Settings().GetStruct<types::Vector3>("Place"), (types::Vector3{1, 2.5f, -3}));

  log_.lines.clear();
  Give("Chests", R"({"Chests": [{"Type": "?"}]})");
  EXPECT_FALSE(Settings().GetModel<Db::Container::Impls::ChestsBase>(RemoteConfigParameter::Chests));
  EXPECT_THAT(log_.lines,
              ElementsAre(testing::StartsWith("[RemoteSettingsService] key + Chests has wrong value, "
                                              "cannot convert to Db.Container.Impls.ChestsBase\n"),
                          "model: \n"));
  countly_.remoteConfigs.reset();
  EXPECT_FALSE(Settings().GetModel<types::Vector3>("Place"));
}

TEST_F(RemoteValuesTest, ChangeTheBoundTable) {
  using Db::Container::IInventorySettingsBase;
  using Table = Db::Container::Impls::InventorySettingsBase;
  Table table;
  table.Settings = {10, 15, 20};
  container_.Bind<IInventorySettingsBase>().FromInstance(table);
  // Patches through the container, as the bound interface leads to this same table, and returns
  // the settings read afterwards.
  const auto apply = [&] {
    Db::SettingsPatch::PatchExtension::ApplyPatch<IInventorySettingsBase, Table>(
        container_, table.GetRemoteConfigParameter());
    return table.ContainerSettings();
  };
  // Broken JSON, null, a missing or null Settings and a value of the wrong kind must all leave the
  // table as it was, at 10.
  for (const char* unusable : {"{", "null", "{}", R"({"Settings": null})", R"({"Settings": 1})"}) {
    Give("InventorySettings", unusable);
    EXPECT_EQ(apply().StartCapacity, 10) << unusable;
  }
  Give("InventorySettings", R"({"Settings": {"StartCapacity": 30}})");
  EXPECT_EQ(apply().StartCapacity, 30);
  // Settings is replaced as a whole, so a member that the patch omits reads 0.
  EXPECT_EQ(apply().MaxSlotsForAd, 0);
}

TEST(Patches, ReplaceRecordsInTheirPlace) {
  ObjectsSettingBase table;
  table.objectSettings.resize(2);
  table.objectSettings[1].Title = "Axe";
  table.consumableSettings.resize(3);
  table.consumableSettings[0].type = EObjectType::Apple;
  table.consumableSettings[1].type = EObjectType::Bandage;
  table.consumableSettings[1].Health = 7;
  table.consumableSettings[2].type = EObjectType::Apple;
  // Kept over the patch to show that the record is overwritten where it stands: references handed
  // out earlier stay valid and see the new values.
  const auto* const first = &table.GetConsumable(EObjectType::Apple);

  // The entry with 11 reaches both Apple records, at 0 and 2. The one with 12 adds no record: the
  // size stays 3 and Bandage keeps its Health of 7. The list objectSettings is not in the patch
  // and stays too.
  Patch(table, R"({"consumableSettings": [{"type": 12, "Thirst": 9}, {"type": 11, "Hunger": 5}]})");
  ASSERT_EQ(table.consumableSettings.size(), 3u);
  EXPECT_EQ(first->Hunger, 5);
  EXPECT_EQ(table.consumableSettings[1].Health, 7);
  EXPECT_EQ(table.consumableSettings[2].Hunger, 5);
  EXPECT_EQ(table.objectSettings[1].Title, "Axe");

  EXPECT_THROW(Patch(table, R"({"consumableSettings": [{"type": 11}, {"type": 11}]})"),
               types::DuplicateKeyError);
  // The repeated key is noticed before anything is written; otherwise the entries without Hunger
  // would have changed the 5.
  EXPECT_EQ(first->Hunger, 5);
}

TEST(Patches, LeaveWhatTextsCannotHold) {
  Db::Oasis::Impls::OasisBaseScriptable table;
  table.Oasises.resize(1);
  table.Oasises[0].Name = "Well";
  table.Oasises[0].rect = {1, 2, 3, 4};
  Patch(table, R"({"Oasises": [{"Name": "Well", "NoiseCoeff": 2}]})");
  EXPECT_EQ(table.Oasises[0].NoiseCoeff, 2);
  EXPECT_EQ(table.Oasises[0].Rect(), (types::RectInt{1, 2, 3, 4}));
  // Records are matched by Name, so an entry without one is refused.
  EXPECT_THROW(Patch(table, R"({"Oasises": [{"NoiseCoeff": 3}]})"), types::ArgumentError);
}

// Unlike lists of records, plain values are taken over even when the text omits them: thirst goes
// from 2 to 0. RealSecondToGameSeconds is an exception and keeps its 60.
TEST(Patches, TakeMissingValuesFor0) {
  Db::Environment::Impls::EnvironmentSettingsBase table;
  table.decreaseThirstPerSec = 2;
  table.realSecondToGameSeconds = 60;
  Patch(table, R"({"DecreaseHungerPerSec": 3})");
  EXPECT_EQ(table.DecreaseHungerPerSec(), 3);
  EXPECT_EQ(table.DecreaseThirstPerSec(), 0);
  EXPECT_EQ(table.RealSecondToGameSeconds(), 60);
}

TEST(Patches, AreForTheirOwnTableOnly) {
  ObjectsSettingBase table;
  // The type of a patch is checked only at run time, and the message names the class that the
  // table expected.
  EXPECT_THAT(
      [&] { table.ApplyPatch(Db::Container::Impls::ChestsBase()); },
      Raises<types::ArgumentError>("Patch Settings should have type Db.Objects.Impls.ObjectsSettingBase"));
}

}  // namespace
