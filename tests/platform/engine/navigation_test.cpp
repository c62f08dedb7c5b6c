/*
 * Bakes navigation meshes from simple colliders and lets agents find and walk their ways on them.
 * The fixture supplies a wide ground and a surface; a test adds walls or obstacles, bakes, and
 * then moves an agent by stepping the device. Colliders enter the mesh when it is baked, while
 * carving obstacles change it afterwards. Positions are compared with some tolerance, as the rim
 * of a mesh does not follow walls exactly.
 */
#include <recastnavigation/DetourNode.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <tuple>

#include "engine/navigation/nav_mesh_agent.h"
#include "engine/navigation/nav_mesh_obstacle.h"
#include "engine/navigation/nav_mesh_surface.h"
#include "engine/navigation/navigation.h"
#include "physics_fixture.h"

namespace engine {
namespace {

using types::Quaternion;
using types::Vector3;
using enum NavMeshPathStatus;

class NavigationTest : public PhysicsFixture {
 protected:
  // Takes two opposite corners and turns them into the middle and size that Box wants.
  BoxCollider& Block(const Vector3& min, const Vector3& max) { return Box((min + max) / 2, max - min); }

  // A room from x 4 to 10 and z -3 to 3, with a doorway of 1.5 towards the origin.
  void BuildRoom() {
    Block({4, 0, -3}, {4.2f, 3, -0.75f});
    Block({4, 0, 0.75f}, {4.2f, 3, 3});
    Block({4, 0, -3}, {10, 3, -2.8f});
    Block({4, 0, 2.8f}, {10, 3, 3});
    Block({9.8f, 0, -3}, {10, 3, 3});
    // Bakes last, so blocks and obstacles that a test adds before BuildRoom are part of the
    // result.
    surface.BuildNavMesh();
  }

  NavMeshAgent& Walker(const Vector3& position) {
    auto& agent = Make<NavMeshAgent>(position);
    agent.speed = 3;
    return agent;
  }

  // Gives the seconds that it took. On the way its body never touches the scenery.
  double WalkOut(NavMeshAgent& agent) {
    int frames = 0;
    // The limit of 3000 frames ends the walk of an agent that keeps its path but cannot arrive.
    // The array of one is enough, since any touch at all is a failure.
    for (Handle<Collider> touched[1]; agent.hasPath() && frames < 3000; ++frames) {
      device.Step();
      EXPECT_EQ(physics.OverlapSphere(At(agent) + Vector3::Up, 0.05f, touched), 0) << At(agent).ToString();
    }
    // Counts on Step advancing 1/30 of a second when called without a duration.
    return frames / 30.0;
  }

  // Only plans and does not move the agent. The way stays in path, where tests can look at its
  // corners.
  NavMeshPathStatus Way(NavMeshAgent& agent, const Vector3& target) {
    agent.CalculatePath(target, path);
    return path.status;
  }

  static Vector3 At(const NavMeshAgent& agent) { return agent.object().position(); }

