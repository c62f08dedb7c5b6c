// The shipped locations, as a player finds them.

#include <algorithm>
#include <array>
#include <set>

#include "core/db/tables/crafting.h"
#include "core/db/tables/location.h"
#include "core/db/tools.h"
#include "core/utils/scene/layers.h"
#include "engine/device/device.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/physics.h"
#include "game_model/generated/container_type_component.h"
#include "game_model/generated/water_component.h"
#include "location_test.h"
#include "presentation/cameras/ray_cast_provider.h"
#include "presentation/cameras/scene_cameras.h"
#include "presentation/linking/linked_entity_repository.h"
#include "presentation/topics.h"
#include "world/game_extensions.h"

namespace {

using namespace Game::Location;
using Db::EObjectType;
using types::Vector3;

engine::Physics& Physics() { return engine::Device::Current().physics(); }

// The names of the solid things within that sphere, the ground aside.
std::vector<std::string> ObstaclesAt(const Vector3& center, float radius) {
  std::array<engine::Handle<engine::Collider>, 4> found;
  const int count = Physics().OverlapSphere(center, radius, found, ~Utils::LayerMasks::GroundAndFloor(),
                                            engine::Triggers::Ignored);
  std::vector<std::string> names;
  for (int i = 0; i < count; ++i) names.push_back(found[i].ToString());
  return names;
}

class Village : public LocationTest {
 protected:
  Village() : LocationTest("FirstLocation") {}

  // Every place of that class is listed once, and stands free so high above something to walk on.
  template <class Place>
  void ExpectSound(const std::vector<engine::Handle<Place>>& listed, float height) {
    std::vector<Place*> pointers;
    for (const auto& place : listed) {
      pointers.push_back(place.Get());
      const Vector3 position = place->object().position();
      const auto ground = Physics().Raycast({position + Vector3::Up, Vector3::Down}, 3,
                                            Utils::LayerMasks::GroundAndFloor(), engine::Triggers::Ignored);
      EXPECT_NEAR(ground ? position.y - ground->point.y : -1, height, 0.02) << place.ToString();
      EXPECT_THAT(ObstaclesAt(position + Vector3::Up * 0.5f, 0.6f), testing::IsEmpty()) << place.ToString();
    }
    const auto present = view_->object().GetAllInChildren<Place>();
    EXPECT_EQ(present.size(), pointers.size());
    for (Place* place : present) EXPECT_EQ(std::ranges::count(pointers, place), 1) << place->object().name();
  }

  // As far as a body of the player's size gets on the straight way from one point to the next.
  Vector3 Walk(std::initializer_list<types::Vector2> way) {
    if (!walker_) {
      walker_ = AddPlace<engine::CharacterController>();
      walker_->radius(0.3f);
      walker_->height(1.8f);
      walker_->center({0, 0.9f, 0});
    }
    for (const types::Vector2& goal : way) {
      for (int step = 0; step < 2000; ++step) {
        const Vector3 position = walker_->object().position();
        const Vector3 left{goal.x - position.x, 0, goal.y - position.z};
        if (left.Length() < 0.1f) break;
        walker_->Move(left.Normalized() * 0.08f + Vector3::Down * 0.1f);
      }
    }
    return walker_->object().position();
  }
  // How far that point lies below the top of the water that holds it.
  float DepthOf(const Vector3& point) {
    for (const GameEntity* water : All(GameMatcher::Water())) {
      const types::Bounds& bounds = water->water().WaterBounds;
      if (bounds.Contains(point)) return bounds.Max().y - point.y;
    }
    return 0;
  }

