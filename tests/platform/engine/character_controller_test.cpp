/*
 * Moves an upright capsule through small scenes and checks where its foot ends up, which flags
 * Move returns and whether it counts as grounded. A test usually empties the scene with BeginAnew,
 * adds boxes, strips or terrain, walks with a steady pull downwards and compares the foot with a
 * position worked out by hand. What is built hangs under one scenery object, so it can be thrown
 * away, or moved, in one go. At the end a seeded random run looks for places where the capsule
 * gets into something or gets stuck.
 */
#include "engine/physics/character_controller.h"

#include <array>
#include <cmath>
#include <functional>
#include <numbers>

#include "physics_fixture.h"

namespace engine {
namespace {

using types::Quaternion;
using types::Vector3;
using enum CollisionFlags;

// The gap the controller keeps to what it touches. Expected positions include it: standing on
// height 1 means a foot at 1 + Skin, and a wall at 1 stops it at 1 - Radius - Skin.
constexpr float Skin = CharacterController::Skin;
constexpr float Radius = 0.3f;
constexpr float Height = 1.8f;
// What the game does in each step on the ground.
constexpr Vector3 Pressed{0, -1, 0};
constexpr Vector3 Stride{0, 0, 0.09f};

float Tangent(float degrees) { return std::tan(degrees * std::numbers::pi_v<float> / 180); }

class CharacterControllerTest : public PhysicsFixture {
 protected:
  CharacterControllerTest() {
    controller.radius(Radius);
    controller.height(Height);
    // With the centre at half the height, the object's position is the foot, which Foot and Put
    // rely on.
    controller.center({0, Height / 2, 0});
  }

  Vector3 Foot() const { return controller.object().position(); }
  void Put(const Vector3& foot) { controller.object().position(foot); }

  // Empties the scene and stands the controller on the origin of a level ground.
  void BeginAnew() {
    // The handle is empty before the first call.
    if (scenery) Destroy(*scenery);
    scenery = SceneObject::Create("Scenery");
    Block({-500, -1, -500}, {500, 0, 500});
    Put({0, Skin, 0});
  }

  SceneObject& Add(Collider& collider) {
    // Makes the collider go when BeginAnew destroys the scenery; one left outside would stay
    // around for the next case.
    collider.object().SetParent(scenery.Get());
    return collider.object();
  }

  SceneObject& Block(const Vector3& min, const Vector3& max) { return Add(Box((min + max) / 2, max - min)); }

  // A strip along z, 4 wide, through these points of z and height.
  void Profile(const std::vector<types::Vector2>& points) {
    auto mesh = std::make_shared<Mesh>();
    for (const auto& [z, y] : points) mesh->vertices.insert(mesh->vertices.end(), {{-2, y, z}, {2, y, z}});
    // Each point adds a left and a right vertex, so three points make six vertices and two quads.
    // Points in order of growing z wind the triangles to face up; the test of the wedge passes
    // them the other way round for its ceiling.
    for (int i = 0; i + 2 < std::ssize(mesh->vertices); i += 2)
      mesh->triangles.insert(mesh->triangles.end(), {i, i + 2, i + 3, i, i + 3, i + 1});
    MeshCollider& collider = Make<MeshCollider>({});
    collider.mesh(mesh);
    Add(collider);
  }

  // Cells of 1 by 1 around the origin.
  SceneObject& Terrain(int half, const std::function<float(float, float)>& height) {
    auto mesh = std::make_shared<Mesh>();
    // There is one more vertex than cells along a side: half = 3 gives 7 by 7 vertices for 6 by 6
    // cells.
    const int row = 2 * half + 1;
    for (int i = 0; i < row * row; ++i) {
      const auto x = static_cast<float>(i % row - half), z = static_cast<float>(i / row - half);
      mesh->vertices.push_back({x, height(x, z), z});
      // The last column and row start no cell; there, i + 1 or i + row would wrap around or run
      // past the end.
      if (x < half && z < half)
        mesh->triangles.insert(mesh->triangles.end(), {i, i + row, i + row + 1, i, i + row + 1, i + 1});
    }
    MeshCollider& collider = Make<MeshCollider>({});
    collider.mesh(mesh);
    return Add(collider);
  }

