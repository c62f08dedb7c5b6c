/*
 * Times the engine's physics against a yardstick: character steps, sphere casts, whole steps among
 * resting colliders, and the coming and going of many colliders. Each benchmark builds its scene
 * on a device of its own and hands two callables to a comparison, the measured work first and the
 * yardstick second. The first three go through CompareSteady, which warms the work up beforehand.
 * The last two run the same work on a large and a small scene, so that their ratio shows how the
 * cost grows with the number of colliders.
 */
#include <btBulletCollisionCommon.h>

#include <array>
#include <cmath>
#include <vector>

#include "allocations.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/physics.h"
#include "engine/physics/triggers.h"
#include "ratio.h"

namespace {

using engine::SceneObject;
using types::Vector3;

// Steps or casts in one run of the work. A controller's circle closes after exactly this many.
constexpr int Repeats = 1000;

// The object is put in place before the component is added, so that the component starts out where
// it belongs.
template <class T>
T& Make(const Vector3& position, SceneObject* parent = nullptr) {
  SceneObject& object = *SceneObject::Create("Body", parent);
  object.position(position);
  return object.Add<T>();
}

// 200 by 200 metres in 80,000 triangles.
std::shared_ptr<engine::Mesh> Terrain(float hills) {
  // 201 vertices in a row make 200 cells, and 200 * 200 cells of two triangles give the 80,000.
  constexpr int Half = 100, Row = 2 * Half + 1;
  auto mesh = std::make_shared<engine::Mesh>();
  for (int i = 0; i < Row * Row; ++i) {
    // Runs from -100 to 100 on both axes. Index 0 is (-100, -100), and index 202 is one column and
    // one row further, (-99, -99).
    const auto x = static_cast<float>(i % Row - Half), z = static_cast<float>(i / Row - Half);
    mesh->vertices.push_back({x, hills * std::sin(x / 9) * std::cos(z / 7), z});
    // The last column and the last row start no cell, which keeps i + Row + 1 within the vertices.
    // Both triangles of a cell wind the same way.
    if (x < Half && z < Half)
      mesh->triangles.insert(mesh->triangles.end(), {i, i + Row, i + Row + 1, i, i + Row + 1, i + 1});
  }
  return mesh;
}

// Reports the ratio and what the work allocates once it is under way.
template <class Work, class Plain>
void CompareSteady(benchmark::State& state, Work work, Plain plain) {
  // What grows on first use is allocated here, so that it enters neither the ratio nor the count
  // below.
  work();
  Compare(state, work, plain);
  state.counters["allocations"] = CountAllocations(work);
}

// A step on level ground against one sweep of the capsule onto that ground on the physics library directly.
void ControllerStep(benchmark::State& state, bool onMesh) {
  constexpr float Radius = 0.3f, Height = 1.8f, Circle = 14;
  // Step 1000 comes back to the place of step 0, so the work can be repeated without the
  // controller wandering off. One step is about 9 centimetres long.
  const auto place = [](int step) {
    const float angle = SIMD_2_PI * static_cast<float>(step) / Repeats;
    return Vector3{Circle * std::cos(angle), engine::CharacterController::Skin, Circle * std::sin(angle)};
  };
  std::vector<Vector3> places;
  // One place more than there are steps, since each move is the difference between a place and the
  // next one.
  for (int step = 0; step <= Repeats; ++step) places.push_back(place(step));

  engine::Device device;
  // Needed in both cases, because the plain mesh shape below is built from it even when the box is
  // used.
  const auto mesh = Terrain(0);
  if (onMesh)
    Make<engine::MeshCollider>({}).mesh(mesh);
  else
    Make<engine::BoxCollider>({0, -0.5f, 0}).size({200, 1, 200});
  auto& controller = Make<engine::CharacterController>(places.front());
  controller.radius(Radius);
  controller.height(Height);
  controller.center({0, Height / 2, 0});

  // Bullet keeps these pointers and copies nothing, so the mesh must outlive the shape and its
  // vectors must not grow.
  btTriangleIndexVertexArray triangles(static_cast<int>(mesh->triangles.size()) / 3, mesh->triangles.data(),
                                       3 * sizeof(int), static_cast<int>(mesh->vertices.size()),
                                       &mesh->vertices.front().x, sizeof(Vector3));
  btBvhTriangleMeshShape plainMesh(&triangles, true);
  // Bullet takes half extents here, so this is the same 200 by 1 by 200 box.
  btBoxShape plainBox({100, 0.5f, 100});
  // Bullet's capsule height lies between the centres of the two end spheres: 1.8 - 2 * 0.3 = 1.2.
  const btCapsuleShape capsule(Radius, Height - 2 * Radius);
  btCollisionObject ground;
  ground.setCollisionShape(onMesh ? static_cast<btCollisionShape*>(&plainMesh) : &plainBox);
  ground.getWorldTransform().setOrigin({0, onMesh ? 0 : -0.5f, 0});
  btDefaultCollisionConfiguration configuration;
  btCollisionDispatcher dispatcher(&configuration);
  btDbvtBroadphase broadphase;
  // Declared last, so it is destroyed first, while the ground, the dispatcher and the broadphase
  // it points to still exist.
  btCollisionWorld world(&dispatcher, &broadphase, &configuration);
  world.addCollisionObject(&ground);

  CompareSteady(
      state,
      [&] {
        for (int step = 0; step < Repeats; ++step)
          controller.Move(places[step + 1] - places[step] + Vector3::Down);
      },
      [&] {
        for (int step = 0; step < Repeats; ++step) {
          // The sweep moves the centre of the capsule, which is half its height above the feet.
          const btVector3 from(places[step].x, places[step].y + Height / 2, places[step].z);
          const btVector3 to = from - btVector3(0, 1, 0);
          btCollisionWorld::ClosestConvexResultCallback nearest(from, to);
          world.convexSweepTest(&capsule, btTransform(btMatrix3x3::getIdentity(), from),
                                btTransform(btMatrix3x3::getIdentity(), to), nearest);
          benchmark::DoNotOptimize(nearest.hasHit());
        }
      });
  // Without ground under it the controller would have done other work than the yardstick, and the
  // ratio would mean nothing.
  if (!controller.isGrounded()) state.SkipWithError("the controller has left the ground");
}
BENCHMARK_CAPTURE(ControllerStep, OnABox, false)->UseManualTime();
BENCHMARK_CAPTURE(ControllerStep, OnAMesh, true)->UseManualTime();

// Against casts that start outside and hit.
void SphereCastsFromInside(benchmark::State& state) {
  engine::Device device;
  Make<engine::BoxCollider>({0, 0, 0});
  Make<engine::SphereCollider>({10, 0, 0});
  Make<engine::CapsuleCollider>({20, 0, 0});
  // Takes the box, the sphere and the capsule in turn, at x = 0.1, 10.1 and 20.1. From z = -3 a
  // reach of 5 goes past their centres at z = 0.
  const auto castFrom = [&physics = device.physics()](float z) {
    for (int i = 0; i < Repeats; ++i)
      benchmark::DoNotOptimize(
          physics.SphereCast({{i % 3 * 10 + 0.1f, 0.1f, z}, Vector3::Forward}, 0.3f, 5).value());
  };
  CompareSteady(
      state, [&] { castFrom(-0.2f); }, [&] { castFrom(-3); });
}
BENCHMARK(SphereCastsFromInside)->UseManualTime();

// Without a limit, against rays on the same lines.
void SlantingSphereCastsOntoTerrain(benchmark::State& state) {
  engine::Device device;
  engine::Physics& physics = device.physics();
  Make<engine::MeshCollider>({}).mesh(Terrain(2));
  // A fixed seed gives the same rays in every run.
  types::Random random(7);
  std::vector<types::Ray> rays;
  for (int i = 0; i < Repeats / 10; ++i) {
    // Even the flattest ray lands on the mesh: falling 22 metres at 0.25 for each metre of x takes
    // 88 metres, from -20 to 68, short of the edge at 100.
    rays.push_back({{random.Range(-90.0f, -20.0f), 20, random.Range(-90.0f, -20.0f)},
                    {1, random.Range(-1.0f, -0.25f), 1}});
  }
  CompareSteady(
      state,
      [&] {
        for (const types::Ray& ray : rays) benchmark::DoNotOptimize(physics.SphereCast(ray, 0.5f).value());
      },
      [&] {
        for (const types::Ray& ray : rays) benchmark::DoNotOptimize(physics.Raycast(ray));
      });
}
BENCHMARK(SlantingSphereCastsOntoTerrain)->UseManualTime();

// Twenty triggers run in circles among 500 resting colliders, every tenth a trigger too. For the work, 4,500
// more stand around these, just as densely.
void PhysicsStepsAmongRestingColliders(benchmark::State& state) {
  constexpr int Few = 500, Many = 5000, Moving = 20, Lap = 200;
  constexpr float SquareMetresEach = 16;
  const auto secondsOfALap = [&](int count) {
    engine::Device device;
    types::Random random(7);
    for (int i = 0; i < count; ++i) {
      // A disc of this radius has 16 square metres for each collider placed so far, so the density
      // is the same for any count. 500 of them reach about 50 metres out, 5,000 about 160.
      const float away = std::sqrt(static_cast<float>(i) * SquareMetresEach / SIMD_PI);
      const float angle = random.Range(0.0f, SIMD_2_PI);
      Make<engine::BoxCollider>({away * std::cos(angle), 0, away * std::sin(angle)}).isTrigger(i % 10 == 0);
    }
    std::array<SceneObject*, Moving> runners;
    for (SceneObject*& runner : runners) {
      auto& trigger = Make<engine::BoxCollider>({});
      trigger.isTrigger(true);
      TriggerStays(trigger).Subscribe([](auto other) { benchmark::DoNotOptimize(other); });
      runner = &trigger.object();
    }
    const auto lap = [&] {
      for (int step = 0; step < Lap; ++step) {
        for (int i = 0; i < Moving; ++i) {
          const float angle = SIMD_2_PI * static_cast<float>(step) / Lap + static_cast<float>(i);
          // Circles of 3 metres whose centres lie within 29 metres of the middle, so the runners
          // stay where both scenes are equally filled.
          runners[i]->position(
              {2.0f * i - Moving + 3 * std::cos(angle), 0, 20 * std::sin(1.0f * i) + 3 * std::sin(angle)});
        }
        device.Step(device.clock().fixedDeltaTime());
      }
    };
    for (int warming = 0; warming < 3; ++warming) lap();
    state.counters["allocations"] = CountAllocations(lap);
    // Only this last lap is timed. Building the scene and warming it up stay out of the result.
    const double start = ThreadSeconds();
    lap();
    return ThreadSeconds() - start;
  };
  CompareTimed(
      state, [&] { return secondsOfALap(Many); }, [&] { return secondsOfALap(Few); });
}
// The number is fixed because the library would otherwise go by the timed laps alone and not see
// what building the scenes costs.
BENCHMARK(PhysicsStepsAmongRestingColliders)->UseManualTime()->Iterations(30);

// Adding, first querying and destroying 20,000 colliders under one parent, against 5,000.
void ManyColliders(benchmark::State& state, Vector3 (*place)(int index, types::Random& random)) {
  engine::Device device;
  const auto comeAndGo = [&](int count) {
    types::Random random(7);
    const auto parent = SceneObject::Create("Parent");
    for (int i = 0; i < count; ++i) Make<engine::BoxCollider>(place(i, random), parent.Get());
    benchmark::DoNotOptimize(device.physics().Raycast({{0, 9, 0}, Vector3::Down}));
    device.Step();
    Destroy(*parent);
    // These steps are part of the work, so that whatever Destroy leaves for later is paid for here
    // and not by the next run.
    device.Step();
    device.Step();
  };
  // Four times as many colliders, so a cost that grows evenly gives a ratio of about 4.
  Compare(
      state, [&] { comeAndGo(20'000); }, [&] { comeAndGo(5'000); });
}
BENCHMARK_CAPTURE(ManyColliders, Scattered, [](int, types::Random& random) {
  return Vector3{random.Range(0.0f, 500.0f), 0, random.Range(0.0f, 500.0f)};
})->UseManualTime();
BENCHMARK_CAPTURE(ManyColliders, InOneLine, [](int index, types::Random&) {
  return Vector3{2.0f * index, 0, 0};
})->UseManualTime();

}  // namespace
