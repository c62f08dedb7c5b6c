/*
 * Checks how swipes, look commands and targets turn the camera and the player's body, and how
 * walls hold the camera back. Input is queued first and takes effect in the frames stepped
 * afterwards, so each test steps before it measures. Where a command must not act, the tests also
 * check that it does not linger in the action context.
 */
#include "actions/action_requests.h"
#include "core/db/presentation/camera.h"
#include "core/uid_generator.h"
#include "core/values/angles.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/uid_component.h"
#include "player_test.h"
#include "world/game_entities.h"

namespace {

using types::Quaternion;
using types::Vector3;

class Look : public PlayerTest {
 protected:
  void SetUp() override { player_.Start(); }

  // Pitch, yaw and roll, each within -180 and 180.
  static Vector3 AnglesOf(const engine::SceneObject& object) {
    // Folds each angle around zero, so that 330 reads as -30 and can be compared with negative
    // limits.
    const Vector3 angles = object.rotation().ToEuler();
    return {types::DeltaAngle(0, angles.x), types::DeltaAngle(0, angles.y), types::DeltaAngle(0, angles.z)};
  }
};

// 300 is the same direction as -60 and comes back unchanged. Angles outside go to the nearer limit
// around the circle: 200 is 100 away from -60 but 130 from 70. 185 is 115 away from both, and the
// upper limit wins.
TEST(ClampAngle, ComparesOnTheCircle) {
  for (const auto& [angle, clamped] :
       {std::pair(10.f, 10.f), {300, 300}, {80, 70}, {290, -60}, {200, -60}, {170, 70}, {185, 70}}) {
    EXPECT_EQ(Game::Utils::ClampAngle(angle, -60, 70), clamped) << angle;
  }
}

TEST_F(Look, TheCameraLooksOverHisShoulderAndItsEntityFollows) {
  EXPECT_THAT(player_.Camera().position(), Near({0.5f, 1.4f, -1.5f}));

  // The drags of one frame add up.
  player_.Swipe({1000, 0});
  // Together the swipes make 1125 across and -375 up, which at 12.5 per degree gives a yaw of 90
  // and a pitch of 30. The body takes over the yaw alone. The camera ends 1.5 times cos 30, about
  // 1.3, behind him.
  player_.Swipe({125, -375});
  Step(2);
  EXPECT_THAT(AnglesOf(player_.Camera()), Near({30, 90, 0}));
  EXPECT_THAT(AnglesOf(player_.Body()), Near({0, 90, 0}));
  EXPECT_THAT(player_.Camera().position(), Near({-1.3f, 2.16f, -0.5f}));
  EXPECT_EQ(game().cameraEntity()->position().Value, player_.Camera().position());
  EXPECT_EQ(game().cameraEntity()->lookDirection().Value, player_.Camera().forward());
}

// The camera keeps about 0.1 off a wall: the side wall's face is at x 0.4 and it stops at 0.3, the
// rear one's is at z -0.6 and it stops near -0.51. Only its place changes, not its direction.
TEST_F(Look, TheCameraStopsBeforeWallsButNotBeforeEnemies) {
  player_.Block({0, 1, -1.5f}, {8, 4, 1}, "Ai");
  Step();
  EXPECT_THAT(player_.Camera().position(), Near({0.5f, 1.4f, -1.5f}));
  player_.Block({0.9f, 1, 0}, {1, 4, 8});
  Step();
  EXPECT_THAT(player_.Camera().position(), Near({0.3f, 1.4f, -1.5f})) << "the wall goes through his shoulder";
  player_.Block({0, 1, -1.1f}, {8, 4, 1}, "Floor");
  Step();
  EXPECT_THAT(player_.Camera().position(), Near({0.3f, 1.4f, -0.51f}));
  EXPECT_THAT(AnglesOf(player_.Camera()), Near({0, 0, 0}));
}

TEST_F(Look, ThePitchStaysWithinItsLimits) {
  const auto& limits = Get<Db::Camera::ICameraBase>().Settings();
  // At 12.5 per degree this asks for a pitch of -96. Past the vertical the heading would flip, so
  // the body must be seen to stay at yaw 0.
  player_.Swipe({0, 1200});
  Step(2);
  EXPECT_NEAR(AnglesOf(player_.Camera()).x, limits.MinAngle, 0.01);
  EXPECT_THAT(AnglesOf(player_.Body()), Near({0, 0, 0})) << "the look has gone beyond the vertical";

  Ecs::Action::CreatePlayerLook(action(), Quaternion::FromEuler({85, 0, 0}));
  Step(2);
  EXPECT_NEAR(AnglesOf(player_.Camera()).x, limits.MaxAngle, 0.01);
}

// The swipe is discarded and not kept for later.
TEST_F(Look, TheDeadDoNotLookAbout) {
  Player().isPlayerDead(true);
  player_.Swipe({500, 0});
  Step(2);
  EXPECT_THAT(AnglesOf(player_.Camera()), Near({0, 0, 0}));
  EXPECT_TRUE(action().entities().empty());
}

TEST_F(Look, TheViewTurnsToATargetUntilItArrivesOrTheTargetGoes) {
  player_.Body().position({20, 0, 20});
  GameEntity& target = *game().CreateEntity();
  target.AddUid(UidGenerator::Next());
  target.AddPosition({10, 0, 22});
  // The offset is added to the target's position, so the view aims at {10, 3, 22}, measured from
  // the camera and not from the body.
  action().ReplaceLookTo(target.uid().Value, Vector3::Up * 3);
  Step(5);
  EXPECT_TRUE(action().hasLookTo());
  Play(4);
  EXPECT_FALSE(action().hasLookTo());
  EXPECT_LT(types::Angle(player_.Camera().forward(), Vector3{10, 3, 22} - player_.Camera().position()), 1);

  action().ReplaceLookTo(target.uid().Value, Vector3::Forward * 30);
  target.Destroy();
  Step();
  EXPECT_FALSE(action().hasLookTo());
}

// These places lie so close to the player that the direction to them shifts as the camera swings
// round. The turn must still come to an end at each of them.
TEST_F(Look, TheViewStopsTurningToWhatLiesAtHisFeetOrWhenHeDragsIt) {
  GameEntity& target = *game().CreateEntity();
  target.AddUid(UidGenerator::Next());
  for (const Vector3& place :
       {Vector3{0, 0, 0.1f}, {-0.4f, 0, -0.3f}, {0, 0, 1}, {-0.8f, 0, 0}, {0, 0, -0.7f}}) {
    target.ReplacePosition(place);
    action().ReplaceLookTo(target.uid().Value, Vector3::Zero);
    Play(4);
    EXPECT_FALSE(action().hasLookTo()) << place.ToString();
  }
  // A distant target keeps the turn going for more than two frames, so it is the swipe that ends
  // it.
  target.ReplacePosition({10, 0, -10});
  action().ReplaceLookTo(target.uid().Value, Vector3::Zero);
  Step(2);
  EXPECT_TRUE(action().hasLookTo());
  player_.Swipe({100, 0});
  Step(2);
  EXPECT_FALSE(action().hasLookTo());
}

// Three frames pass but the wood moves only 0.1, which is speed 3 over a single frame of a
// thirtieth of a second. The command for the empty uid moves nothing and is removed as well.
TEST_F(Look, AMoveCommandMovesAViewByOneFramesWay) {
  GameEntity& wood = *CreateEnvironment(game(), "Driftwood", {5, 0, 5}, {});
  wood.AddSpeed(3);
  Step();
  action().CreateEntity()->AddMoveTo(wood.uid().Value, Vector3::Right);
  action().CreateEntity()->AddMoveTo(Uid::Empty, Vector3::Right);
  Step(3);
  EXPECT_THAT(GetPosition(wood), Near({5.1f, 0, 5}, 1e-4f));
  EXPECT_TRUE(action().entities().empty());
}

}  // namespace
