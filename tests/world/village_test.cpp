// The shipped locations, as a player finds them.

#include <algorithm>
#include <array>
#include <set>

#include "core/db/items/tools.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/location.h"
#include "core/utils/scene/layers.h"
#include "engine/device/device.h"
#include "engine/physics/physics.h"
#include "game_model/generated/container_type_component.h"
#include "location_test.h"
#include "presentation/linked_entity_repository.h"
#include "presentation/linking/registration.h"
#include "world/game_entities.h"

namespace {

using namespace Game::Location;
using Db::EObjectType;
using types::Vector3;
using Names = std::vector<std::string>;

engine::Physics& Physics() { return engine::Device::Current().physics(); }

// The names of the solid things within that sphere, the ground aside.
Names ObstaclesAt(const Vector3& center, float radius) {
  // Four is the most that can be reported. That is enough, as the callers only compare with an
  // empty list and use the names to explain a failure.
  std::array<engine::Handle<engine::Collider>, 4> found;
  const int count = Physics().OverlapSphere(center, radius, found, ~Utils::LayerMasks::GroundAndFloor(),
                                            engine::Triggers::Ignored);
  Names names;
  for (int i = 0; i < count; ++i) names.push_back(found[i].ToString());
  return names;
}

using Places = std::vector<engine::Component*>;

// With equal sizes and each present place listed exactly once, there is no room left in the list
// for duplicates or for places from elsewhere.
void ExpectListedOnce(const Places& present, const Places& listed) {
  EXPECT_EQ(present.size(), listed.size());
  for (engine::Component* place : present)
    EXPECT_EQ(std::ranges::count(listed, place), 1) << place->object().name();
}

void ExpectToStandFree(const Places& places, float height) {
  for (engine::Component* place : places) {
    SCOPED_TRACE(engine::Handle<engine::Component>(place).ToString());
    const Vector3 position = place->object().position();
    // The ray starts 1 above the place and is 3 long, so it finds ground down to 2 below. Starting
    // higher also lets it find ground that lies slightly above the place.
    const auto ground = Physics().Raycast({position + Vector3::Up, Vector3::Down}, 3,
                                          Utils::LayerMasks::GroundAndFloor(), engine::Triggers::Ignored);
    // Without any ground the value is -1, which is far from the heights asked for and fails the
    // check.
    EXPECT_NEAR(ground ? position.y - ground->point.y : -1, height, 0.02);
    // The sphere reaches from 0.1 below the place to 1.1 above it. It may dip into the ground,
    // because the ground is masked out.
    EXPECT_EQ(ObstaclesAt(position + Vector3::Up * 0.5f, 0.6f), Names{});
  }
}

class Village : public LocationTest {
 protected:
  Village() : LocationTest("FirstLocation") {}

