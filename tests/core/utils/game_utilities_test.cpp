/*
 * Exercises the game's scene helpers on a simulated device: ray casts, delayed and gradual
 * changes, resetting, layers, settings and rounding. The ray tests place colliders, a player or a
 * camera and then ask what a ray meets. The timed tests move the clock by hand with Step, so
 * nothing waits for real time. Layers are shared by the whole process, so their tests start with a
 * FreshProcess.
 */
#include <gtest/gtest.h>

#include "composition/game_classes.h"
#include "core/db/remote/round_settings.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/scene_behaviours.h"
#include "core/utils/scene/scene_helpers.h"
#include "core/values/vectors.h"
#include "engine/device/device.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_entity.h"
#include "io/json.h"
#include "presentation/cameras/ray_cast_provider.h"
#include "presentation/cameras/scene_cameras.h"
#include "presentation/object_hash.h"
#include "scenarios/harness/fresh_process.h"

namespace {

using engine::SceneObject;
using types::Vector3;

// Gives an object a hash that a ray can report; 42 cannot be mistaken for the -1 of a hit without
// one.
struct View final : Extends<engine::Component, Ecs::Views::Linkable::IObjectHash> {
  int Hash() const override { return 42; }
};

// rays is built from game and holder, so it has to be declared after both.
struct RayCasts : testing::Test {
  RayCasts() { RegisterGameClasses(); }

  // A slab whose top lies at that height.
  static SceneObject& AddGround(float height, const char* layer, const char* tag = "Untagged") {
    SceneObject& ground = *SceneObject::Create();
    // The slab is one unit thick and placed by its centre: for height 2 the centre is at 1.5 and
    // the top at 2. It reaches 5 units from the origin along x and z.
    ground.position({0, height - 0.5f, 0});
    ground.layer(engine::Layers::Index(layer));
    ground.tag(tag);
    ground.Add<engine::BoxCollider>().size({10, 1, 10});
    return ground;
  }

