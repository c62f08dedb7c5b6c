/*
 * Checks service settings whose answers depend on their surroundings: the platform of the current
 * device, the build type bound in a container, or a value set just before the question. The tests
 * build these surroundings themselves and then ask the table or the installer. Missions are the
 * plain case, a lookup by name in a list.
 */
#include <gtest/gtest.h>

#include "composition/debug_installers.h"
#include "core/db/tables/services.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "monetization/ads/ad_battle_table.h"
#include "quests/mission_base.h"
#include "raises.h"

namespace {

TEST(BuildSetting, NamesTheEditorAsStoreWhileTheGameRunsInIt) {
  using BuildUtils::EStoreType;
  Db::BuildSetting::Impls::BuildSetting setting;
  setting.storeType = EStoreType::Huawei;
  for (const auto& [platform, store] : {std::pair(engine::Platform::Android, EStoreType::Huawei),
                                        std::pair(engine::Platform::MacEditor, EStoreType::Editor)}) {
    // Building the device is what switches the platform; the setting itself never changes. Each
    // device is gone before the next one is made.
    const engine::Device device({.platform = platform});
    EXPECT_EQ(setting.StoreType(), store);
  }
}

TEST(DebugSettings, AreBoundInDebugBuildsOnly) {
  using namespace Db::BuildSetting;
  const engine::Device device;
  const auto object = engine::SceneObject::Create();
  auto& installer = object->Add<Installers::Develop::ProjectDebugPrefabsInstaller>();
  installer.debugSettingsBase = std::make_shared<Db::BuildSetting::Impls::DebugSettingsBase>();
  for (const auto build : {EBuildType::Debug, EBuildType::Release}) {
    Db::BuildSetting::Impls::BuildSetting setting;
    setting.buildType = build;
    // A new container for each build type, so that what the debug pass binds cannot be found in
    // the release pass. The build setting has to be bound before InstallBindings, which decides by
    // it.
    inject::Container container;
    container.Bind<IBuildSetting>().FromInstance(setting);
    installer.InstallBindings(container);
    EXPECT_EQ(container.TryResolve<IDebugSettingsBase>() != nullptr, build == EBuildType::Debug);
  }
}

TEST(Missions, AreFoundByNameAmongTheListedOnes) {
  using Game::Models::Mission::MissionGraph;
  Db::Mission::Impls::MissionBase table;
  table.tutorial = std::make_shared<MissionGraph>();
  table.tutorial->name("Tutorial");
  table.missions = {std::make_shared<MissionGraph>()};
  table.missions[0]->name("Village");
  EXPECT_EQ(table.GetMissionByName("Village"), table.missions[0]);
  // The tutorial is kept apart from the list, so its name is not found there even though the table
  // holds it.
  EXPECT_THAT([&] { table.GetMissionByName("Tutorial"); },
              Raises("[MissionBase] No mission with name: Tutorial"));
}

TEST(AdBattleConditions, CompareWithWhatTheyAreTold) {
  DB::BattleResolver::AdBattleResolveConditionsBase table;
  table.battleRanks.ranks = {1, 3};
  table.session.sessionCountGreaterThen = 2;
  // The list points at the table's own conditions, in a fixed order. A value set through the table
  // is therefore seen by the entries of this list.
  const auto list = table.GetList();
  ASSERT_EQ(list.size(), 3);
  EXPECT_EQ(list[0], &table.BattleRanks());
  EXPECT_EQ(list[1], &table.Session());
  EXPECT_EQ(list[2], &table.BattleCount());
  // Asking before a value to compare with has been set is an error, not a plain no.
  EXPECT_THROW(list[0]->Resolve(), types::ArgumentError);
  table.BattleRanks().SetComparision(3);
  EXPECT_TRUE(list[0]->Resolve());
  // The comparison is strict: 2 is not greater than 2, whereas a rank only has to be among {1, 3}.
  table.Session().SetComparision(2);
  EXPECT_FALSE(list[1]->Resolve());
}

}  // namespace
