/*
 * Measures navigation in the loaded village, in finding a long path and in baking the mesh again
 * after a small change. Both benchmarks build a WalkableVillage, which plays the scene for 60
 * frames and finishes its mesh before anything is timed. Each then compares the engine's work with
 * a baseline: plain Detour calls for the path, a bake from nothing for the mesh.
 */
#include <array>

#include "allocations.h"
#include "composition/game_classes.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "engine/navigation/nav_mesh_surface.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/colliders.h"
#include "project_root.h"
#include "ratio.h"
#include "scenarios/harness/fresh_process.h"

namespace {

using types::Vector3;

// The real game in the village, with all that stands in it.
struct WalkableVillage {
  WalkableVillage() {
    LoadFirstScene(device);
    for (int frame = 0; frame < 60; ++frame) device.Step();
    surface = device.scenes().FindAll<engine::NavMeshSurface>().at(0);
    surface->instance().Finish();
  }

  // Called while the device member is being initialised, so the classes are registered after the
  // fresh process is set up and before the device exists.
  static engine::DeviceSettings Settings() {
    RegisterGameClasses();
    return {.content = ShippedContent()};
  }

  const FreshProcess process;
  engine::Device device{Settings()};
  engine::NavMeshSurface* surface;
};

// From the beach past the cottages to the top of the hill, against the library's three steps for it.
void PathAcrossTheVillage(benchmark::State& state) {
  constexpr int Repeats = 20, Longest = 512;
  constexpr Vector3 From{-60, 0, 0}, To{44, 6, 82}, Around{2, 4, 2};
  WalkableVillage village;
  const auto walker = engine::SceneObject::Create("Walker");
  walker->position(From);
  auto& agent = walker->Add<engine::NavMeshAgent>();
  engine::NavMeshPath path;
  const auto work = [&] {
    for (int i = 0; i < Repeats; ++i) agent.CalculatePath(To, path);
  };
  // An untimed first run, which also proves that the goal can be reached; a path that breaks off
  // early would be compared with the wrong work.
  work();
  if (path.status != engine::NavMeshPathStatus::Complete) {
    const Vector3 end = path.corners.empty() ? From : path.corners.back();
    return state.SkipWithError(("The way ends at " + end.ToString()).c_str());
  }

  const dtNavMeshQuery& query = engine::navigation::Navigation::Current().Nearest(From, 1, -1)->mesh->query();
  const dtQueryFilter filter;
  std::array<dtPolyRef, Longest> corridor;
  std::array<Vector3, Longest> corners;
  // Does the same number of searches as work(), so the ratio holds for a single path.
  Compare(state, work, [&] {
    for (int i = 0; i < Repeats; ++i) {
      dtPolyRef first, last;
      Vector3 start, end;
      int length, count;
      // Detour takes points as three floats in a row, hence the address of x. Around holds half
      // extents: the polygon is sought in a box of 4 by 8 by 4 about the point.
      query.findNearestPoly(&From.x, &Around.x, &filter, &first, &start.x);
      query.findNearestPoly(&To.x, &Around.x, &filter, &last, &end.x);
      // The corridor of polygons found here is what findStraightPath() then pulls tight into
      // corners.
      query.findPath(first, last, &start.x, &end.x, &filter, corridor.data(), &length, Longest);
      query.findStraightPath(&start.x, &end.x, corridor.data(), length, &corners[0].x, nullptr, nullptr,
                             &count, Longest);
    }
  });
  // For 20 searches together, all into the same path object.
  state.counters["allocations"] = CountAllocations(work);
}
BENCHMARK(PathAcrossTheVillage)->UseManualTime();

// A wall comes or goes, against baking the whole location.
void RebakeAfterOnePiece(benchmark::State& state) {
  WalkableVillage village;
  const auto piece = engine::SceneObject::Create("Wall");
  piece->position({6, 1.5f, 10});
  auto& wall = piece->Add<engine::BoxCollider>();
  wall.size({3, 3, 0.15f});
  // Finishing belongs to the timed work, so that the bake is complete when the measurement ends.
  const auto bake = [&] {
    village.surface->BuildNavMesh();
    village.surface->instance().Finish();
  };
  Compare(
      state,
      [&] {
        // Flips at each call, so the wall is added and removed by turns, and each bake has exactly
        // one change to take in.
        wall.enabled(!wall.enabled());
        bake();
      },
      [&] {
        // Removing the old mesh first leaves the bake nothing to build on.
        village.surface->instance().Remove();
        bake();
      });
}
BENCHMARK(RebakeAfterOnePiece)->UseManualTime()->Iterations(10);

}  // namespace
