// The values in remote-config/, as a server would send them: a JSON text for each key.

#include <gmock/gmock.h>

#include "all_content.h"
#include "core/db/patch.h"
#include "core/db/remote/models.h"
#include "core/db/remote/settings_service.h"
#include "core/utils/storage/json_converters.h"
#include "io/files.h"
#include "monetization/ads/ad_battle_table.h"
#include "project_root.h"
#include "shipped_table.h"

namespace {

// Fills the device's own fake ICountly with every file of remote-config/: the file name without
// its extension becomes the key, the text its value. The settings service is then bound over it,
// so the tests read these files the way the game reads remote values.
class RemoteContent : public AllContent {
 protected:
  RemoteContent() {
    auto& configs = countly_.remoteConfigs->configs.emplace();
    for (const auto& file :
         std::filesystem::directory_iterator(ProjectRoot() / "tests/core/db/remote-config"))
      configs.emplace(file.path().stem().string(), io::ReadText(file.path()));
    container_.Bind<kits::ICountly>().FromInstance(countly_);
    container_.BindInterfaces<Game::Utils::RemoteSettings::Impls::RemoteSettingsService>().Single();
  }

  kits::FakeCountly& countly_ = device_.Part<kits::FakeCountly>();
  inject::Container container_;
};

// A new patchable table needs its name in this list and a file named after its remote parameter.
// That file must change at least one value of the shipped table, or the comparison at the end
// fails.
TEST_F(RemoteContent, HasAPatchThatHitsForEveryTable) {
  using namespace Core::Utils::SettingsPatch;
  const io::JsonSettings settings{.converters = {std::make_shared<MvUtils::Json::Vector3JsonConverter>(),
                                                 std::make_shared<MvUtils::Json::QuaternionJsonConverter>()}};
  for (const char* name :
       {"InventorySettingsBase", "ChestsBase", "ObjectSpawnSettingsBase", "OasisBaseScriptable",
        "ObjectsSettingBase", "ToolForHarvestBase", "ReceiptsBase", "DefaultItemsBase",
        "DefaultStructureBase", "EnvironmentSettingsBase", "NoiseSettingsBase", "ScriptableCameraBase",
        "GameSettingsBase", "ServiceTypesBase", "InAppDatabase"}) {
    SCOPED_TRACE(name);
    // The class description lets one loop serve all tables: it creates an empty object of the
    // class and gives the fields for reading and writing it as JSON.
    const engine::AssetClass& type = *engine::AssetClasses::Find(name);
    const auto table = device_.resources().Load<engine::DataAsset>(ShippedTable(name));
    // The cast to a reference throws if the table has no remote parameter, which fails the test
    // instead of passing over the table.
    const auto parameter = dynamic_cast<Db::IRemoteConfigParameterGetter&>(*table).GetRemoteConfigParameter();
    const std::unique_ptr<engine::Asset> patch(type.create());
    // at() throws when there is no file for the parameter.
    io::FromJson(countly_.remoteConfigs->configs->at(types::EnumName(parameter)), *type.fields(),
                 type.record(*patch), settings);

    // Compared as text, since the classes differ and share only their field descriptions. A patch
    // whose keys match no record, or whose values equal the shipped ones, would leave the text
    // unchanged.
    const std::string before = io::ToJson(*type.fields(), type.record(*table));
    dynamic_cast<IPatcher&>(*table).ApplyPatch(dynamic_cast<IPatch&>(*patch));
    EXPECT_NE(io::ToJson(*type.fields(), type.record(*table)), before);
  }
}

// These models come whole from the remote values rather than as patches. The expected numbers are
// those of the files, so both have to be changed together.
TEST_F(RemoteContent, HasWholeTables) {
  using namespace Game::Utils::Factories;
  EXPECT_EQ(AdBattleResolveConditionsFactory(container_).Create()->Session().sessionCountGreaterThen, 3);
  EXPECT_EQ(ColorsBaseFactory(container_).Create()->Colors().size(), 6u);
  EXPECT_EQ(PlayerGameRewardVoFactory(container_).Create()->CoinsPerElimination(), 4);
  EXPECT_EQ(PlayerXpProgressionVoFactory(container_).Create()->PlayerXpProgressions().size(), 5u);
  EXPECT_EQ(PopularLevelsFactory(container_).Create()->PopularLevels().size(), 3u);
}

}  // namespace
