#include "engine/physics/geometry.h"

#include <btBulletCollisionCommon.h>
#include <gtest/gtest.h>

#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include "types/random.h"

namespace engine::geometry {
namespace {

// The closed forms against the library's general search, which may give too much but never too little.
class GeometryTest : public testing::Test {
 protected:
  static constexpr int Trials = 1500;
  static constexpr float LibraryError = 0.005f;

  btVector3 Point(float low, float high) {
    return {random.Range(low, high), random.Range(low, high), random.Range(low, high)};
  }

  // Often upright, so that lines and faces are parallel as they are in the game.
  btTransform Pose() {
    const btVector3 angles = Point(-3, 3);
    const bool upright = random.Value() < 0.4f;
    return btTransform(
        upright ? btQuaternion(angles.x(), 0, 0) : btQuaternion(angles.x(), angles.y(), angles.z()),
        Point(-1, 1));
  }

  // Between the shapes without their margins; 0 where they meet.
  static float Distance(const btConvexShape& one, const btTransform& pose, const btConvexShape& other,
                        const btTransform& otherPose) {
    btGjkEpaSolver2::sResults result;
    return btGjkEpaSolver2::Distance(&one, pose, &other, otherPose, {1, 0, 0}, result) ? result.distance : 0;
  }

  // Calls back with a box and a triangle, each in both forms.
  template <class Check>
  void WithFlatPieces(Check check) {
    const Box box{Pose(), Point(0.05f, 1)};
    btBoxShape boxShape(box.halfExtents);
    boxShape.setMargin(0);
    check(box, boxShape, box.pose);
    const Triangle triangle{{Point(-2, 2), Point(-2, 2), Point(-2, 2)}};
    check(triangle, btTriangleShape(triangle.corners[0], triangle.corners[1], triangle.corners[2]),
          btTransform::getIdentity());
  }

  types::Random random{3};
};

TEST_F(GeometryTest, GapsAreTheShortestAndTheirNormalsLeadOut) {
  for (int trial = 0; trial < Trials && !HasFailure(); ++trial) {
    const btTransform pose = Pose();
    const float half = trial % 5 ? random.Value() : 0;
    const Capsule capsule{pose * btVector3(0, -half, 0), pose * btVector3(0, half, 0), 0.3f};
    const auto check = [&](const auto& piece, const btConvexShape& shape, const btTransform& at) {
      const Gap gap = GapBetween(capsule, piece);
      const float distance = Distance(btCapsuleShape(capsule.radius, 2 * half), pose, shape, at);
      EXPECT_LT(gap.width + capsule.radius, distance + 1e-4f) << trial;
      // Nor is it too narrow: that much room lies between them across the normal.
      const btVector3 foremost = at * shape.localGetSupportingVertexWithoutMargin(gap.normal * at.getBasis());
      const float room =
          std::min(gap.normal.dot(capsule.from - foremost), gap.normal.dot(capsule.to - foremost));
      EXPECT_NEAR(room - capsule.radius, gap.width, 1e-3f) << trial;
    };
    WithFlatPieces(check);
    const btTransform at = Pose();
    check(Capsule{at * btVector3(0, -1, 0), at * btVector3(0, 1, 0), 0}, btCapsuleShape(0.1f, 2), at);
  }
}

TEST_F(GeometryTest, BoxesOverlapWhatHasNoDistanceFromThem) {
  for (int trial = 0; trial < Trials && !HasFailure(); ++trial) {
    const Box box{Pose(), Point(0.1f, 1)};
    const auto distanceWhenGrown = [&](float by, const btConvexShape& shape, const btTransform& at) {
      btBoxShape grown(box.halfExtents + btVector3(by, by, by));
      grown.setMargin(0);
      return Distance(grown, box.pose, shape, at);
    };
    WithFlatPieces([&](const auto& piece, const btConvexShape& shape, const btTransform& at) {
      if (Overlap(box, piece))
        EXPECT_LT(distanceWhenGrown(0, shape, at), LibraryError) << trial;
      else
        EXPECT_GT(distanceWhenGrown(-0.02f, shape, at), 0) << trial;
    });
  }
}

}  // namespace
}  // namespace engine::geometry
