// The shipped templates, as the player's own body and eyes meet them.

#include "game_model/generated/game_context.h"
#include "rules_test.h"
#include "walking_player.h"
#include "world/game_entities.h"

namespace {

using Db::EObjectType;
using types::Quaternion;
using types::Vector3;

class Shapes : public RulesTest {
 protected:
  // The constructor runs before SetUp, so the interactions are in place by the time the player
  // starts.
  Shapes() { player_.UseInteractions(); }
  void SetUp() override { player_.Start(); }

  // The flag that asks for a view is raised last, when type and pose are known. No frame is played
  // here, so the piece can be walked on only after the next Step or Play.
  void Build(EObjectType type, const Vector3& position, const Quaternion& rotation = {}) {
    GameEntity& piece = *CreateWithUid(contexts().game());
    piece.AddObjectType(type);
    piece.AddPosition(position);
    piece.AddRotation(rotation);
    piece.isInstantiate(true);
  }

  // Until he has come so far along that direction, or for five seconds.
  void Walk(const Vector3& direction, float goal) {
    // The direction must have length 1 for the goal to be a distance. Walking back from 5.5 with a
    // goal of 0 begins at -5.5 and ends at the origin. Running out of time is not reported here;
    // the caller's check of the height shows it.
    player_.HoldStick({direction.x, direction.z});
    for (int tenth = 0; tenth < 50 && types::Dot(player_.Position(), direction) < goal; ++tenth) Play(0.1);
    player_.ReleaseStick();
    Play(0.5);
  }

  WalkingPlayer player_{*this};
};

TEST_F(Shapes, StairsLeadToTheUpperFloorAndBackInAllFourDirections) {
  Build(EObjectType::WoodenFloor, {});
  for (const float yaw : {0.0f, 90.0f, 180.0f, 270.0f}) {
    const Quaternion rotation = Quaternion::FromEuler({0, yaw, 0});
    // With a yaw of 90 this is (0, 0, 1), so the stairs stand at z = 3 and the upper floor at z =
    // 6, 3 higher.
    const Vector3 upstairs = rotation * Vector3::Left;
    Build(EObjectType::WoodenFloor, upstairs * 3);
    Build(EObjectType::Stairs, upstairs * 3, rotation);
    Build(EObjectType::WoodenFloor, upstairs * 6 + Vector3::Up * 3);
    Walk(upstairs, 5.5f);
    EXPECT_NEAR(player_.Position().y, 3.1, 0.02) << yaw;
    // Coming back to the middle also puts him in place for the next direction.
    Walk(-upstairs, 0);
    EXPECT_NEAR(player_.Position().y, 0.1, 0.02) << yaw;
  }
}

TEST_F(Shapes, AContainerOneStepAheadIsSeenLevelAndFromAboveButNotTouched) {
  for (const float height : {0.5f, 1.0f}) {
    SCOPED_TRACE(height);
    GameEntity& container = *CreateDropContainer(contexts().game(), {0, height, 1}, {});
    container.AddInspectionTime(1);
    // Level, 48 degrees down, and level again.
    for (const float pixels : {0.0f, -600.0f, 600.0f}) {
      if (pixels != 0) player_.Swipe({0, pixels});
      Play(0.5);
      // Only the swipe of -600 may leave him looking down: the sine of 48 degrees is 0.743, just
      // past the limit of 0.7.
      EXPECT_EQ(player_.Camera().forward().y < -0.7f, pixels < 0);
      EXPECT_TRUE(container.isInteracting()) << pixels;
    }
    EXPECT_LT(player_.Position().Length(), 0.02);
    // Removed before the next height is tried, so that only one container is ever in front of him.
    container.isDestroyed(true);
    Step(2);
  }
}

}  // namespace
