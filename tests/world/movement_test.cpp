/*
 * Moves the player by stick, swipe, jump and water and checks where he ends up, what his animator
 * and the HUD show and which sounds are heard. The fixture starts the game in SetUp; the tests
 * then set input, let time pass with Step or Play and compare positions. Speeds and limits are
 * read from the player's parameters where possible, so tuning those does not break the tests.
 * Input that is held, such as the stick, stays in force until a test changes it.
 */
#include "core/db/player/player.h"
#include "core/uid_generator.h"
#include "core/utils/scene/animation_keys.h"
#include "engine/physics/colliders.h"
#include "engine/physics/rigid_body.h"
#include "game_model/generated/game_mode_component.h"
#include "game_model/generated/in_water_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/speed_component.h"
#include "game_model/generated/stealth_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "game_model/generated/velocity_component.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "player_test.h"
#include "presentation/audio/footsteps.h"
#include "survival/buff_model.h"
#include "survival/generated/buff_context.h"
#include "ui/input/input_views.h"
#include "world/game_entities.h"

namespace {

namespace Keys = Core::Utils::AnimationKeys;
using Game::Models::GameMode;
using types::Vector2;
using types::Vector3;

class Movement : public PlayerTest {
 protected:
  void SetUp() override { player_.Start(); }

  const Db::Player::IPlayerParameters& Parameters() { return Get<Db::Player::IPlayerParameters>(); }

  // The way of one second, once the stick has taken effect.
  Vector3 WayWith(Vector2 tilt) {
    // The stick is still held after the return. The later parts of some tests count on that, and
    // one that wants him at rest has to release it.
    player_.HoldStick(tilt);
    Step();
    const Vector3 start = player_.Position();
    Play(1);
    return player_.Position() - start;
  }

