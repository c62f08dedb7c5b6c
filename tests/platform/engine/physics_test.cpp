/*
 * Checks rays, casts and overlaps against colliders whose contacts can be worked out by hand. Most
 * tests place shapes through the fixture, change them and query at once, without a step, so the
 * search structure behind the queries has to keep up by itself. Larger crowds and layers that meet
 * nothing test that structure where colliders move, switch on and off or share one spot.
 */
#include "engine/physics/physics.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>

#include "engine/physics/triggers.h"
#include "physics_fixture.h"

namespace engine {
namespace {

using types::Vector3;

using PhysicsTest = PhysicsFixture;

void ExpectNear(const Vector3& actual, const Vector3& expected, float tolerance = 1e-4f) {
  EXPECT_LT(Distance(actual, expected), tolerance)
      << actual.ToString() << " instead of " << expected.ToString();
}

TEST_F(PhysicsTest, RaysMeetEveryShapeWhereItIs) {
  Box({0, 0, 0}, {2, 2, 2}).object().rotation(types::Quaternion::AngleAxis(45, Vector3::Up));
  Make<SphereCollider>({10, 0, 0}).radius(1);
  CapsuleCollider& capsule = Make<CapsuleCollider>({20, 0, 0});
  capsule.radius(0.5f);
  capsule.height(3);
  MeshCollider& ground = Make<MeshCollider>({30, 0, 0});
  ground.mesh(Ground());
  ground.object().localScale({3, 1, 1});
  SphereCollider& scaled = Make<SphereCollider>({40, 0, 0});
  scaled.center({0, 1, 0});
  scaled.object().localScale({2, 2, 2});

  // Half the diagonal of the box, which is turned by 45 degrees: its edge points at the ray, and
  // at x = 0.2 the side lies at z = 0.2 - root2.
  const float root2 = std::sqrt(2.0f);
  // The sphere is struck 0.6 beside its centre, at a height of sqrt(1 - 0.36) = 0.8. The capsule's
  // upper cap is centred at 1.5 - 0.5 = 1, so 0.3 beside it the height is 1 + 0.4 = 1.4. The last
  // sphere has its centre raised to 2 by the scale and its radius grown to 1, which puts its top
  // at 3.
  const struct {
    types::Ray ray;
    Vector3 point;
    Vector3 normal;
  } cases[] = {
      {{{0, 9, 0}, {0, -1, 0}}, {0, 1, 0}, {0, 1, 0}},
      {{{0.2f, 0, -9}, {0, 0, 1}}, {0.2f, 0, 0.2f - root2}, {1 / root2, 0, -1 / root2}},
      {{{10.6f, 9, 0}, {0, -1, 0}}, {10.6f, 0.8f, 0}, {0.6f, 0.8f, 0}},
      {{{20.3f, 9, 0}, {0, -1, 0}}, {20.3f, 1.4f, 0}, {0.6f, 0.8f, 0}},
      {{{15, 0.7f, 0.3f}, {1, 0, 0}}, {19.6f, 0.7f, 0.3f}, {-0.8f, 0, 0.6f}},
      {{{20, -9, 0}, {0, 1, 0}}, {20, -1.5f, 0}, {0, -1, 0}},
      {{{32.9f, 9, 0.3f}, {0, -1, 0}}, {32.9f, 0, 0.3f}, {0, 1, 0}},
      {{{40, 9, 0}, {0, -1, 0}}, {40, 3, 0}, {0, 1, 0}},
  };
  for (const auto& [ray, point, normal] : cases) {
    const auto hit = physics.Raycast(ray);
    ASSERT_TRUE(hit) << point.ToString();
    ExpectNear(hit->point, point);
    ExpectNear(hit->normal, normal);
    EXPECT_NEAR(hit->distance, Distance(ray.origin, point), 1e-4);
  }

  // A ray that starts inside a solid shape, or below the ground that faces up, does not hit it.
  for (const Vector3& inside : {Vector3{0.5f, 0, 0}, {10, 0.5f, 0}, {20, 1.2f, 0}, {30, -0.1f, 0}}) {
    EXPECT_FALSE(physics.Raycast({inside, Vector3::Up})) << inside.ToString();
  }
}

TEST_F(PhysicsTest, LengthsAreMetresWhateverTheDirection) {
  Box({0, 0, 10}, {2, 2, 2}, "Wall");
  // The direction is 20 long on purpose: limits and distances must still count in metres. The
  // wall's front is at 10 - 1 = 9.
  const types::Ray ray{{0, 0, 0}, {0, 0, 20}};
  EXPECT_FALSE(physics.Raycast(ray, 8.99f));
  EXPECT_NEAR(physics.Raycast(ray, 9.01f)->distance, 9, 1e-5);
  EXPECT_FALSE(physics.SphereCast(ray, 0.3f, 8.69f));
  // The sphere touches when its centre is 0.3 before the wall, at 8.7, while the point of contact
  // lies on the wall itself.
  const auto hit = physics.SphereCast(ray, 0.3f, 8.71f);
  ASSERT_TRUE(hit);
  EXPECT_NEAR(hit->distance, 8.7f, 1e-3);
  ExpectNear(hit->point, {0, 0, 9}, 1e-3f);
  ExpectNear(hit->normal, Vector3::Back);
  EXPECT_NEAR(physics.BoxCast(ray, {0.5f, 0.5f, 0.5f}, {})->distance, 8.5f, 1e-3);
  // A ray without a direction hits nothing.
  EXPECT_FALSE(physics.Raycast({{0, 0, 0}, {0, 0, 0}}));
}

TEST_F(PhysicsTest, CastShapesStrikeWhatTheyTouchAtTheStart) {
  Box({0, 0, 0}, {2, 2, 2}, "Body");
  Make<MeshCollider>({20, 0, 0}, "Ground").mesh(Ground());
  // The first start is outside the box but its sphere reaches to -0.9, past the front at -1. The
  // last one dips through the ground.
  for (const Vector3& start : {Vector3{0, 0, -1.2f}, {0, 0, 0}, {20, 0.2f, 0}}) {
    // Also when it moves away.
    for (const Vector3& direction : {Vector3::Forward, Vector3::Back, Vector3::Up}) {
      const auto hit = physics.SphereCast({start, direction}, 0.3f, 5);
      ASSERT_TRUE(hit) << start.ToString() << direction.ToString();
      // Unlike a ray, a cast shape that overlaps at the start reports a hit at distance 0.
      EXPECT_EQ(hit->distance, 0);
      EXPECT_TRUE(physics.BoxCast({start, direction}, {0.3f, 0.3f, 0.3f}, {}, 5));
    }
  }
  const auto hit = physics.SphereCast({{20.5f, 5, 0}, Vector3::Down}, 0.3f);
  ASSERT_TRUE(hit);
  EXPECT_NEAR(hit->distance, 4.7f, 1e-3);
}

TEST_F(PhysicsTest, LayersAndTriggersDecideWhatIsHit) {
  const int water = Layers::Add("Water");
  // Stacked from the top down, so the name of the first hit tells which boxes the query has
  // skipped.
  Box({0, 4, 0}, {1, 1, 1}, "Trigger").isTrigger(true);
  Box({0, 3, 0}, {1, 1, 1}, "Ignored").object().layer(Layers::IgnoreRaycast);
  Box({0, 2, 0}, {1, 1, 1}, "Water").object().layer(water);
  Box({0, 0, 0}, {1, 1, 1}, "Floor");
  const types::Ray down{{0, 9, 0}, Vector3::Down};
  // Reads the result without checking it, so a query here must hit something.
  const auto struck = [&](int layers, Triggers triggers) {
    return physics.Raycast(down, Physics::Unlimited, layers, triggers)->object().name();
  };
  EXPECT_EQ(struck(Physics::DefaultLayers, Triggers::Included), "Trigger");
  // "Ignored" is the higher box, but the default layers leave it out.
  EXPECT_EQ(struck(Physics::DefaultLayers, Triggers::Ignored), "Water");
  EXPECT_EQ(struck(Layers::Mask({"Default"}), Triggers::Ignored), "Floor");
  EXPECT_EQ(struck(Layers::Mask({"Water", "Ignore Raycast"}), Triggers::Included), "Ignored");

  physics.SetLayersMeet(water, Layers::IgnoreRaycast, false);
  physics.SetLayersMeet(water, water, false);
  // Water now meets neither itself nor the layer of "Ignored", so only the floor is left.
  EXPECT_EQ(struck(physics.LayersThatMeet(water), Triggers::Ignored), "Floor");
  // The pair was set from water's side and is read here from the other, so the setting holds both
  // ways.
  EXPECT_EQ(physics.LayersThatMeet(Layers::IgnoreRaycast), ~Layers::Mask({"Water"}));
}

TEST_F(PhysicsTest, QueriesSeeEveryChangeAtOnce) {
  Handle<SceneObject> parent = SceneObject::Create("Parent");
  BoxCollider& box = Box({0, 0, 0}, {1, 1, 1});
  SceneObject& object = box.object();
  object.SetParent(parent.Get());
  const auto height = [&](float x) {
    const auto hit = physics.Raycast({{x, 9, 0}, Vector3::Down});
    // A miss gives -1, which none of the tops below reaches.
    return hit ? hit->point.y : -1;
  };
  EXPECT_EQ(height(0), 0.5f);
  // Only the parent moves, and no step follows: the query itself must notice that the child has
  // gone along.
  parent->position({5, 1, 0});
  EXPECT_EQ(height(0), -1);
  EXPECT_EQ(height(5), 1.5f);
  parent->SetActive(false);
  EXPECT_EQ(height(5), -1);
  // Moved while inactive, so the old place must not come back with the activation.
  parent->position({6, 0, 0});
  parent->SetActive(true);
  EXPECT_EQ(height(6), 0.5f);
  box.size({1, 3, 1});
  EXPECT_EQ(height(6), 1.5f);
  box.enabled(false);
  EXPECT_EQ(height(6), -1);
  box.enabled(true);
  Destroy(*parent);
  EXPECT_EQ(height(6), -1);
}

TEST_F(PhysicsTest, CollidersOnALayerThatMeetsNoneAreFoundWhereTheyHaveGone) {
  const int aloof = Layers::Add("Water");
  // Includes the layer itself, so these boxes do not even meet each other.
  for (int other = 0; other < Layers::Count; ++other) physics.SetLayersMeet(aloof, other, false);
  BoxCollider* const boxes[] = {&Box({}, {1, 1, 1}), &Box({}, {1, 1, 1}), &Box({}, {1, 1, 1})};
  for (BoxCollider* box : boxes) box->object().layer(aloof);
  const auto countAt = [&](float x, int layers) {
    Handle<Collider> found[3];
    return physics.OverlapSphere({x, 0, 0}, 0.1f, found, layers);
  };
  const auto moveAll = [&](float x) {
    for (BoxCollider* box : boxes) box->object().position({x, 0, 0});
    device.Step();
  };
  EXPECT_EQ(countAt(0, 1 << aloof), 3);
  moveAll(5);
  EXPECT_EQ(countAt(5, 1 << aloof), 3);
  moveAll(10);
  // Asks for the bounds of one box alone after a move, before any query has looked at the other
  // two.
  EXPECT_EQ(boxes[1]->bounds().center, (Vector3{10, 0, 0}));

  moveAll(15);
  boxes[0]->enabled(false);
  boxes[1]->object().layer(Layers::Default);
  EXPECT_EQ(countAt(15, 1 << Layers::Default), 1);
  // One box is disabled and one has changed its layer, so a single one is left here.
  EXPECT_EQ(countAt(15, 1 << aloof), 1);

  boxes[2]->isTrigger(true);
  moveAll(20);
  physics.SetLayersMeet(aloof, Layers::Default, true);
  device.Step();
  // The layers meet again, and of the other boxes at this spot only the one on the default layer
  // is enabled.
  EXPECT_EQ(TriggerOverlaps(*boxes[2]).size(), 1u);
}

TEST_F(PhysicsTest, BuffersKeepTheNearestInOrder) {
  // Made out of order, so the sorted result cannot come from the order of creation.
  for (float z : {6.0f, 2.0f, 4.0f}) Box({0, 0, z}, {1, 1, 1}, std::to_string(static_cast<int>(z)));
  std::array<RaycastHit, 2> hits;
  // Three boxes lie in the path but the buffer holds two, so the farthest is left out.
  ASSERT_EQ(physics.SphereCastAll({{0, 0, 0}, Vector3::Forward}, 0.2f, hits), 2);
  EXPECT_EQ(hits[0].object().name(), "2");
  EXPECT_EQ(hits[1].object().name(), "4");

  std::array<Handle<Collider>, 4> found;
  ASSERT_EQ(physics.OverlapSphere({0, 0, 5.1f}, 1, found), 2);
  // From 5.1 the box "6" begins 0.4 away and the box "4" ends 0.6 away, so "6" comes first.
  EXPECT_EQ(found[0]->object().name(), "6");
  EXPECT_EQ(found[1]->object().name(), "4");
  // The count is limited by the buffer, not by how many overlap.
  EXPECT_EQ(physics.OverlapSphere({0, 0, 5.1f}, 1, std::span(found).first(1)), 1);
  EXPECT_EQ(physics.OverlapSphere({0, 0, 20}, 1, found), 0);
}

TEST_F(PhysicsTest, LongCastsFindAMeshThatIsTurnedScaledAndMirrored) {
  MeshCollider& ground = Make<MeshCollider>({0, 1, 0});
  ground.mesh(Ground());
  // The turn lays the 40 along z and the 2 along x, so the mesh covers x from -2 to 2 and z from
  // -40 to 40 at height 1. The mirrored side must still face up.
  ground.object().localScale({-40, 1, 2});
  ground.object().rotation(types::Quaternion::AngleAxis(90, Vector3::Up));
  const auto hit = physics.SphereCast({{0, 31.5f, -10}, {0, -3, 4}}, 0.5f);
  ASSERT_TRUE(hit);
  // The centre falls from 31.5 to 1.5, which is 10 times the direction (0, -3, 4) of length 5. On
  // the way z goes from -10 to 30.
  EXPECT_NEAR(hit->distance, 50, 1e-3);
  ExpectNear(hit->point, {0, 1, 30}, 1e-3f);
  // The sphere is 0.3 beyond the edge at x = 2 and rests on it sqrt(0.25 - 0.09) = 0.4 above the
  // mesh, so it travels 8 - 0.4 = 7.6. At 2.51 it is too far out to touch.
  EXPECT_NEAR(physics.SphereCast({{2.3f, 9, 30}, Vector3::Down}, 0.5f).value().distance, 7.6f, 1e-3);
  EXPECT_FALSE(physics.SphereCast({{2.51f, 9, 30}, Vector3::Down}, 0.5f));
}

TEST_F(PhysicsTest, CollidersInALineOrOnOneSpotAreAllFound) {
  constexpr int Count = 600;
  std::vector<Handle<BoxCollider>> boxes;
  // Boxes 1 wide at a spacing of 2 leave gaps, so a ray at one centre cannot strike a neighbour.
  for (int i = 0; i < Count; ++i) boxes.push_back(&Box({2.0f * i, 0, 0}, {1, 1, 1}));
  const auto found = [&](int i) {
    const auto hit = physics.Raycast({{2.0f * i, 9, 0}, Vector3::Down});
    return hit && hit->collider == boxes[i];
  };
  for (int i = 0; i < Count; ++i) ASSERT_TRUE(found(i)) << i;
  // Every second box goes to one spot, where their positions no longer tell them apart.
  for (int i = 0; i < Count; i += 2) boxes[i]->object().position({0, 0, 50});
  for (int i = 0; i < Count; ++i) ASSERT_EQ(found(i), i % 2 == 1) << i;
  std::vector<Handle<Collider>> heap(Count);
  EXPECT_EQ(physics.OverlapSphere({0, 0, 50}, 1, heap), Count / 2);
}

TEST_F(PhysicsTest, ExactlyTheEnabledAreFoundWhenCrowdsComeAndGo) {
  constexpr int Count = 600;
  std::vector<Handle<BoxCollider>> boxes;
  for (int i = 0; i < Count; ++i) boxes.push_back(&Box({2.0f * i, 0, 0}, {1, 1, 1}));
  // Each range is the set enabled in that round. From one to the next the crowd shrinks, grows,
  // moves to the other end or vanishes altogether.
  const std::pair<int, int> ranges[] = {{0, Count}, {9, Count}, {0, 200}, {400, Count}, {590, Count},
                                        {0, 300},   {7, 8},     {0, 300}, {0, 0},       {100, 500}};
  // Half of them are triggers, which rays include by default, so both kinds must be found.
  for (int i = 0; i < Count; i += 2) boxes[i]->isTrigger(true);
  for (const auto& [begin, end] : ranges) {
    for (int i = 0; i < Count; ++i) boxes[i]->enabled(i >= begin && i < end);
    physics.SetLayersMeet(0, 1, true);  // walks the triggers before anybody has asked
    for (int i = 0; i < Count; ++i) {
      const auto hit = physics.Raycast({{2.0f * i, 9, 0}, Vector3::Down});
      ASSERT_EQ(hit ? hit->collider.Get() : nullptr, boxes[i]->enabled() ? boxes[i].Get() : nullptr)
          << i << " of " << begin << " to " << end;
    }
  }
}

TEST_F(PhysicsTest, BoundsFollowTheObjectAlsoWhileDisabled) {
  BoxCollider& box = Box({5, 0, 0}, {2, 4, 6});
  box.center({0, 0, 1});
  for (const bool enabled : {true, false}) {
    box.enabled(enabled);
    // A different scale in each round, so that bounds left over from the enabled round would fail
    // in the disabled one.
    const float scale = enabled ? 2 : 3;
    box.object().localScale({1, scale, 1});
    box.object().rotation(types::Quaternion::AngleAxis(90, Vector3::Up));
    ExpectNear(box.bounds().center, {6, 0, 0});
    // Half of the size is (1, 2, 3). The turn swaps x and z, and the scale acts on y alone, which
    // gives 4 and then 6.
    ExpectNear(box.bounds().extents, {3, 2 * scale, 1});
  }
}

}  // namespace
}  // namespace engine