  // Gives the flags of the last step; it must keep to the ground in all.
  CollisionFlags Walk(const Vector3& stride, int steps) {
    CollisionFlags flags = None;
    for (int step = 0; step < steps; ++step) {
      // The pull downwards keeps it on the ground when the way leads down; without it a slope or
      // stair would leave it in the air.
      flags = controller.Move(stride + Pressed);
      if (controller.isGrounded()) continue;
      ADD_FAILURE() << "in the air at " << Foot().ToString();
      // Stops at the first step in the air, so that one fault doesn't fill the log with up to a
      // hundred more.
      break;
    }
    return flags;
  }

  void ExpectAt(const Vector3& foot, float tolerance = 2e-3f) {
    EXPECT_LT(Distance(Foot(), foot), tolerance) << Foot().x << ", " << Foot().y << ", " << Foot().z;
  }

  void ExpectToStayPut() {
    // Two steps to settle come first; after that, fifty more must not shift it by even the
    // smallest amount, so slow creeping is caught.
    Walk({}, 2);
    const Vector3 before = Foot();
    Walk({}, 50);
    EXPECT_EQ((Foot() - before).SquaredLength(), 0);
  }

  CharacterController& controller = Make<CharacterController>({}, "Player");
  Handle<SceneObject> scenery;
};

TEST_F(CharacterControllerTest, StandsWalksAndLiftsOffOnEveryLevelGround) {
  // Each of these has its top at height 1 beneath (300, 300), so the same numbers hold for them
  // all.
  const std::pair<const char*, std::function<void()>> grounds[] = {
      {"box",
       [&] {
         Block({-400, 0, -400}, {400, 1, 400});
       }},
      {"mesh",
       [&] {
         Terrain(12, [](float, float) { return 1.0f; }).position({300, 0, 300});
       }},
      {"large triangles",
       [&] {
         // One cell on each side of the origin, stretched to 450 units.
         Terrain(1, [](float, float) { return 1.0f; }).localScale({450, 1, 450});
       }},
      {"tiles",
       [&] {
         // The walk from z = 300 to 309 crosses a seam at each whole number, and none may catch
         // the foot.
         for (float z = 299; z < 312; ++z) Block({290, 0.9f, z}, {310, 1, z + 1});
       }},
  };
  for (const auto& [name, build] : grounds) {
    SCOPED_TRACE(name);
    BeginAnew();
    build();
    Put({300, 1, 300});
    ExpectToStayPut();
    ExpectAt({300, 1 + Skin, 300});
    for (int step = 0; step < 100; ++step) ASSERT_EQ(controller.Move(Vector3{0.03f, -1, 0.09f}), Below);
    // A hundred steps of 0.03 and 0.09 add up to 3 and 9.
    ExpectAt({303, 1 + Skin, 309}, 0.01f);
    EXPECT_EQ(controller.Move(Stride + Vector3{0, 0.018f, 0}), None);
    EXPECT_FALSE(controller.isGrounded());
    // Of the 0.018 it rose, 0.008 are left after this move, so it touches nothing yet; the next
    // one reaches the ground.
    EXPECT_EQ(controller.Move({0, -0.01f, 0}), None);
    EXPECT_EQ(controller.Move({0, -0.01f, 0}), Below);
  }
}

TEST_F(CharacterControllerTest, SlidesAlongWallsAndRestsInCorners) {
  BeginAnew();
  // The wall is made of seven blocks in a row, whose seams must not stop the slide.
  for (float x = -1; x < 6; ++x) Block({x, 0, 1}, {x + 1, 3, 1.1f});
  Block({5, 0, -5}, {5.1f, 3, 5});
  const Vector3 slanting{0.05f, 0, 0.1f};
  EXPECT_TRUE(Has(Walk(slanting, 60), Sides));
  // The wall takes away the motion in z alone: 60 steps of 0.05 still bring it to x = 3.
  ExpectAt({3, Skin, 1 - Radius - Skin}, 0.01f);
  Walk(slanting, 60);
  ExpectAt({5 - Radius - Skin, Skin, 1 - Radius - Skin});
  EXPECT_EQ(controller.Move(slanting + Vector3{0, 0.5f, 0}), Sides);
  EXPECT_NEAR(Foot().y, 0.5f + Skin, 1e-3);
  // One step back frees it from both walls, so only the ground is reported.
  EXPECT_EQ(Walk(-slanting, 1), Below);
}

TEST_F(CharacterControllerTest, ClimbsStepsUpToItsOffsetAtAnyPace) {
  for (const float height : {0.02f, 0.15f, 0.3f, 0.33f, 0.55f}) {
    for (const float pace : {0.01f, 0.09f, 0.75f}) {
      for (const bool isMesh : {false, true}) {
        SCOPED_TRACE(testing::Message() << height << " at " << pace << (isMesh ? ", mesh" : ""));
        BeginAnew();
        if (isMesh)
          Profile({{0.5f, 0}, {0.5f, height}, {9, height}});
        else
          Block({-2, 0, 0.5f}, {2, height, 9});
        // Enough steps to go at least 1 unit and so well past the edge at 0.5: a pace of 0.09
        // takes 12, and 0.75 takes 2.
        const int steps = types::CeilToInt(1 / pace);
        const CollisionFlags flags = Walk({0, 0, pace}, steps);
        const bool climbs = height <= controller.stepOffset;
        // A step that is too high stops it like a wall, a radius and a skin before the edge.
        ExpectAt(climbs ? Vector3{0, height + Skin, steps * pace} : Vector3{0, Skin, 0.5f - Radius - Skin},
                 0.01f);
        EXPECT_EQ(Has(flags, Sides), !climbs);
      }
    }
  }
}

TEST_F(CharacterControllerTest, TakesStairsAlongAWallBothWaysAndCanStopAnywhereOnThem) {
  BeginAnew();
  // Twelve stairs, each 0.25 high and deep, lead from z = 1 up to a height of 3.
  for (float i = 0; i < 12; ++i) Block({-2, 0, 1 + i * 0.25f}, {2, (i + 1) * 0.25f, 9});
  Block({0.4f, 0, 0}, {1, 9, 9});
  for (int step = 0; step < 60; ++step) {
    Walk(Stride + Vector3{0.03f, 0, 0}, 1);
    if (step % 6 == 0) ExpectToStayPut();
  }
  // Sixty strides of 0.09 make 5.4, so neither the stairs nor rubbing along the wall may slow it.
  ExpectAt({0.4f - Radius - Skin, 3 + Skin, 5.4f}, 0.02f);
  Walk(-Stride, 60);
  ExpectAt({0.4f - Radius - Skin, Skin, 0}, 0.02f);
}

TEST_F(CharacterControllerTest, FallsToTheGroundBesideWhatIsHigherThanAStep) {
  for (const float height : {0.5f, 1.2f}) {
    for (const float thickness : {0.02f, 0.1f, 2.0f}) {
      for (const float gap : {0.23f, 0.27f, 0.3f}) {
        SCOPED_TRACE(testing::Message() << height << ", " << thickness << " thick, " << gap << " away");
        BeginAnew();
        // The gap is no wider than the radius, so at 0.23 the capsule overlaps the block by 0.07
        // while falling. It must be moved aside rather than rest on the edge.
        Block({-2, 0, gap}, {2, height, gap + thickness});
        Put({0, height + 0.5f, 0});
        for (int step = 0; step < 60; ++step) controller.Move({0, -0.05f, 0});
        ExpectAt({0, Skin, gap - Radius - Skin}, 0.01f);
      }
    }
  }
}

TEST_F(CharacterControllerTest, WalksAndStandsOnSlopesUpToItsLimit) {
  for (const float degrees : {5.0f, 30.0f, 45.0f}) {
    SCOPED_TRACE(degrees);
    BeginAnew();
    Profile({{1, 0}, {4, 3 * Tangent(degrees)}, {9, 3 * Tangent(degrees)}});
    EXPECT_EQ(Walk(Stride, 30), Below);
    ExpectToStayPut();
    // At 45 degrees the ground rises by 0.09 in this stride and the jump by just 0.018; it must
    // still count as having left the ground.
    EXPECT_EQ(controller.Move(Stride + Vector3{0, 0.018f, 0}), None) << "a jump uphill begins";
    Walk(Stride, 29);
    ExpectAt({0, 3 * Tangent(degrees) + Skin, 5.4f}, 0.01f);
    Walk(-Stride, 60);
    ExpectAt({0, Skin, 0}, 0.01f);
  }
}

TEST_F(CharacterControllerTest, SteepSlopesStopItAndLetItSlideDown) {
  for (const float degrees : {48.0f, 60.0f, 85.0f}) {
    SCOPED_TRACE(degrees);
    BeginAnew();
    Profile({{1, 0}, {1 + 8 / Tangent(degrees), 8}});
    EXPECT_TRUE(Has(Walk(Stride, 60), Sides));
    ExpectToStayPut();
    const Vector3 atItsFoot = Foot();
    EXPECT_NEAR(atItsFoot.y, Skin, 1e-3);

    // Starts a radius before the point where the slope is 4 high, with its foot at 5, so that it
    // comes down on the slope.
    Put({0, 5, 1 + 4 / Tangent(degrees) - Radius});
    // Touching a slope that is too steep doesn't count as standing.
    EXPECT_FALSE(Has(controller.Move(Pressed * 2), Below));
    for (int step = 0; step < 100; ++step) controller.Move({0, -0.1f, 0});
    EXPECT_TRUE(controller.isGrounded());
    ExpectAt(atItsFoot, 0.06f);
  }

  BeginAnew();
  Profile({{1, 0}, {1.12f, 0.25f}, {9, 0.25f}});
  Walk(Stride, 30);
  ExpectAt({0, 0.25f + Skin, 2.7f}, 0.01f);  // a low one is a step

  BeginAnew();
  // Two slopes of about 63 degrees, each too steep by itself, meet in a trough.
  Profile({{-2, 5}, {0, 1}, {2, 5}});
  Put({0, 4, 0.3f});
  for (int step = 0; step < 10; ++step) controller.Move(Pressed);
  ExpectToStayPut();  // between two it can stand, or it could never jump out
}

TEST_F(CharacterControllerTest, CeilingsEndJumpsAndBarStepsAndSlopes) {
  BeginAnew();
  Block({-9, 2, -9}, {9, 2.05f, 9});
  EXPECT_EQ(controller.Move({0, 5, 0}), Above);
  // The head stops a skin below the ceiling, which leaves the foot at 2 - 1.8 - Skin.
  ExpectAt({0, 2 - Height - Skin, 0});
  EXPECT_EQ(controller.Move(Stride), None);

  Block({-2, 0, 1}, {2, 0.1f, 9});
  Block({-2, 0, 3}, {2, 0.3f, 9});
  Walk(Stride, 60);
  // Over the first step 1.9 are free, enough for a height of 1.8; over the second only 1.7, so it
  // stops about a radius before z = 3.
  EXPECT_NEAR(Foot().z, 2.75f, 0.07f);
  EXPECT_LT(Foot().y, 2 - Height);

  Profile({{-9, 4}, {-1, 0}});
  Walk(-Stride, 90);
  // The slope is gentle enough to walk, but the foot can't rise above 0.2 before the head meets
  // the ceiling.
  EXPECT_NEAR(Foot().z, -1.3f, 0.1f);
  Walk(Stride, 15);
  EXPECT_NEAR(Foot().y, Skin, 1e-3);
}

TEST_F(CharacterControllerTest, WalksBackOutOfAWedgeBetweenSlopeAndSlopingCeiling) {
  BeginAnew();
  Profile({{1, 0}, {6, 4}});
  Profile({{6, 4.5f}, {1, 2.5f}});
  EXPECT_TRUE(Has(Walk(Stride, 60), Sides));
  // The room between the two is 2.5 high at z = 1 and loses 0.4 per unit, so it is down to 1.8 at
  // z = 2.75. The round ends touch the slanting faces somewhat earlier.
  EXPECT_NEAR(Foot().z, 2.4f, 0.2f);
  Walk(-Stride, 30);
  EXPECT_NEAR(Foot().y, Skin, 1e-3);
}

TEST_F(CharacterControllerTest, ComesToStandOnWhatAppearsUnderIt) {
  const struct {
    const char* name;
    std::function<void()> appear;
    float top;
  } cases[] = {
      {"floor",
       [&] {
         Block({-1.5f, 0, -1.5f}, {1.5f, 0.2f, 1.5f});
       },
       0.2f},
      {"edge of a floor",
       [&] {
         Block({-0.02f, 0, -1.5f}, {3, 0.3f, 1.5f});
       },
       0.3f},
      {"thick floor",
       [&] {
         Block({-1.5f, 0, -1.5f}, {1.5f, 0.5f, 1.5f});
       },
       0.5f},
      {"board in the air",
       [&] {
         // The board cuts through the capsule above its foot, and the way out is still up, onto
         // the board, not down.
         Block({-1.5f, 0.45f, -1.5f}, {1.5f, 0.5f, 1.5f});
       },
       0.5f},
      {"ground at its hip", [&] { Terrain(3, [](float x, float) { return 0.9f + x / 20; }); }, 0.9f},
  };
  for (const auto& [name, appear, top] : cases) {
    SCOPED_TRACE(name);
    BeginAnew();
    // Builds the thing right where the controller stands, so the first move starts out overlapping
    // it.
    appear();
    ExpectToStayPut();
    ExpectAt({0, top + Skin, 0});
  }
}

TEST_F(CharacterControllerTest, GivesWayToWhatPushesItButNotThroughAWall) {
  BeginAnew();
  Block({-9, 0, 1}, {9, 3, 1.02f});
  SceneObject& pusher = Block({-9, 0, -2}, {9, 3, -1});
  for (int step = 0; step < 100; ++step) {
    pusher.position(pusher.position() + Vector3{0, 0, 0.019f});
    Walk({}, 1);
  }
  // The pusher's front ends at 1.9 - 1 = 0.9, just 0.1 before the wall. That is too narrow for the
  // capsule, which must then stay on its side of the wall, thin as that is.
  ExpectAt({0, Skin, 1 - Radius - Skin});
}

TEST_F(CharacterControllerTest, PassesTriggersOtherLayersAndItsOwnParts) {
  BeginAnew();
  Block({-1, 0, 1}, {1, 3, 2}).Get<Collider>()->isTrigger(true);
  Block({-1, 0, 3}, {1, 3, 4}).layer(Layers::IgnoreRaycast);
  physics.SetLayersMeet(Layers::Default, Layers::IgnoreRaycast, false);
  // Now a child of the controller and in its way from the start; its own parts must not block it.
  Block({0, 1, 0}, {0.1f, 1.1f, 1}).SetParent(&controller.object());
  EXPECT_EQ(Walk({0, 0, 6}, 1), Below);
  ExpectAt({0, Skin, 6});
  // To others the controller is a collider like any other: a ray from the side finds it.
  EXPECT_EQ(physics.Raycast({{5, 1, 6}, Vector3::Left}).value().collider, Handle<Collider>(&controller));

  EXPECT_THROW(controller.Move({0, NAN, 0}), types::ArgumentError);
  controller.enabled(false);
  EXPECT_EQ(controller.Move(Stride + Pressed), None);
  // Neither the move that threw nor the one made while disabled has changed its place.
  ExpectAt({0, Skin, 6});
}

// A hilly yard with a roof and walls 2 cm thick, full of things at all angles, far from the origin.
class WildRunTest : public CharacterControllerTest, public testing::WithParamInterface<int> {
 protected:
  static constexpr float Half = 7, Roof = 6;

