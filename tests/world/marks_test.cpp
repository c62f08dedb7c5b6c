// What the marks in a scene show to whoever lays it out.

#include <gmock/gmock.h>

#include "engine/debug/gizmos.h"
#include "engine/device/device.h"
#include "presentation/location_view_holder.h"
#include "presentation/scenery/render_culling.h"
#include "world/location/spawn_points.h"

namespace {

using namespace Game::Optimization::RenderDisabler;
using namespace Game::Utils::SpawnPoints;
using engine::Gizmo;
using types::Vector3;

template <class Mark>
Mark& At(const Vector3& position) {
  const auto object = engine::SceneObject::Create();
  object->position(position);
  return object->Add<Mark>();
}

// Gives a copy of the shapes, since the device that holds them is gone when this returns.
std::vector<Gizmo> ShownOn(engine::Platform platform) {
  engine::Device device({.platform = platform});
  At<Ecs::Views::Linkable::Impl::Location::WayPointView>({1, 0, 0});
  At<BotSpawnPoint>({2, 0, 0});
  auto& spawner = At<SpawnerBehaviour>({});
  spawner.enableGizmo = true;
  // The area is read as x, y, width and height, with y lying along z. Its centre is 2 + 2 / 2 = 3
  // and 4 + 6 / 2 = 7, which is the box at {3, 0, 7} expected below.
  spawner.Settings.SpawnArea = {2, 4, 2, 6};
  At<RenderDisableBehaviour>({}).renderables = {&At<MeshRenderableBehaviour>({4, 0, 0})};
  device.Step();
  const auto shown = device.Part<engine::Gizmos>().Shown();
  return {shown.begin(), shown.end()};
}

// Compares shape and centre; radius, size and colour are left open.
MATCHER_P2(Shows, shape, center, "") { return arg.shape == shape && arg.center == center; }

TEST(Marks, AreDrawnInTheEditorAlone) {
  using enum Gizmo::Shape;
  // A way point gives two shapes, a sphere at its place and a label one unit above. The sphere of
  // a bot spawn point is raised by 0.25, and the culling mark draws at its renderable, not at
  // itself.
  EXPECT_THAT(
      ShownOn(engine::Platform::WindowsEditor),
      testing::UnorderedElementsAre(Shows(WireSphere, Vector3(1, 0, 0)), Shows(Label, Vector3(1, 1, 0)),
                                    Shows(Sphere, Vector3(2, 0.25f, 0)), Shows(WireBox, Vector3(3, 0, 7)),
                                    Shows(WireSphere, Vector3(4, 0, 0))));
  EXPECT_THAT(ShownOn(engine::Platform::Android), testing::IsEmpty());
}

}  // namespace