  engine::Device device;
  GameContext game;
  Game::Models::Camera::Impl::PlayerCameraHolder holder;
  Game::Utils::Raycast::Impl::RayCastProvider rays{game, holder};
};

TEST_F(RayCasts, FindTheGround) {
  AddGround(2, Utils::Layers::Ground);
  EXPECT_EQ(rays.GetMapPositionByRayCast(1, 3), Vector3(1, 2, 3));
  // 20 lies beyond the slab's edge at 5, so the ray finds nothing and the height falls back to 0.
  EXPECT_EQ(rays.GetMapPositionByRayCast(20, 3), Vector3(20, 0, 3));
}

TEST_F(RayCasts, FindSandThatLiesOnTop) {
  bool isGround = false;
  SceneObject& ground = AddGround(2, Utils::Layers::Ground, "Sand");
  EXPECT_EQ(rays.GetMapPositionByLayerAndTag(1, 3, isGround), Vector3(1, 2, 3));
  EXPECT_TRUE(isGround);
  ground.tag("Untagged");
  // The right layer without the tag does not count: the height is 0 and the flag is cleared,
  // though it was true before the call.
  EXPECT_EQ(rays.GetMapPositionByLayerAndTag(1, 3, isGround), Vector3(1, 0, 3));
  EXPECT_FALSE(isGround);

  ground.tag("Sand");
  // This slab bears the tag but lies on another layer. It covers the sand, and what is hit first
  // decides, so the sand below is not reported.
  AddGround(3, Utils::Layers::Floor, "Sand");
  EXPECT_EQ(rays.GetMapPositionByLayerAndTag(1, 3, isGround), Vector3(1, 0, 3));
  EXPECT_FALSE(isGround);
}

TEST_F(RayCasts, TellWhetherThePlayerHasAFloor) {
  AddGround(0, Utils::Layers::Floor);
  // There is no player yet, and the answer is a plain false instead of an error.
  EXPECT_FALSE(rays.IsPlayerStayOnFloorLayer());
  game.isPlayer(true);
  game.playerEntity()->AddPosition({0, 1, 0});
  EXPECT_TRUE(rays.IsPlayerStayOnFloorLayer());
  // The player is now far past the edge of the floor.
  game.playerEntity()->ReplacePosition({30, 1, 0});
  EXPECT_FALSE(rays.IsPlayerStayOnFloorLayer());
}

TEST_F(RayCasts, SeeWhatTheCameraLooksAt) {
  const int mask = Utils::LayerMasks::Interactable();
  // Without a camera the answer is a distance of 50 and a hash of -1, and no object is hit.
  EXPECT_EQ(rays.GetHitPoint(mask).distance, 50);
  EXPECT_EQ(rays.GetHitPoint(mask).objectHash, -1);
  EXPECT_FALSE(rays.GetHitObject({0, 0, 1}, mask, 9));

  holder.SetCamera(&SceneObject::Create()->Add<engine::Camera>());
  // A quarter turn about the vertical axis makes the camera look along +x, where the tree will
  // stand.
  holder.GetCamera()->object().SetPose({0, 0, 0}, types::Quaternion::FromEuler({0, 90, 0}));
  SceneObject& tree = *SceneObject::Create();
  // The collider keeps its default size of one unit, so its near face is at 10.5 - 0.5 = 10 and
  // its normal points back at the camera.
  tree.position({10.5f, 0, 0});
  tree.layer(Utils::Layers::InteractableLayer());
  tree.Add<engine::BoxCollider>();
  const auto look = rays.GetHitPoint(mask);
  EXPECT_NEAR(look.point.x, 10, 1e-3);
  EXPECT_NEAR(look.normal.x, -1, 1e-3);
  EXPECT_NEAR(look.distance, 10, 1e-3);
  // The tree is hit, but no component on it offers a hash yet.
  EXPECT_EQ(look.objectHash, -1);

  tree.Add<View>();
  EXPECT_EQ(rays.GetHitPoint(mask).objectHash, 42);
  // The direction is relative to the camera, so (0, 0, 1) means straight ahead, towards the tree.
  // A reach of 9 falls short of the face at 10, 11 gets there, and (1, 0, 0) looks off to the
  // side.
  EXPECT_FALSE(rays.GetHitObject({0, 0, 1}, mask, 9));
  EXPECT_EQ(rays.GetHitObject({0, 0, 1}, mask, 11)->objectHash, 42);
  EXPECT_FALSE(rays.GetHitObject({1, 0, 0}, mask, 11));
}

TEST(SceneHelpers, EndWithTheirTargets) {
  engine::Device device;
  auto& animator = SceneObject::Create()->Add<engine::Animator>();
  int calls = 0;
  Game::Utils::DoDelay(animator, 1, [&] { ++calls; });
  Game::Utils::DoDelay(animator, 4, [&] { ++calls; });
  const int speed = engine::Animator::Hash("Speed");
  Game::Utils::DoFloat(animator, speed, 4, 1);
  // With the game's time stopped, the one-second delay still runs out while the animator's value
  // stays at 0: DoDelay ignores the time scale and DoFloat obeys it.
  device.clock().timeScale(0);
  device.Step(0);
  device.Step(1);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(animator.GetFloat(speed), 0);
  device.clock().timeScale(1);
  device.Step(1);
  EXPECT_EQ(animator.GetFloat(speed), 4);
  // The four-second delay has had two seconds so far. The next step would complete it, but it ends
  // with its animator and the count stays at 1.
  engine::Destroy(animator.object());
  device.Step(5);
  EXPECT_EQ(calls, 1);
}

TEST(SceneHelpers, FadeAnImageAndKeepItsColor) {
  engine::Device device;
  auto& image = SceneObject::Create()->Add<engine::Image>();
  image.color({1, 0.5f, 0, 1});
  Utils::DOAlpha(image, 0.25f, 1);
  device.Step(0);
  device.Step(1);
  EXPECT_EQ(image.color(), types::Color(1, 0.5f, 0, 0.25f));
}

TEST(ResetableBehaviour, PutsItsObjectBackWhereItWoke) {
  engine::Device device;
  const auto turned = types::Quaternion::FromEuler({0, 90, 0});
  SceneObject& barrel = *SceneObject::Create();
  // Kept inactive so that the behaviour does not wake when added. The early Reset must then leave
  // the pose alone, or waking would record the wrong place.
  barrel.SetActive(false);
  auto& behaviour = barrel.Add<Game::Utils::Map::ResetableBehaviour>();
  barrel.SetPose({1, 2, 3}, turned);
  behaviour.Reset();
  // Waking records the current pose, which a later Reset brings back.
  barrel.SetActive(true);

  barrel.SetPose({7, 0, 7}, {});
  behaviour.Reset();
  EXPECT_EQ(barrel.position(), Vector3(1, 2, 3));
  EXPECT_EQ(barrel.rotation(), turned);
}

TEST(Layers, AreThoseOfTheGameAloneInAFreshProcess) {
  // The object is a temporary and gone at the end of the statement; what counts is the state of
  // the layers it leaves behind.
  FreshProcess();
  engine::Layers::Add("Mud");
  FreshProcess();
  EXPECT_THROW(engine::Layers::Index("Mud"), types::KeyNotFoundError);
  EXPECT_EQ(Utils::Layers::AiLayer(), engine::Layers::Index("Ai"));
  // Adding equals setting the bit only while the player's bit is absent from the first mask; were
  // it there, the sum would carry into the next bit.
  EXPECT_EQ(Utils::LayerMasks::All(),
            Utils::LayerMasks::AllWithoutPlayer() + (1 << Utils::Layers::PlayerLayer()));
}

TEST(Layers, KeepGhostsAndHitboxesOutOfThePlayersWay) {
  namespace Layers = Utils::Layers;
  FreshProcess();
  engine::Device device;
  // The pairs belong to this device's physics and must be set before any of them is asked about.
  Layers::SetPairs(device.physics());
  const auto meet = [&](const char* layer, const char* other) {
    // Picks the other layer's bit out of the mask of those that meet the first. The parentheses
    // are needed, as != binds tighter than &.
    return (device.physics().LayersThatMeet(engine::Layers::Index(layer)) & engine::Layers::Mask({other})) !=
           0;
  };
  for (const char* layer : {Layers::Player, Layers::Ground, Layers::Floor}) {
    EXPECT_FALSE(meet(layer, Layers::BuildingTrigger)) << layer;
    EXPECT_TRUE(meet(layer, Layers::Player)) << layer;
  }
  EXPECT_TRUE(meet(Layers::BuildingTrigger, Layers::BuildingTrigger));
  EXPECT_FALSE(meet(Layers::Player, Layers::ZombieHand));
}

TEST(RemoteSettingsVo, TellsItsFigures) {
  // The threshold is a time span given as text, a minute and a half, and is printed in the same
  // form.
  const auto settings = io::FromJson<Game::Utils::RemoteSettings::RemoteSettingsVo>(
      R"({"MinionsCount": 3, "AiCount": 5, "FreeSpinThreshold": "00:01:30", "RoundTimeSec": 120})");
  EXPECT_EQ(settings.ToString(),
            "MinionsCount: 3, AiCount: 5, FreeSpinThreshold: 00:01:30, RoundTimeSec: 120");
}

// Halves go to the even neighbour: 0.5 gives 0 and 2.5 gives 2, where rounding up would give 1 and
// 3, while 1.5 gives 2 and 3.5 gives 4. That 0.6 becomes 1 shows that fractions are not simply cut
// off.
TEST(Vectors, AreRoundedToEvenNeighbours) {
  EXPECT_EQ(Game::Utils::ToVector3Int({0.5f, 1.5f, -2.4f}), (types::Vector3Int{0, 2, -2}));
  EXPECT_EQ(Game::Utils::ToRectInt({2.5f, 3.5f, 0.6f, -0.5f}), (types::RectInt{2, 4, 1, 0}));
}

}  // namespace
