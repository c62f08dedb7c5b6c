// The land and the waters of the village.

#include "core/utils/scene/ray_casts.h"
#include "engine/physics/character_controller.h"
#include "game_model/generated/water_component.h"
#include "location_test.h"

namespace {

using types::Vector3;

class VillageGround : public LocationTest {
 protected:
  VillageGround() : LocationTest("FirstLocation") {}

  // As far as a body of the player's size gets on the straight way from one point to the next.
  Vector3 Walk(std::initializer_list<types::Vector2> way) {
    // The walker is made once and kept, so a later call goes on from where the last one ended. The
    // order of the walks in a test therefore matters.
    if (!walker_) {
      walker_ = AddPlace<engine::CharacterController>();
      walker_->radius(0.3f);
      walker_->height(1.8f);
      // Half the height, which puts the object's position at the feet.
      walker_->center({0, 0.9f, 0});
    }
    for (const types::Vector2& goal : way) {
      // Ends a way that is blocked: the walker uses up its steps against the obstacle and then
      // turns to the next goal. At 0.08 a step, one leg can cover 160 at most.
      for (int step = 0; step < 2000; ++step) {
        const Vector3 position = walker_->object().position();
        // Height is left out, so a goal counts as reached whatever the ground there.
        const Vector3 left{goal.x - position.x, 0, goal.y - position.z};
        if (left.Length() < 0.1f) break;
        // The pull downwards in each step keeps the walker on the ground where it slopes or drops.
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
    // A point outside all waters has no depth.
    return 0;
  }

  engine::Handle<engine::CharacterController> walker_;
};

// A little wider than the 0.1 at which a walk stops short of its goal, which leaves some room for
// the height.
MATCHER_P(IsAt, point, "") { return types::Distance(arg, point) < 0.15f; }

TEST_F(VillageGround, HasSandOnItsBeachAlone) {
  Start();
  auto& rays = Get<Game::Utils::Raycast::IRayCastProvider>();
  for (const float z : {-11.0f, 0.0f, 30.0f}) {
    bool isSand = false;
    rays.GetMapPositionByLayerAndTag(0, z, isSand);
    EXPECT_EQ(isSand, z < 14) << z;
  }
}

TEST_F(VillageGround, AllWatersLieAtTheLevelOfTheCamerasOneWaterLine) {
  Start();
  const auto waters = All(GameMatcher::Water());
  ASSERT_EQ(waters.size(), 2u);
  EXPECT_NEAR(waters[0]->water().WaterBounds.Max().y, waters[1]->water().WaterBounds.Max().y, 1e-4);
}

TEST_F(VillageGround, CanBeWalkedFromThePierThroughAHouseAndThePondToTheLookout) {
  Start();
  EXPECT_THAT(Walk({{-14, 0}, {-14, -37}}), IsAt(Vector3{-14, 0.25f, -37}));
  // The walker does not swim but sinks to the bottom, so its depth is that of the water.
  EXPECT_GT(DepthOf(Walk({{-14, 0}, {-5, 0}, {-5, -42}})), 5) << "the sea";

  EXPECT_LT(Walk({{-5, 0}, {0, 0}, {0, 26}, {11, 26}}).x, 8) << "the closed door of the smokehouse";
  for (GameEntity* door : All(GameMatcher::Door())) door->isOpened(true);
  // Gives the doors time to swing out of the way before the walk goes on from where it was
  // stopped.
  Play(1);
  EXPECT_THAT(Walk({{11, 26}}), IsAt(Vector3{11, 0.5f, 26}));

  const float pond = DepthOf(Walk({{0, 26}, {0, 48}, {-24, 50}, {-30, 82}, {-48, 82}}));
  EXPECT_TRUE(pond > 0.5f && pond < 1.5f) << "to swim in, but not to drown in: " << pond;
  EXPECT_THAT(Walk({{54, 82}}), IsAt(Vector3{54, 7.5f, 82}));
  // From 54 to 200 takes 1825 steps, which is within the limit of 2000. Stopping before 80 is thus
  // the work of an obstacle and not of the limit.
  EXPECT_LT(Walk({{200, 82}}).x, 80) << "the cliffs";
}

}  // namespace