  void AddWater(Vector3 min, Vector3 max) {
    game().CreateEntity()->AddWater(types::Bounds::FromMinMax(min, max));
  }
};

TEST_F(Movement, HeStandsStillUntilTheStickMovesHimWhereHeLooks) {
  Play(1);
  EXPECT_THAT(player_.Position(), Near({0, 0, 0}));
  EXPECT_TRUE(Player().isCharacterGrounded());
  EXPECT_TRUE(game().isPlayerStartMove());

  const float speed = Parameters().Speed();
  EXPECT_THAT(WayWith({0, 1}), Near({0, 0, speed}));
  // Half a tilt gives half the speed, while the tilt of -2 below is cut back to full speed.
  EXPECT_THAT(WayWith({0.5f, 0}), Near({speed / 2, 0, 0}));
  EXPECT_THAT(WayWith({0, -2}), Near({0, 0, -speed})) << "beyond the ring";
  EXPECT_EQ(Player().velocity().Value, Vector3::Zero) << "between frames";

  // The look turns 0.08 degrees for one unit of swipe, so this is a quarter turn to the right.
  // Forward on the stick then leads along x, and left leads along z.
  player_.Swipe({90 / 0.08f, 0});
  EXPECT_THAT(WayWith({0, 1}), Near({speed, 0, 0}));
  EXPECT_THAT(WayWith({-1, 0}), Near({0, 0, speed}));
}

TEST_F(Movement, HeStopsWhenTheFingerLiftsOrTheStickIsHidden) {
  // The first step lets the change take effect; after it the position must stay exactly the same
  // for half a second.
  const auto isAtRest = [&] {
    Step();
    const Vector3 stop = player_.Position();
    Play(0.5);
    return player_.Position() == stop;
  };
  WayWith({0, 1});
  player_.ReleaseStick();
  EXPECT_TRUE(isAtRest());

  WayWith({0, 1});
  Get<Game::Ui::Input::MoveViewController>().Hide();
  EXPECT_TRUE(isAtRest());
}

TEST_F(Movement, StepsAreClimbedWallsStopHimAndFloorsAreNoBareGround) {
  EXPECT_TRUE(Player().isOnGround());
  // Block takes a centre and a size. The top of this floor is at 0.1 + 0.1 = 0.2 and he comes to
  // stand 0.01 above it. The near face of the wall is at 4 - 0.5 = 3.5, and he stops about 0.31
  // before it.
  player_.Block({0, 0.1f, 3}, {4, 0.2f, 4}, "Floor");
  player_.Block({0, 1, 4}, {4, 2, 1});
  player_.HoldStick({0, 1});
  Play(2);
  EXPECT_THAT(player_.Position(), Near({0, 0.21f, 3.19f}));
  EXPECT_FALSE(Player().isOnGround());
}

TEST_F(Movement, HeFallsAlongTheCurveAndLands) {
  // He is lifted to 10, and the push of one unit takes him to about 9, from where the fall is
  // measured.
  player_.Body().position({0, 10, 0});
  Step();
  // The step after one on the ground still presses him down by one unit.
  const float start = player_.Position().y;
  EXPECT_NEAR(start, 9, 0.02);
  Play(1);
  EXPECT_NEAR(start - player_.Position().y, 9.81 / Parameters().GravityDivider(), 0.25);
  EXPECT_FALSE(Player().isCharacterGrounded());
  Play(1.2);
  EXPECT_THAT(player_.Position(), Near({0, 0, 0}));
  EXPECT_TRUE(player_.Animator().GetBool(Keys::Grounded));
}

TEST_F(Movement, AJumpRisesOnceAndPressesInTheAirAreDropped) {
  // Landings and input entities are counted beforehand, because starting the game may already have
  // produced some. Only the difference matters below.
  const int landings = Heard("Land Ground");
  const std::size_t inputs = input().entities().size();
  float highest = 0;
  for (int frame = 0; frame < 30; ++frame) {
    // The press in frame 5 comes while he is in the air. It must neither start a second jump nor
    // stay behind as an input entity that would fire on landing.
    if (frame == 0 || frame == 5) input().isJump(true);
    Step();
    highest = std::max(highest, player_.Position().y);
    if (frame == 5) {
      EXPECT_TRUE(player_.Animator().IsInState("Jump"));
    }
  }
  EXPECT_NEAR(highest, 1.25, 0.05);
  EXPECT_THAT(player_.Position(), Near({0, 0, 0}));
  EXPECT_FALSE(Player().hasJumpTime());
  EXPECT_EQ(Heard("Jump"), 1);
  EXPECT_EQ(Heard("Land Ground"), landings + 1);
  EXPECT_EQ(input().entities().size(), inputs);

  // A dead player does not jump, although the request is made in the same way.
  Player().isPlayerDead(true);
  input().isJump(true);
  Step();
  EXPECT_FALSE(Player().hasJumpTime());
}

TEST_F(Movement, ACeilingEndsAJump) {
  // The underside of the block is at 2.6 - 0.5 = 2.1. It stops him after about 0.28, far below the
  // 1.25 that a free jump reaches.
  player_.Block({0, 2.6f, 0}, {4, 1, 4});
  input().isJump(true);
  Play(0.2);
  EXPECT_FALSE(Player().hasJumpTime());
  EXPECT_NEAR(player_.Position().y, 0.28, 0.04);
}

TEST_F(Movement, HisLegsShowTheWalkAndHisStepsSoundOfTheSurface) {
  // The sand runs from z = 4 to z = 14. It is a trigger, so he walks into it, and his steps change
  // from ground to sand on the way.
  engine::SceneObject& beach = player_.Block({0, 0, 9}, {4, 1, 10}, "Ignore Raycast");
  beach.Get<engine::BoxCollider>()->isTrigger(true);
  beach.Add<Game::Utils::SoundFx::SurfaceTypeTrigger>().surfaceType = Db::ESurfaceType::Sand;
  Play(1);
  EXPECT_EQ(Heard("Step"), 0);

  player_.HoldStick({0, 1});
  Play(2);
  EXPECT_GT(Heard("Step Ground"), 1);
  EXPECT_GT(Heard("Step Sand"), 1);
  EXPECT_GT(player_.Animator().GetFloat(Keys::Y), 0.8);
  EXPECT_NEAR(player_.Animator().GetFloat(Keys::X), 0, 0.01);

  player_.Swipe({400, 0});
  Step(2);
  // The angle is taken as a signed difference from 0, since a lean to the right may be given as
  // 330 degrees instead of -30.
  const float lean = types::DeltaAngle(0, player_.Animator().object().localRotation().ToEuler().z);
  EXPECT_NEAR(lean, -30, 0.1) << "into a turn to the right";
}

TEST_F(Movement, InWaterHeSwimsDivesAndRisesToTheBorder) {
  const auto& swimming = Get<Db::Player::ISwimmingSettingsBase>();
  AddWater({-5, 10, -5}, {5, 20, 5});
  // A second water far away, with its surface at 100. It is added last so that a depth taken from
  // the wrong water would show.
  AddWater({50, 0, 50}, {60, 100, 60});
  const int splashes = Heard("Land Water");
  player_.Body().position({0, 19, 0});
  Play(0.5);
  EXPECT_EQ(game().gameMode().Value, GameMode::Swimming);
  EXPECT_TRUE(player_.hud().swims);
  EXPECT_TRUE(player_.Animator().IsInState("Swim"));
  const float depth = Player().inWater().Submergence;
  EXPECT_NEAR(depth, 20 - player_.Position().y, 1e-4) << "in his own water, not in the last";

  player_.hud().rise = -1;
  Play(1);
  // One second of diving adds the diving speed to the depth he floated at.
  EXPECT_NEAR(20 - player_.Position().y, depth + swimming.DivingSpeed(), 0.05);
  player_.hud().rise = 1;
  // Long enough to reach the border and be held there, however long he goes on rising.
  Play(6);
  EXPECT_NEAR(Player().inWater().Submergence, swimming.SubmergenceBorder(), 0.02);
  EXPECT_THAT(WayWith({0, 1}), Near({0, 0, swimming.SwimmingSpeed()}));
  EXPECT_EQ(Heard("Land Water"), splashes + 1);

  // The stick is still held forward from WayWith, so he swims past the edge at z = 5 and leaves
  // the water.
  Play(1.5);
  EXPECT_FALSE(Player().hasInWater());
  EXPECT_EQ(game().gameMode().Value, GameMode::Game);
  EXPECT_FALSE(player_.hud().swims);
}

TEST_F(Movement, OtherSwimmersGetTheirDepthButChangeNoMode) {
  AddWater({10, 0, 10}, {20, 3, 20});
  GameEntity& dog = *game().CreateEntity();
  dog.isCanSwim(true);
  dog.AddPosition({15, 1, 15});
  Play(0.2);
  // The surface is at 3 and the dog at 1, which makes a depth of 2. The game mode follows the
  // player's swimming and not the dog's.
  EXPECT_FLOAT_EQ(dog.inWater().Submergence, 2);
  EXPECT_EQ(game().gameMode().Value, GameMode::Game);
}

TEST_F(Movement, AnEntityWithARigidBodyLearnsWhereThatHasGone) {
  GameEntity& wood = *CreateEnvironment(game(), "Driftwood", {5, 0, 5}, {});
  // The entity gets its transform in this step; before it there is no object to add a rigid body
  // to.
  Step();
  engine::SceneObject& body = *wood.transform().Value;
  wood.AddRigidbody(&body.Add<engine::RigidBody>());
  body.position({6, 1, 5});
  Step();
  EXPECT_THAT(wood.position().Value, Near({6, 1, 5}));
}

TEST_F(Movement, SneakingIsSlowAndEndsInTheAirAndInWater) {
  // The assertion leaves just the lambda when it fails, so the test itself would go on.
  const auto sneak = [&] {
    input().isStealthModePressed(true);
    Step();
    ASSERT_TRUE(Player().isStealthMode());
  };
  sneak();
  EXPECT_TRUE(player_.hud().sneaks);
  EXPECT_THAT(WayWith({0, 1}), Near({0, 0, Parameters().StealthSpeed()}));
  EXPECT_TRUE(player_.Animator().IsInState("Creep"));
  player_.ReleaseStick();

  input().isJump(true);
  Step(3);
  EXPECT_FALSE(player_.hud().canSneak);
  EXPECT_FALSE(player_.hud().sneaks);
  EXPECT_EQ(Player().speed().Value, Parameters().Speed());
  // He has landed and may sneak again, but he does not fall back into it without a new press.
  Play(1);
  EXPECT_TRUE(player_.hud().canSneak);
  EXPECT_FALSE(Player().isStealthMode());

  sneak();
  AddWater({-9, -1, -9}, {9, 1, 9});
  Step(2);
  EXPECT_FALSE(Player().isStealthMode());
  EXPECT_FALSE(player_.hud().canSneak);
}

TEST_F(Movement, StealthSumsSkillModeBurdenAndLiveBuffs) {
  const auto addBuff = [&](float delta) {
    auto model = Game::Models::Buffs::MakeEndlessBuff<Game::Models::Buffs::StealthBuffModel>("Quiet");
    model->ChangeDelta = delta;
    BuffEntity* const buff = contexts().buff().CreateEntity();
    buff->AddUid(UidGenerator::Next());
    buff->AddOwner(PlayerUid());
    buff->AddBuffModel(model);
    return buff;
  };
  addBuff(10);
  // Flagged as destroyed, so it must not count. Its size would make any share of it plain in the
  // sum: 20 of skill and 10 of the live buff give 30.
  addBuff(1000)->isDestroyed(true);
  Player().ReplaceBasicStealth(20);
  Step();
  EXPECT_EQ(Player().stealth().Value, 30);

  input().isStealthModePressed(true);
  ContainerEntity& bag = *contexts().container().inventoryEntity();
  // With room for 1, the wood added below overloads the bag and brings in the penalty.
  bag.ReplaceCapacity(1);
  CreateAddItemInContainer(
      contexts().containerAction(),
      {.ObjectType = Db::EObjectType::Wood, .Count = 1, .ContainerUid = bag.uid().Value});
  Step();
  EXPECT_EQ(Player().stealth().Value,
            30 + Parameters().StealthModeBonus() - Parameters().OverloadedStealthPenalty());
}

}  // namespace