  // Its top lies at y 0, so heights in the tests are heights above the ground.
  BoxCollider& ground = Block({-40, -1, -40}, {40, 0, 40});
  NavMeshSurface& surface = Make<NavMeshSurface>({});
  NavMeshPath path;
};

TEST_F(NavigationTest, AnAgentCrossesOpenGroundInAStraightLineAndFacesItsWay) {
  surface.BuildNavMesh();
  NavMeshAgent& agent = Walker({-15, 0.4f, -20});
  // Started 0.4 above the ground, the agent is set down on the mesh.
  EXPECT_EQ(At(agent), (Vector3{-15, 0, -20}));

  ASSERT_TRUE(agent.SetDestination({15, 0, 20}));
  // 30 along x and 40 along z make 50, which takes 50 / 3 seconds at a speed of 3.
  EXPECT_NEAR(agent.remainingDistance(), 50, 0.01);
  EXPECT_NEAR(WalkOut(agent), 50 / 3.0, 0.1);
  EXPECT_LT(Distance(At(agent), {15, 0, 20}), 0.01);
  EXPECT_LT(Angle(agent.object().forward(), {3, 0, 4}), 1);
}

TEST_F(NavigationTest, AnAgentGoesAroundARoomAndInByItsDoorway) {
  BuildRoom();
  NavMeshAgent& agent = Walker({12, 0, 0});
  agent.SetDestination({9, 0, 0});
  // Only 3 apart in a straight line, but the back wall lies between them and the doorway is on the
  // far side.
  EXPECT_NEAR(agent.remainingDistance(), 19, 1.5);
  WalkOut(agent);
  EXPECT_LT(Distance(At(agent), {9, 0, 0}), 0.01);
}

TEST_F(NavigationTest, AClosedDoorStopsAnAgentUntilItOpens) {
  // The object stands at the hinge and the box is set off by 0.7 along z. It so covers z -0.7 to
  // 0.7 of the doorway, and a turn of the object swings it open.
  auto& door = Make<NavMeshObstacle>({4.1f, 0, -0.7f});
  door.shape = ObstacleShape::Box;
  door.center = {0, 1.1f, 0.7f};
  door.size = {0.1f, 2.2f, 1.4f};
  door.carves = true;
  door.carvesOnlyWhenStationary = false;
  BuildRoom();
  NavMeshAgent& agent = Walker({-5, 0, 0});
  EXPECT_EQ(Way(agent, {5, 0, 0}), Partial);
  agent.SetDestination({5, 0, 0});
  // The way is partial, so the agent waits before the door, on the near side of the wall.
  WalkOut(agent);
  EXPECT_LT(Distance(At(agent), {3.6f, 0, 0}), 0.3);

  // No new destination is given. The agent must have kept its path at the shut door, or WalkOut
  // would return at once.
  door.object().rotation(Quaternion::FromEuler({0, 90, 0}));
  WalkOut(agent);
  EXPECT_LT(Distance(At(agent), {5, 0, 0}), 0.01);

  door.carvesOnlyWhenStationary = true;
  door.object().rotation({});
  // Just moved, the door does not carve yet, so the way out is still open. After 20 frames at rest
  // it does, and destroying it opens the way again.
  EXPECT_EQ(Way(agent, {}), Complete);
  for (int frame = 0; frame < 20; ++frame) device.Step();
  EXPECT_EQ(Way(agent, {}), Partial);
  Destroy(door.object());
  EXPECT_EQ(Way(agent, {}), Complete);
}

TEST_F(NavigationTest, AWayToAShutRoomEndsOnEitherSideOfItsWallAndSearchesLittle) {
  // Fills the doorway and overlaps the walls on both sides of it.
  Block({4, 0, -1}, {4.2f, 3, 1});
  BuildRoom();
  NavMeshAgent& outside = Walker({13, 0, 0});
  NavMeshAgent& inside = Walker({7, 0, 0});
  // Agent, target and expected end. A way ends at the reachable point nearest to the target: for 9
  // that is behind the back wall, for 5 in front of the doorway, though the agent starts at 13
  // both times.
  const std::tuple<NavMeshAgent&, Vector3, Vector3> ways[] = {{inside, {1, 0, 0}, {4.6f, 0, 0}},
                                                              {outside, {9, 0, 0}, {10.4f, 0, 0}},
                                                              {outside, {5, 0, 0}, {3.6f, 0, 0}}};
  for (const auto& [agent, target, end] : ways) {
    EXPECT_EQ(Way(agent, target), Partial);
    EXPECT_LT(Distance(path.corners.back(), end), 0.3) << target.ToString();
  }
  // The ground alone has a hundred tiles.
  const auto place = navigation::Navigation::Current().Nearest({}, 1, NavMeshAreas::All);
  // Detour keeps the nodes of its latest search in this pool. A low count shows that the search
  // gave up without flooding the whole ground.
  EXPECT_LT(place->mesh->query().getNodePool()->getNodeCount(), 50);
}

TEST_F(NavigationTest, CapsulesAreRoundWhetherTheyAreBakedOrCarved) {
  const Vector3 baked{-10, 0, 0}, carved{10, 0, 0};
  auto& trunk = Make<CapsuleCollider>(baked + Vector3::Up);
  trunk.radius(3);
  trunk.height(8);
  auto& obstacle = Make<NavMeshObstacle>(carved + Vector3::Up);
  // Six across, which is the same radius of 3 as the trunk's.
  obstacle.size = {6, 2, 6};
  obstacle.carves = true;
  obstacle.carvesOnlyWhenStationary = false;
  surface.BuildNavMesh();

  for (const Vector3& middle : {baked, carved}) {
    NavMeshAgent& agent = Walker(middle + Vector3{-6, 0, -6});
    agent.SetDestination(middle + Vector3{6, 0, 6});
    float nearest = std::numeric_limits<float>::max(), farthestAside = 0;
    for (int frame = 0; frame < 300 && agent.hasPath(); ++frame) {
      device.Step();
      const Vector3 at = At(agent) - middle;
      nearest = std::min(nearest, Distance(At(agent), middle));
      // The straight way runs along the diagonal x = z through the middle, and this is the
      // distance from it.
      farthestAside = std::max(farthestAside, std::abs(at.x - at.z) / std::sqrt(2.0f));
    }
    EXPECT_LT(Distance(At(agent), middle + Vector3{6, 0, 6}), 0.01) << middle.ToString();
    EXPECT_GT(nearest, 3) << middle.ToString();
    // A box of the same width has its corner 3 * sqrt(2), about 4.24, from the middle. An agent
    // that stays below 4.2 has gone around something round.
    EXPECT_LT(farthestAside, 4.2) << "The corner of a box " << middle.ToString();
  }
}

TEST_F(NavigationTest, ARebakeRedoesOnlyChangedTilesAndAWalkerFindsTheNewWay) {
  surface.BuildNavMesh();
  NavMeshAgent& agent = Walker({4, 0, -4});
  agent.SetDestination({4, 0, 12});
  device.Step();

  // Put across the way of an agent that is already walking. It is small enough to touch one tile,
  // so Finish counts one redone, and none for the bake after it, where nothing has changed.
  BoxCollider& wall = Block({2.5f, 0, 4}, {5.5f, 3, 4.15f});
  surface.BuildNavMesh();
  EXPECT_EQ(surface.instance().Finish(), 1);
  WalkOut(agent);
  EXPECT_LT(Distance(At(agent), {4, 0, 12}), 0.01);

  surface.BuildNavMesh();
  EXPECT_EQ(surface.instance().Finish(), 0);
  Destroy(wall.object());
  surface.BuildNavMesh();
  Way(agent, {4, 0, -4});
  // Just start and end: with the wall gone the way is straight again.
  EXPECT_EQ(path.corners.size(), 2u);
}

TEST_F(NavigationTest, AnAgentClimbsStairsToAFloorAboveItsHead) {
  auto stairs = Ground();
  // A ramp that rises from y 0 at z 0 to y 3 at z 3, where the floor's top begins.
  stairs->vertices = {{-1.5f, 0, 0}, {-1.5f, 3, 3}, {1.5f, 3, 3}, {1.5f, 0, 0}};
  Make<MeshCollider>({}).mesh(stairs);
  Block({-3, 2.9f, 3}, {3, 3, 9});
  surface.BuildNavMesh();
  NavMeshAgent& agent = Walker({0, 0, 7});
  // The target is straight above the agent, so a complete way has to lead out from under the floor
  // and up the ramp.
  EXPECT_EQ(Way(agent, {0, 3, 7}), Complete);
  agent.SetDestination({0, 3, 7});
  WalkOut(agent);
  EXPECT_LT(Distance(At(agent), {0, 3, 7}), 0.03);
}

TEST_F(NavigationTest, AnAgentIsOnAMeshOnlyWhileItIsEnabledAndOneIsNear) {
  NavMeshAgent& agent = Walker({1, 0.5f, 1});
  // Nothing is baked yet, so there is no mesh to be on or to search.
  EXPECT_FALSE(agent.SetDestination({5, 0, 5}));
  EXPECT_EQ(Way(agent, {}), Invalid);
  surface.BuildNavMesh();
  // The agent finds the new mesh in the next frame and is set down on it.
  device.Step();
  EXPECT_EQ(At(agent), (Vector3{1, 0, 1}));

  agent.SetDestination({5, 0, 5});
  agent.enabled(false);
  EXPECT_FALSE(agent.isOnNavMesh());
  agent.enabled(true);
  // Disabling drops the path for good; enabling brings back the agent's place on the mesh but not
  // its destination.
  EXPECT_FALSE(agent.hasPath());

  EXPECT_FALSE(agent.Warp({500, 500, 500}));
  EXPECT_TRUE(agent.Warp({38, 1, 0}));
  agent.Move({5, 0, 1});
  // The move would end at x 43, past the ground's edge at 40. The agent stops at the rim of the
  // mesh but still gets its step along z.
  EXPECT_LT(Distance(At(agent), {39.75f, 0, 1}), 0.3);

  agent.SetDestination({});
  surface.enabled(false);
  device.Step();
  EXPECT_FALSE(agent.isOnNavMesh());
}

TEST_F(NavigationTest, SamplingFindsTheNearestPointAndRimOfTheAskedAreas) {
  constexpr float Anywhere = std::numeric_limits<float>::max();
  // Neither this excluded block nor the trigger after it may leave a mark: the ground under them
  // is found as if they were not there.
  Block({-1, 0, -1}, {1, 1, 1}).object().Add<NavMeshExclusion>();
  Block({-1, 0, -1}, {1, 1, 1}).isTrigger(true);
  surface.defaultArea = 20;
  surface.BuildNavMesh();

  EXPECT_NEAR(NavMesh::SamplePosition({0, 0.4f, 0}, 0.5f)->distance, 0.4, 0.001);
  // The ground is 0.6 below and the reach is 0.5.
  EXPECT_FALSE(NavMesh::SamplePosition({0, 0.6f, 0}, 0.5f));
  EXPECT_LT(Distance(NavMesh::SamplePosition({500, 500, 0}, Anywhere)->position, {39.75f, 0, 0}), 0.3);
  EXPECT_NEAR(NavMesh::FindClosestEdge({30, 0, 3})->distance, 9.75, 0.3);

  // The area baked is 20. The mask of 52, which is 20 + 32, is expected to match it, while that of
  // 4 finds nothing at any distance.
  EXPECT_TRUE(NavMesh::SamplePosition({}, 1, NavMeshAreas::Mask(52)));
  EXPECT_FALSE(NavMesh::SamplePosition({}, Anywhere, NavMeshAreas::Mask(4)));
}

TEST_F(NavigationTest, NobodyStandsWithinASolidBody) {
  Block({4, 0, -3}, {10, 4, 3});
  auto& trunk = Make<CapsuleCollider>({-10, 2, 0});
  trunk.radius(3);
  trunk.height(8);
  // A wall that leans to the side, with ground below and beside it.
  Box({0, 2, 15}, {3, 6, 6}).object().rotation(Quaternion::FromEuler({0, 0, 40}));
  surface.BuildNavMesh();
  // Points on the ground in the middle of each body. The nearest place to stand must be well
  // outside, not on the ground that the body covers.
  for (const Vector3& inside : {Vector3{7, 0, 0}, Vector3{-10, 0, 0}, Vector3{0, 0, 15}}) {
    const auto nearest = NavMesh::SamplePosition(inside, 10);
    ASSERT_TRUE(nearest) << inside.ToString();
    EXPECT_GT(nearest->distance, 1.5) << inside.ToString();
  }
  // The top of the block is itself a place to stand.
  EXPECT_NEAR(NavMesh::SamplePosition({7, 4, 0}, 1)->distance, 0, 0.05);
}

TEST_F(NavigationTest, AnAgentUsesTheSurfaceOfItsAreaWhereSeveralLieOverOneGround) {
  surface.defaultArea = 3;
  surface.BuildNavMesh();
  auto& small = Make<NavMeshSurface>({});
  // Reaches 5 to each side, so its mesh ends near 4.75.
  small.size = {10, 10, 10};
  small.defaultArea = 19;
  small.BuildNavMesh();

  NavMeshAgent& agent = Walker({});
  agent.areaMask(NavMeshAreas::Mask(19));
  // Both meshes lie under the agent, and the mask decides which one it uses. The small one cannot
  // reach x 20; the large one, chosen below, can.
  EXPECT_EQ(Way(agent, {20, 0, 0}), Partial);
  EXPECT_NEAR(path.corners.back().x, 4.75, 0.3);
  agent.areaMask(NavMeshAreas::Mask(3));
  EXPECT_EQ(Way(agent, {20, 0, 0}), Complete);
}

}  // namespace
}  // namespace engine
