#include <gmock/gmock.h>

#include <set>

#include "all_content.h"
#include "core/db/tables/containers.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/enemies.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/presentation.h"
#include "core/db/tables/spawn.h"

namespace {

using Db::EObjectType;
using Db::Objects::ObjectGroupType;
using Db::Stations::StationType;

TEST_F(AllContent, HasNoMistakes) { EXPECT_THAT(device_.resources().LoadAll(), testing::IsEmpty()); }

TEST_F(AllContent, KnowsEveryKindOfObject) {
  const auto objects = Load<Db::Objects::Impls::ObjectsSettingBase>("Game");
  const auto looks = Load<Db::Objects::Impls::ObjectBase>("Game/Objects");
  const auto icons = Load<Db::Icons::Impls::IconsDatabase>("Game/Presentation");
  for (const EObjectType type : types::EnumValues<EObjectType>()) {
    if (type == EObjectType::None) continue;
    SCOPED_TRACE(types::EnumName(type));
    const Db::Objects::Vo::ObjectSettingVo& object = objects->GetObject(type);
    EXPECT_GT(object.MaxItemCountInSlot, 0);
    if (object.ObjectGroup == ObjectGroupType::Consumable) {
      EXPECT_NO_THROW(objects->GetConsumable(type));
    } else if (object.ObjectGroup == ObjectGroupType::Station) {
      EXPECT_NO_THROW(objects->GetStationSetting(type));
    }
    EXPECT_NO_THROW(looks->Get(type));
    EXPECT_TRUE(icons->GetIconObject(type));
  }
}

TEST_F(AllContent, LetsPlayersMakeWhatTheyBuild) {
  const auto receipts = Load<Db::Receipts::Impls::ReceiptsBase>("Game/Crafting");
  // What the station mostly makes it of; None when it does not make it.
  const auto material = [&](StationType station, EObjectType type) {
    const auto found = std::ranges::find_if(receipts->receipts, [&](const Db::Receipts::ReceiptVo& receipt) {
      return receipt.StationType == station && receipt.Outcome.at(0).Type == type;
    });
    return found == receipts->receipts.end() ? EObjectType::None : found->Income.at(0).Type;
  };
  for (const auto& structure :
       Load<Db::Building::Impls::FastBuildingBase>("Game/Crafting")->primitiveStructures) {
    // The panel shows each piece by its material alone.
    std::set<EObjectType> materials{EObjectType::None};
    for (const EObjectType piece : structure.outcomeItems) {
      EXPECT_TRUE(materials.insert(material(structure.stationType, piece)).second) << types::EnumName(piece);
    }
  }
  // Every station leads to the next.
  const auto objects = Load<Db::Objects::Impls::ObjectsSettingBase>("Game");
  for (const auto& receipt : receipts->receipts) {
    if (receipt.StationType == StationType::Regular) continue;
    EXPECT_TRUE(std::ranges::any_of(objects->stationSettings, [&](const auto& station) {
      return station.StationType == receipt.StationType &&
             (material(StationType::Regular, station.type) != EObjectType::None ||
              material(StationType::Workbench, station.type) != EObjectType::None);
    })) << receipt.Name;
  }
}

TEST_F(AllContent, FillsEveryKindOfContainer) {
  using Game::Models::Location::EContainerID;
  const auto simple = Load<Db::DropContainer::Impls::SimpleDropContainersBase>("Game/Containers");
  const auto locked = Load<Db::DropContainer::Impls::LockedDropContainersBase>("Game/Containers");
  const auto complex = Load<Db::DropContainer::Impls::ComplexDropContainersBase>("Game/Containers");
  for (const EContainerID id : types::EnumValues<EContainerID>()) {
    EXPECT_EQ(simple->TryGetByID(id) != nullptr, id != EContainerID::None) << types::EnumName(id);
  }
  // What houses hold.
  for (const EContainerID id : {EContainerID::Food, EContainerID::Resource, EContainerID::Clothing,
                                EContainerID::Medicine, EContainerID::Weapon}) {
    EXPECT_TRUE(locked->TryGetByID(id) && complex->TryGetByID(id)) << types::EnumName(id);
  }
}

TEST_F(AllContent, HasATemplateForAllThatSpawns) {
  const auto spawn = Load<Db::Spawn::Impls::ObjectSpawnSettingsBase>("Game/Spawn");
  const auto prefabs = Load<Db::Prefabs::Impls::PrefabsBase>("Game/Presentation");
  for (const auto* chances :
       {&spawn->EnvironmentObjectChance, &spawn->InterestPointObjectChance, &spawn->OasisChance}) {
    for (const auto& chance : *chances) EXPECT_NO_THROW(prefabs->Get(chance.PrefabName)) << chance.PrefabName;
  }
}

TEST_F(AllContent, GivesEveryEnemyABody) {
  const auto enemies = Load<Db::Ai::Impl::ZombieSettingsBase>("Game/Ai");
  const auto hitboxes = Load<Db::Ai::Impl::AiHitboxSettingsBase>("Game/Ai");
  const auto looks = Load<Db::Ai::Impl::EnemyModelViewBase>("Game/Ai");
  for (const auto type : types::EnumValues<Db::Ai::EEnemyType>()) {
    SCOPED_TRACE(types::EnumName(type));
    EXPECT_GE(enemies->Get(type).MaxWakeCount(), 1);
    EXPECT_NO_THROW(hitboxes->GetHeadData(type));
    EXPECT_TRUE(std::ranges::any_of(looks->modelViews, [&](const Db::Ai::ModelViews& models) {
      return models.enemyType == type && !models.views.empty();
    }));
  }
}

}  // namespace
