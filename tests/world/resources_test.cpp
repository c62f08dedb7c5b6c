/*
 * Drives one plant from emptied through waiting to grown again, and checks that a loaded wait goes
 * on from where it stood. The fixture writes the plant's settings and its place before the scene
 * starts. The tests then set components by hand and step or play the scene, so that the systems
 * have to react to what changed.
 */
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "core/db/tables/location.h"
#include "core/utils/scene/layers.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/position_component.h"
#include "location_test.h"
#include "world/objects/game_object_factory.h"

namespace {

using namespace Game::Location;
using Db::EObjectType;
using Db::Location::Impls::LocationSettingsBase;
using types::Vector3;

class Resources : public LocationTest {
 protected:
  static constexpr Vector3 Root{0, 0, 20};

  Resources() {
    // The location's first record lacks it.
    Table<LocationSettingsBase>().values = {{}, {.locationResources = {{EObjectType::Plant, 7, 7, 2, {}}}}};
    view_->locationResourcePlaces.push_back(AddPlace<LocationResourcePlace>(Root));
    view_->locationResourcePlaces.back()->ObjectType = EObjectType::Plant;
  }
};

TEST_F(Resources, GrowAgainAfterTheirTimeOnceThePlayerIsAwayAndLooksElsewhere) {
  Start();
  GameEntity& plant = *All(GameMatcher::Resource()).at(0);
  EXPECT_EQ(plant.durability().Value, 7);

  // Emptying does not remove the entity. It is hidden and closed to interaction, so this reference
  // stays valid down to the last expectation.
  plant.isInteracting(true);
  plant.ReplaceDurability(0);
  Step();
  EXPECT_TRUE(plant.isInvisible() && !plant.isCanBeInteracted());
  EXPECT_EQ(contexts().action().GetGroup(ActionMatcher::RemoveInteractingFromItem()).size(), 1u);
  // The wait is over somewhere between 1.9 and 2.9 seconds of play.
  Play(1.9);
  EXPECT_FALSE(plant.isPendingRespawn());
  Play(1);
  EXPECT_TRUE(plant.isPendingRespawn()) << "in front";

  // From here on one hindrance is lifted as the next is set up, so that a single one holds the
  // plant back at a time. At z 25 the player is 5 from the root and still too near.
  Player().ReplacePosition(Root + Vector3{0, 0, 5});
  Step(3);
  EXPECT_TRUE(plant.isPendingRespawn()) << "behind, but near";
  Player().ReplacePosition(Root + Vector3{0, 0, 6});
  plant.isResourceDestroying(true);
  // Sinking has moved the plant away from its root, so the last expectation also shows that
  // growing again puts it back.
  plant.ReplacePosition({0, -3, 0});
  Step(3);
  EXPECT_TRUE(plant.isPendingRespawn()) << "still sinking";

  plant.isResourceDestroying(false);
  const auto floor = engine::SceneObject::Create("Floor");
  floor->layer(Utils::Layers::FloorLayer());
  floor->position(Root);
  floor->Add<engine::BoxCollider>();
  Step(3);
  EXPECT_TRUE(plant.isPendingRespawn()) << "built over";

  engine::Destroy(*floor);
  Step(2);
  EXPECT_TRUE(plant.isCanBeInteracted() && !plant.isInvisible());
  EXPECT_EQ(plant.durability().Value, 7);
  EXPECT_EQ(plant.position().Value, Root);
}

// The entity must be made between composing and starting, so that the start finds it as a saved
// one. It has 30 left of 100, and a wait begun afresh would show 100.
TEST_F(Resources, KeepTheTimeThatTheyHadLeftWhenSaved) {
  Compose();
  Game().isGameLoaded(true);
  GameEntity& plant = *Get<Game::Utils::Factories::IGameObjectFactory>().CreateResource(EObjectType::Plant);
  plant.AddDurability(0);
  plant.AddRespawnTime(100);
  plant.AddOwner(Uid(9000));
  plant.AddCountdown(30);
  Start();
  EXPECT_TRUE(plant.isInvisible());
  EXPECT_NEAR(plant.countdown().CurrentTimeS, 30, 0.1);
}

}  // namespace