  engine::Handle<engine::CharacterController> walker_;
};

MATCHER_P(IsAt, point, "") { return types::Distance(arg, point) < 0.15f; }

TEST_F(Village, ListsAllItsPlacesAndHasThemStandFree) {
  Start();
  std::vector<engine::Handle<AContainerPlace>> inHouses;
  for (const HouseWithContainers& house : view_->housesWithContainers)
    inHouses.insert(inHouses.end(), house.containerPlaces.begin(), house.containerPlaces.end());
  ExpectSound(inHouses, 0.5f);
  ExpectSound(view_->lootPlaces, 0.15f);
  ExpectSound(view_->locationResourcePlaces, 0);
  ExpectSound(view_->enemySpawnPointViews, 0);
  ExpectSound(view_->playerRespawnPointViews, 0);
  ExpectSound(view_->wayPointViews, 0);

  std::set<int> doors, containers;
  for (const auto& place : view_->doorPlaces) EXPECT_TRUE(doors.insert(place.index).second);
  for (const auto& place : view_->simpleContainerPlaces) EXPECT_TRUE(containers.insert(place.index).second);
  // Whatever can be looked at in the scene has its entity.
  for (auto* collider : view_->object().GetAllInChildren<engine::Collider>()) {
    if (collider->object().layer() != Utils::Layers::InteractableLayer()) continue;
    const auto& links = Get<Ecs::Utils::ILinkedEntityRepository>();
    const engine::SceneObject& object = collider->object();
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
  for (const auto& place : view_->lootPlaces) {
    for (const auto& loot : Get<Db::Location::ILootBase>().GetAllByType(place->resourceType))
      found.insert(loot.objectType);
  }
  const auto& receipts = Table<Db::Receipts::Impls::ReceiptsBase>().receipts;
  const auto isFound = [&](const auto& item) { return found.contains(item.Type); };
  const auto canCraft = [&](const Db::Receipts::ReceiptVo& receipt) {
    const auto isItsStation = [&](EObjectType type) {
      return types::EnumName(type) == types::EnumName(receipt.StationType);
    };
    return std::ranges::all_of(receipt.Income, isFound) &&
           (receipt.StationType == Db::Stations::StationType::Regular ||
            std::ranges::any_of(found, isItsStation));
  };
  const auto canHarvest = [&](EObjectType resource) {
    return found.contains(Get<Db::Objects::IToolForHarvestBase>().GetToolTypeByResource(resource));
  };
  for (std::size_t known = 0; std::exchange(known, found.size()) != found.size();) {
    for (const auto& receipt : receipts) {
      if (canCraft(receipt)) found.insert(receipt.Outcome.at(0).Type);
    }
    for (const auto& place : view_->locationResourcePlaces) {
      if (!canHarvest(place->ObjectType)) continue;
      const auto& resource =
          Get<Db::Location::ILocationSettingsBase>().GetResourceSettings({}, place->ObjectType);
      for (const auto& item : resource.outcomeItems) found.insert(item.Type);
    }
  }
  for (const auto& receipt : receipts) EXPECT_TRUE(canCraft(receipt)) << receipt.Name;
  for (const auto& place : view_->locationResourcePlaces)
    EXPECT_TRUE(canHarvest(place->ObjectType)) << place.ToString();
}

TEST_F(Village, HasSandOnItsBeachAlone) {
  Start();
  Game::Models::Camera::Impl::PlayerCameraHolder noCamera;
  Game::Utils::Raycast::Impl::RayCastProvider rays(Game(), noCamera);
  for (const float z : {-11.0f, 0.0f, 30.0f}) {
    bool isSand = false;
    rays.GetMapPositionByLayerAndTag(0, z, isSand);
    EXPECT_EQ(isSand, z < 14) << z;
  }
}

// Keeps the player and the cameras from asking for their views.
struct WithoutActors final : Implements<inject::IInitializable> {
  void Initialize() override {
    for (GameEntity* actor : Contexts::sharedInstance().game().GetGroup(GameMatcher::Prefab()))
      actor->isInstantiate(false);
  }
};

TEST_F(Village, ShowsWhatItHasGeneratedOnItsPlaces) {
  Use(Modules::Presentation::RegisterLinkSystems,
      [](inject::Container& container) { container.BindInterfaces<WithoutActors>().Single(); });
  Start();
  Step(2);
  std::vector<Vector3> places;
  for (auto* place : view_->object().GetAllInChildren<AContainerPlace>())
    places.push_back(place->object().position());
  for (const auto& place : view_->lootPlaces) places.push_back(place->Position());
  for (const auto& place : view_->locationResourcePlaces) places.push_back(place->Position());

  const auto generated = All(GameMatcher::Instantiate());
  EXPECT_GT(generated.size(), 100u);
  for (const GameEntity* entity : generated) {
    ASSERT_TRUE(entity->hasLink() && entity->isCanBeInteracted()) << entity->ToString();
    EXPECT_TRUE(std::ranges::any_of(places, testing::Matches(IsAt(GetPosition(*entity)))))
        << entity->ToString();
  }
}

TEST_F(Village, AllWatersLieAtTheLevelOfTheCamerasOneWaterLine) {
  Start();
  const auto waters = All(GameMatcher::Water());
  ASSERT_EQ(waters.size(), 2u);
  EXPECT_NEAR(waters[0]->water().WaterBounds.Max().y, waters[1]->water().WaterBounds.Max().y, 1e-4);
}

TEST_F(Village, CanBeWalkedFromThePierThroughAHouseAndThePondToTheLookout) {
  Start();
  EXPECT_THAT(Walk({{-14, 0}, {-14, -37}}), IsAt(Vector3{-14, 0.25f, -37}));
  EXPECT_GT(DepthOf(Walk({{-14, 0}, {-5, 0}, {-5, -42}})), 5) << "the sea";

  EXPECT_LT(Walk({{-5, 0}, {0, 0}, {0, 26}, {11, 26}}).x, 8) << "the closed door of the smokehouse";
  for (GameEntity* door : All(GameMatcher::Door())) door->isOpened(true);
  Play(1);
  EXPECT_THAT(Walk({{11, 26}}), IsAt(Vector3{11, 0.5f, 26}));

  const float pond = DepthOf(Walk({{0, 26}, {0, 48}, {-24, 50}, {-30, 82}, {-48, 82}}));
  EXPECT_TRUE(pond > 0.5f && pond < 1.5f) << "to swim in, but not to drown in: " << pond;
  EXPECT_THAT(Walk({{54, 82}}), IsAt(Vector3{54, 7.5f, 82}));
  EXPECT_LT(Walk({{200, 82}}).x, 80) << "the cliffs";
}

TEST_F(LocationTest, TestLocationLeavesRoomForTheScenarios) {
  Start();
  for (float z = -4; z <= 25; ++z) EXPECT_THAT(ObstaclesAt({0, 1, z}, 12), testing::IsEmpty()) << z;
}

}  // namespace
