/*
 * Cross-checks the shipped tables against each other, so that an object, container, enemy or
 * recipe named in one table has what it needs in the others. Most checks walk an enum or the rows
 * of one table and look each key up elsewhere. The Loot tests first flatten the container tables
 * into compartments, then check that the drawn stacks fit and that the loot is enough to reach the
 * recipes and useful objects.
 */
#include <gmock/gmock.h>

#include <set>

#include "all_content.h"
#include "core/db/tables/containers.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/enemies.h"
#include "core/db/tables/location.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/presentation.h"
#include "core/db/tables/spawn.h"
#include "core/db/tables/weapons.h"

namespace {

using Db::EObjectType;
using Db::Objects::ObjectGroupType;
using Db::Stations::StationType;

TEST_F(AllContent, KnowsEveryKindOfObject) {
  const auto objects = Load<Db::Objects::Impls::ObjectsSettingBase>("Game");
  const auto looks = Load<Db::Objects::Impls::ObjectBase>("Game/Objects");
  const auto icons = Load<Db::Icons::Impls::IconsDatabase>("Game/Presentation");
  const auto tools = Load<Db::Objects::Impls::ToolForHarvestBase>("Game/Objects");
  const auto weapons = Load<Db::Weapons::Impls::WeaponBase>("Game/Objects");
  for (const EObjectType type : types::EnumValues<EObjectType>()) {
    if (type == EObjectType::None) continue;
    SCOPED_TRACE(types::EnumName(type));
    // The object's row decides what the other tables must hold: its group or its equipment type
    // selects the checks below.
    const Db::Objects::Vo::ObjectSettingVo& object = objects->GetObject(type);
    EXPECT_GT(object.MaxItemCountInSlot, 0);
    if (object.ObjectGroup == ObjectGroupType::Consumable) {
      EXPECT_NO_THROW(objects->GetConsumable(type));
    } else if (object.ObjectGroup == ObjectGroupType::Station) {
      EXPECT_NO_THROW(objects->GetStationSetting(type));
    }
    // Comparing two booleans checks both directions: every tool must be known as one, and nothing
    // else may be.
    EXPECT_EQ(tools->IsTool(type), object.ObjectGroup == ObjectGroupType::Tool);
    // A resource must name the tool that harvests it, and for everything else the answer must be
    // None.
    EXPECT_EQ(tools->GetToolTypeByResource(type) != EObjectType::None,
              object.ObjectGroup == ObjectGroupType::Resource);
    // Weapons are told by their equipment type and not by their group.
    EXPECT_EQ(weapons->IsWeapon(type), object.EquipmentType == Db::Objects::EEquipmentType::Weapon);
    EXPECT_NO_THROW(looks->Get(type));
    EXPECT_TRUE(icons->GetIconObject(type));
  }
}

TEST_F(AllContent, LetsPlayersMakeWhatTheyBuild) {
  const auto receipts = Load<Db::Receipts::Impls::ReceiptsBase>("Game/Crafting");
  // What the station mostly makes it of; None when it does not make it.
  const auto material = [&](StationType station, EObjectType type) {
    const auto found = std::ranges::find_if(receipts->receipts, [&](const Db::Receipts::ReceiptVo& receipt) {
      // Only the first outcome identifies a recipe. With at(), an empty list raises an exception
      // instead of being read out of bounds.
      return receipt.StationType == station && receipt.Outcome.at(0).Type == type;
    });
    return found == receipts->receipts.end() ? EObjectType::None : found->Income.at(0).Type;
  };
  for (const auto& structure :
       Load<Db::Building::Impls::FastBuildingBase>("Game/Crafting")->primitiveStructures) {
    // The panel shows each piece by its material alone.
    std::set<EObjectType> materials{EObjectType::None};
    for (const EObjectType piece : structure.outcomeItems) {
      // The insert fails when the material is already in the set. Since None is there from the
      // start, a piece that its station cannot make fails just like the second of two pieces with
      // the same main material.
      EXPECT_TRUE(materials.insert(material(structure.stationType, piece)).second) << types::EnumName(piece);
    }
  }
}

// Containers never refill.
TEST_F(AllContent, NeverRunsOutOfFood) {
  const auto objects = Load<Db::Objects::Impls::ObjectsSettingBase>("Game");
  const auto feeds = [&](const Db::Receipts::ItemVo& item) {
    // The group is tested first, so the consumable row is read only for objects that should have
    // one.
    return objects->GetObject(item.Type).ObjectGroup == ObjectGroupType::Consumable &&
           objects->GetConsumable(item.Type).Hunger > 0;
  };
  for (const auto& location : Load<Db::Location::Impls::LocationSettingsBase>("Game/Spawn")->values) {
    // One feeding item in one resource is enough, but each location needs its own.
    EXPECT_TRUE(std::ranges::any_of(location.locationResources, [&](const auto& resource) {
      return std::ranges::any_of(resource.outcomeItems, feeds);
    }));
  }
  // The sandbox has recipes alone.
  const auto receipts = Load<Db::Receipts::Impls::ReceiptsBase>("Game/Crafting");
  EXPECT_TRUE(std::ranges::any_of(receipts->receipts,
                                  [&](const auto& receipt) { return feeds(receipt.Outcome.at(0)); }));
}

// Of the containers that the world and its enemies hold.
class Loot : public AllContent {
 protected:
  using Resources = std::vector<Db::DropContainer::ResourceInDropContainer>;