  WildRunTest() {
    scenery = SceneObject::Create("Yard");
    SceneObject& ground = Terrain(8, [&](float x, float z) {
      return std::sin(x * 0.7f) * std::cos(z * 0.5f) + random.Range(0.0f, x > 0 ? 1.2f : 0.1f);
    });
    // On a layer of its own, so that IsInTheYard can look for the ground alone.
    ground.layer(Layers::IgnoreRaycast);
    Block({-9, Roof, -9}, {9, Roof + 0.02f, 9});
    for (const float side : {-Half - 0.02f, Half}) {
      Block({side, -9, -9}, {side + 0.02f, 9, 9});
      Block({-9, -9, side}, {9, 9, side + 0.02f});
    }
    for (float i = 0; i < 8; ++i) Block({-6, -2, i * 0.3f}, {-4, i * 0.25f, 3});
    for (int i = 0; i < 45; ++i) {
      const Vector3 place{Any(Half), random.Range(0.0f, 3.5f), Any(Half)};
      SceneObject& object = i % 5 ? Add(Make<BoxCollider>(place)) : Add(Make<CapsuleCollider>(place));
      object.localScale({random.Range(0.02f, 2.0f), random.Range(0.02f, 2.0f), random.Range(0.02f, 2.0f)});
      // Objects with an even number stay upright and merely turn about the vertical; the others
      // are tilted as well.
      object.rotation(Quaternion::FromEuler({i % 2 ? Any(180) : 0, Any(180), 0}));
    }
    // The yard is built around the origin and moved as a whole only now, so positions in it must
    // go through the scenery's transform, as below and in IsInTheYard.
    scenery->SetPose({random.Range(0.0f, 400.0f), 20, -150}, Quaternion::AngleAxis(Any(180), Vector3::Up));
    do {
      Put(scenery->TransformPoint({Any(Half - 1), 4, Any(Half - 1)}));
    } while (!IsClear());
  }

