/*
 * Draws marks in the editor for whoever lays out a scene, and tests points against the navigation
 * mesh. The marks and the spawner are components that the engine must know by registration, while
 * the test is bound in the container behind its interface. Of the spawner's settings the test
 * reads only the area mask.
 */
#include "world/location/spawn_points.h"

#include "core/utils/device/platform.h"
#include "engine/debug/gizmos.h"
#include "engine/navigation/nav_mesh.h"
#include "inject/container.h"
#include "world/location/registration.h"

namespace Game::Utils::SpawnPoints {
namespace {

class NavMeshPointValidator final : public Implements<ISpawnPointValidator> {
 public:
  INJECT(NavMeshPointValidator(SpawnerSettings& settings)) : settings_(settings) {}

  bool Validate(const types::Vector3& point) override {
    if (!engine::NavMesh::SamplePosition(point, MeshWithin, settings_.NavMeshAreaMask)) return false;
    const auto edge = engine::NavMesh::FindClosestEdge(point, settings_.NavMeshAreaMask);
    // No edge found means a refusal, as does one at exactly 0.1. A point 0.3 from the mesh passes
    // the first test.
    return edge && edge->distance > EdgeBeyond;
  }

 private:
  // In metres from the point.
  static constexpr float MeshWithin = 0.5f;
  static constexpr float EdgeBeyond = 0.1f;

  const SpawnerSettings& settings_;
};

}  // namespace

void SpawnPoint::OnGizmos() {
  if (!::Utils::PlatformUtils::IsEditor()) return;
  constexpr float Radius = 0.25f;
  auto& gizmos = engine::Device::Current().Part<engine::Gizmos>();
  gizmos.color(color_);
  // Lifted by its own radius, the sphere rests on the point.
  gizmos.DrawSphere(Position() + types::Vector3::Up * Radius, Radius);
}

void SpawnerBehaviour::OnGizmos() {
  if (!enableGizmo || !::Utils::PlatformUtils::IsEditor()) return;
  const types::Rect& area = Settings.SpawnArea;
  auto& gizmos = engine::Device::Current().Part<engine::Gizmos>();
  gizmos.color(types::Color::Green);
  // The box is given by its centre, the area by a corner: x 2 and width 4 give 4.
  gizmos.DrawWireBox({area.x + area.width / 2, 0, area.y + area.height / 2}, {area.width, 0, area.height});
}

}  // namespace Game::Utils::SpawnPoints

void Modules::World::Location::RegisterSpawnPoints() {
  using namespace Game::Utils::SpawnPoints;
  engine::RegisterComponent<BotSpawnPoint>();
  engine::RegisterComponent<PlayerSpawnPoint>();
  engine::RegisterComponent<SpawnerBehaviour>();
}

void Modules::World::Location::BindSpawnPointValidator(inject::Container& container) {
  using namespace Game::Utils::SpawnPoints;
  container.Bind<ISpawnPointValidator>().To<NavMeshPointValidator>().Single();
}