  // Every place of that class is listed once, and stands free so high above something to walk on.
  template <class Place>
  void ExpectSound(const std::vector<engine::Handle<Place>>& listed, float height) {
    Places pointers, present;
    for (const auto& place : listed) pointers.push_back(place.Get());
    // Searches the scene itself, so a place that was put there but never listed is found as well.
    for (Place* place : view_->object().GetAllInChildren<Place>()) present.push_back(place);
    ExpectListedOnce(present, pointers);
    ExpectToStandFree(pointers, height);
  }
};

TEST_F(Village, ListsAllItsPlacesAndHasThemStandFree) {
  Start();
  // The containers of all houses are checked as one list, because the search through the scene
  // cannot tell which house a place belongs to.
  std::vector<engine::Handle<AContainerPlace>> inHouses;
  for (const HouseWithContainers& house : view_->housesWithContainers)
    inHouses.insert(inHouses.end(), house.containerPlaces.begin(), house.containerPlaces.end());
  ExpectSound(inHouses, 0.5f);
  ExpectSound(view_->lootPlaces, 0.15f);
  ExpectSound(view_->locationResourcePlaces, 0);
  ExpectSound(view_->enemySpawnPointViews, 0);
  ExpectSound(view_->playerRespawnPointViews, 0);
  ExpectSound(view_->wayPointViews, 0);

  // Saved doors and containers find their places by index, so two places with the same index could
  // not be told apart after loading. Inserting a number that is already there gives false.
  std::set<int> doors, containers;
  for (const auto& place : view_->doorPlaces) EXPECT_TRUE(doors.insert(place.index).second);
  for (const auto& place : view_->simpleContainerPlaces) EXPECT_TRUE(containers.insert(place.index).second);
  // Whatever can be looked at in the scene has its entity.
  for (auto* collider : view_->object().GetAllInChildren<engine::Collider>()) {
    if (collider->object().layer() != Utils::Layers::InteractableLayer()) continue;
    const auto& links = Get<Ecs::Utils::ILinkedEntityRepository>();
    const engine::SceneObject& object = collider->object();
    // The collider may sit on the linked object itself or on a child of it, so either of the two
    // may be the one that is registered.
    EXPECT_TRUE(links.HasItem(object.InstanceId()) || links.HasItem(object.parent()->InstanceId()))
        << object.name();
  }
}

TEST_F(Village, FillsWithAllKindsOfContainerAndYieldsWhatTheRecipesNeed) {
  Start();
  std::set<Db::DropContainer::EDropContainerType> kinds;
  for (const GameEntity* container : All(GameMatcher::DropContainer()))
    kinds.insert(container->containerType().Value);
  EXPECT_EQ(kinds.size(), 3u);
  EXPECT_EQ(All(GameMatcher::Loot()).size(), 40u);

  // With empty hands, as in the sandbox: what lies about must lead to the tools, and they to all the rest.
  std::set<EObjectType> found;
  // Collects what the places could yield according to the table, not what this start happened to
  // generate, so the outcome does not depend on chance.
  for (const auto& place : view_->lootPlaces) {
    for (const auto& loot : Get<Db::Location::ILootBase>().GetAllByType(place->resourceType))
      found.insert(loot.objectType);
  }
  const auto& receipts = Table<Db::Receipts::Impls::ReceiptsBase>().receipts;
  const auto isFound = [&](const auto& item) { return found.contains(item.Type); };
  const auto canCraft = [&](const Db::Receipts::ReceiptVo& receipt) {
    const auto isItsStation = [&](EObjectType type) {
      // Stations and objects are separate enumerations, so a station is matched with the object
      // that has the same name.
      return types::EnumName(type) == types::EnumName(receipt.StationType);
    };
    return std::ranges::all_of(receipt.Income, isFound) &&
           (receipt.StationType == Db::Stations::StationType::Regular ||
            std::ranges::any_of(found, isItsStation));
  };
  // A resource can be harvested once its tool is among the things found, whether picked up or
  // crafted.
  const auto canHarvest = [&](EObjectType resource) {
    return found.contains(Get<Db::Objects::IToolForHarvestBase>().GetToolTypeByResource(resource));
  };
  // Repeats until a round adds nothing, since a crafted tool can open a resource and that resource
  // further recipes. If 10 kinds become 14, the next check compares 10 with 14 and goes on; if the
  // round after adds none, 14 meets 14 and it ends. It must end, as the set only grows and the
  // kinds are limited.
  for (std::size_t known = 0; std::exchange(known, found.size()) != found.size();) {
    for (const auto& receipt : receipts) {
      // Only the first outcome of a recipe counts as gained.
      if (canCraft(receipt)) found.insert(receipt.Outcome.at(0).Type);
    }
    for (const auto& place : view_->locationResourcePlaces) {
      if (!canHarvest(place->ObjectType)) continue;
      const auto& resource =
          Get<Db::Location::ILocationSettingsBase>().GetResourceSettings({}, place->ObjectType);
      for (const auto& item : resource.outcomeItems) found.insert(item.Type);
    }
  }
  // Checked once nothing more can be gained, so a recipe that fails here is out of reach in any
  // order of play.
  for (const auto& receipt : receipts) EXPECT_TRUE(canCraft(receipt)) << receipt.Name;
  for (const auto& place : view_->locationResourcePlaces)
    EXPECT_TRUE(canHarvest(place->ObjectType)) << place.ToString();
}

// Keeps the player and the cameras from asking for their views.
struct WithoutActors final : Implements<inject::IInitializable> {
  void Initialize() override {
    // Needs no copy of the group: the loop changes another component than the one by which the
    // group is formed, so no entity leaves it on the way.
    for (GameEntity* actor : Contexts::sharedInstance().game().GetGroup(GameMatcher::Prefab()))
      actor->isInstantiate(false);
  }
};

TEST_F(Village, ShowsWhatItHasGeneratedOnItsPlaces) {
  Use(Modules::Presentation::Linking::RegisterSystems,
      [](inject::Container& container) { container.BindInterfaces<WithoutActors>().Single(); });
  Start();
  // The views are made and linked by systems, which need steps to run after the start.
  Step(2);
  std::vector<Vector3> places;
  // Taken from the scene, so this covers the containers of houses and the simple ones together.
  for (auto* place : view_->object().GetAllInChildren<AContainerPlace>())
    places.push_back(place->object().position());
  for (const auto& place : view_->lootPlaces) places.push_back(place->Position());
  for (const auto& place : view_->locationResourcePlaces) places.push_back(place->Position());

  const auto generated = All(GameMatcher::Instantiate());
  // Without this the loop below would pass even if nothing had been generated.
  EXPECT_GT(generated.size(), 100u);
  for (const GameEntity* entity : generated) {
    ASSERT_TRUE(entity->hasLink() && entity->isCanBeInteracted()) << entity->ToString();
    // Only nearness to some place is asked for, not to one of the matching kind. The 0.15 allows
    // for views that do not sit exactly on their place.
    const auto isItsPlace = [&](const Vector3& place) {
      return types::Distance(place, GetPosition(*entity)) < 0.15f;
    };
    EXPECT_TRUE(std::ranges::any_of(places, isItsPlace)) << entity->ToString();
  }
}

TEST_F(LocationTest, TestLocationLeavesRoomForTheScenarios) {
  Start();
  // Thirty spheres of radius 12, one unit apart, clear a lane from z -16 to 37. The other tests
  // put players, enemies and houses there and rely on nothing solid being in the way except the
  // ground.
  for (float z = -4; z <= 25; ++z) EXPECT_EQ(ObstaclesAt({0, 1, z}, 12), Names{}) << z;
}

}  // namespace