  float Any(float most) { return random.Range(-most, most); }

  // Nothing but itself lies within its radius.
  bool IsClear() {
    std::array<RaycastHit, 2> hits;
    // The sphere sweeps from the lower to the upper round end, 1.8 - 0.6 = 1.2, and so covers the
    // whole capsule. The controller itself is one hit; a second slot is enough to tell that
    // something else is there.
    return physics.SphereCastAll({Foot() + Vector3{0, Radius, 0}, Vector3::Up}, Radius, hits,
                                 Height - 2 * Radius, ~0) == 1;
  }

  testing::AssertionResult IsInTheYard() {
    const Vector3 foot = scenery->InverseTransformPoint(Foot());
    // Having slipped through the ground, it would find none below its foot.
    const bool isOverGround =
        physics.Raycast({Foot(), Vector3::Down}, Physics::Unlimited, 1 << Layers::IgnoreRaycast).has_value();
    const bool isWithin =
        std::max(std::abs(foot.x), std::abs(foot.z)) < Half - Radius && foot.y + Height < Roof;
    if (isOverGround && isWithin && IsClear()) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "at " << foot.ToString() << ": " << isOverGround << isWithin;
  }

  types::Random random{static_cast<std::uint64_t>(GetParam())};
};

TEST_P(WildRunTest, NeverEntersAnythingAndKeepsGoing) {
  float way = 0;
  for (int spell = 0; spell < 250; ++spell) {
    // From a millimetre to a hundred metres a move, and kept up so that it presses into corners.
    const float pace = std::pow(10.0f, random.Range(-3.0f, spell % 4 ? 0.0f : 2.0f));
    // The move stays the same for all twelve steps. Every fourth spell may reach a pace of 100,
    // the others at most 1.
    Vector3 move = Vector3{Any(1), Any(1), Any(1)} * pace;
    // Two spells out of three press down as in a walk; the third keeps its random height and may
    // fly.
    if (spell % 3) move.y = Pressed.y;
    for (int step = 0; step < 12; ++step) {
      const Vector3 before = Foot();
      controller.Move(move);
      ASSERT_TRUE(IsInTheYard()) << "spell " << spell << ", step " << step;
      way += Distance(before, Foot());
    }
  }
  // Without this, a controller that got stuck early on would pass by never entering anything.
  EXPECT_GT(way, 150);
}

INSTANTIATE_TEST_SUITE_P(Seeds, WildRunTest, testing::Range(1, 5));

}  // namespace
}  // namespace engine