  // One separately filled space of a container: how many draws are made for it and how many slots
  // it offers. Name and resources are copies, so they do not depend on the loaded table.
  struct Compartment {
    std::string name;
    Resources resources;
    int draws;
    int slots;
  };

  // Turns four tables into one list, so that the tests can treat all loot alike. A plain, locked
  // or enemy container gives one compartment and a complex one gives two.
  std::vector<Compartment> Compartments() {
    using namespace Db::DropContainer::Impls;
    const auto slots = Load<Db::Container::Impls::GlobalContainerSettingsBase>("Game/Containers");
    std::vector<Compartment> all;
    const auto add = [&](const Db::DropContainer::ADropContainerVo& container) {
      all.push_back({container.name, container.resources, container.capacity, slots->ContainerCapacity()});
    };
    std::ranges::for_each(Load<SimpleDropContainersBase>("Game/Containers")->dropContainers, add);
    std::ranges::for_each(Load<LockedDropContainersBase>("Game/Containers")->dropContainers, add);
    // Enemy rows wrap their container, so the projection hands the inner member to add.
    std::ranges::for_each(Load<AiContainersBase>("Game/Ai")->containers, add, &AiContainerVo::container);
    for (const auto& container : Load<ComplexDropContainersBase>("Game/Containers")->dropContainers) {
      add(container);
      // The locked part has its own resources, its own number of draws and the inner slot limit.
      // It carries the same name as the outer part.
      all.push_back({container.name, container.lockedResources, container.lockedCapacity,
                     slots->InnerContainerCapacity()});
    }
    return all;
  }

  // Initialized after the AllContent base, whose constructor and device Load depends on.
  const std::shared_ptr<Db::Objects::Impls::ObjectsSettingBase> objects_ =
      Load<Db::Objects::Impls::ObjectsSettingBase>("Game");
};

TEST_F(Loot, FitsIntoItsContainer) {
  for (const auto& [name, resources, draws, slots] : Compartments()) {
    SCOPED_TRACE(name);
    // Each draw may need a slot of its own, so there must be at least one draw and no more draws
    // than slots.
    EXPECT_THAT(draws, testing::AllOf(testing::Ge(1), testing::Le(slots)));
    EXPECT_GT(MvUtils::Weight::WeightUtils::CalcWeightSum(resources), 0);
    for (const auto& resource : resources) {
      // None entries count in the weight sum above but name no object, so they have no stack size
      // to check.
      if (resource.objectType == EObjectType::None) continue;
      EXPECT_GE(resource.minCount, 1);
      // maxCount is treated as exclusive. With 2 and 6 the largest stack is 5; with 3 and 3 the
      // subtraction gives 2, so the maximum with minCount keeps it at 3.
      EXPECT_LE(std::max(resource.minCount, resource.maxCount - 1),
                objects_->GetObject(resource.objectType).MaxItemCountInSlot);
    }
  }
}

TEST_F(Loot, LeadsToEveryReceiptAndEverythingOfUse) {
  // Starts with all that can be found as loot and grows by what can be made from it.
  std::set<EObjectType> owned;
  for (const Compartment& compartment : Compartments()) {
    for (const auto& resource : compartment.resources) owned.insert(resource.objectType);
  }
  // A recipe counts as possible when its station is Regular or some owned object is a station of
  // that type, and when every ingredient is owned. Amounts are not considered.
  const auto canMake = [&](const Db::Receipts::ReceiptVo& receipt) {
    const auto isItsStation = [&](const auto& station) {
      return station.StationType == receipt.StationType && owned.contains(station.type);
    };
    return (receipt.StationType == StationType::Regular ||
            std::ranges::any_of(objects_->stationSettings, isItsStation)) &&
           std::ranges::all_of(receipt.Income, [&](const auto& item) { return owned.contains(item.Type); });
  };
  const auto receipts = Load<Db::Receipts::Impls::ReceiptsBase>("Game/Crafting")->receipts;
  // Repeats until a pass adds nothing, because a recipe may need the outcome of one further down
  // the list. If A needs B and B comes later, the first pass adds B, the second adds A and the
  // third ends the loop. It must end, since the set only grows and the outcomes are finite.
  for (std::size_t before = 0; before != owned.size();) {
    before = owned.size();
    for (const auto& receipt : receipts) {
      if (canMake(receipt)) owned.insert(receipt.Outcome.at(0).Type);
    }
  }

  // Checked after the loop, when the set is complete; during it a recipe may only be waiting for a
  // later one.
  for (const auto& receipt : receipts) EXPECT_TRUE(canMake(receipt)) << receipt.Name;
  // What only locations place.
  owned.insert({EObjectType::Note, EObjectType::Door, EObjectType::Balloon});
  for (const auto& object : objects_->objectSettings) {
    // Resources and containers are exempt, so they may exist without being found as loot or made.
    if (object.ObjectGroup == ObjectGroupType::Resource || object.ObjectGroup == ObjectGroupType::Container)
      continue;
    EXPECT_TRUE(owned.contains(object.type)) << object.Title;
  }
}

TEST_F(AllContent, FillsEveryKindOfContainer) {
  using Game::Models::Location::EContainerID;
  const auto simple = Load<Db::DropContainer::Impls::SimpleDropContainersBase>("Game/Containers");
  const auto locked = Load<Db::DropContainer::Impls::LockedDropContainersBase>("Game/Containers");
  const auto complex = Load<Db::DropContainer::Impls::ComplexDropContainersBase>("Game/Containers");
  for (const EContainerID id : types::EnumValues<EContainerID>()) {
    // Checks both directions: each real identifier has a simple container, and None has none.
    EXPECT_EQ(simple->TryGetByID(id) != nullptr, id != EContainerID::None) << types::EnumName(id);
  }
  // What houses hold.
  for (const EContainerID id : {EContainerID::Food, EContainerID::Resource, EContainerID::Clothing,
                                EContainerID::Medicine, EContainerID::Weapon}) {
    EXPECT_TRUE(locked->TryGetByID(id) && complex->TryGetByID(id)) << types::EnumName(id);
  }
}

TEST_F(AllContent, DescribesAllThatSpawns) {
  const auto spawn = Load<Db::Spawn::Impls::ObjectSpawnSettingsBase>("Game/Spawn");
  const auto prefabs = Load<Db::Prefabs::Impls::PrefabsBase>("Game/Presentation");
  // The lists are reached by pointer, so one loop serves all three without copying them.
  for (const auto* chances :
       {&spawn->EnvironmentObjectChance, &spawn->InterestPointObjectChance, &spawn->OasisChance}) {
    for (const auto& chance : *chances) EXPECT_NO_THROW(prefabs->Get(chance.PrefabName)) << chance.PrefabName;
  }
  const auto oases = Load<Db::Oasis::Impls::OasisBaseScriptable>("Game/Spawn");
  // The queue refers to oases by name, so a name without a matching oasis would only show when its
  // turn came.
  for (const std::string& name : oases->OasisSpawnQueue()) EXPECT_NO_THROW(oases->GetOasisByName(name));
}

TEST_F(AllContent, GivesEveryEnemyABody) {
  const auto enemies = Load<Db::Ai::Impl::ZombieSettingsBase>("Game/Ai");
  const auto hitboxes = Load<Db::Ai::Impl::AiHitboxSettingsBase>("Game/Ai");
  const auto looks = Load<Db::Ai::Impl::EnemyModelViewBase>("Game/Ai");
  for (const auto type : types::EnumValues<Db::Ai::EEnemyType>()) {
    SCOPED_TRACE(types::EnumName(type));
    EXPECT_GE(enemies->Get(type).MaxWakeCount(), 1);
    // The comparison is strict, so the speed less the penalty must stay above zero in each phase:
    // 1.0 and 0.4 leave 0.6, while equal values fail.
    for (const auto& phase : enemies->Get(type).PhaseSettings())
      EXPECT_GT(phase.SpeedNearDeath, phase.DamagedLegsSpeedPenalty) << "It would march on the spot";
    EXPECT_NO_THROW(hitboxes->GetHeadData(type));
    EXPECT_TRUE(std::ranges::any_of(looks->modelViews, [&](const Db::Ai::ModelViews& models) {
      // A row for the type with no views does not count, but another row for the same type may
      // still supply them.
      return models.enemyType == type && !models.views.empty();
    }));
  }
}

}  // namespace
