#include "world/location/spawn_points.h"

#include "core/utils/device/platform.h"
#include "engine/input/gizmos.h"
#include "world/location/registration.h"

namespace Game::Utils::SpawnPoints {

void SpawnPoint::OnGizmos() {
  if (!::Utils::PlatformUtils::IsEditor()) return;
  constexpr float Radius = 0.25f;
  auto& gizmos = engine::Device::Current().Part<engine::Gizmos>();
  gizmos.color(color_);
  gizmos.DrawSphere(Position() + types::Vector3::Up * Radius, Radius);
}

void SpawnerBehaviour::OnGizmos() {
  if (!enableGizmo || !::Utils::PlatformUtils::IsEditor()) return;
  const types::Rect& area = Settings.SpawnArea;
  auto& gizmos = engine::Device::Current().Part<engine::Gizmos>();
  gizmos.color(types::Color::Green);
  gizmos.DrawWireBox({area.x + area.width / 2, 0, area.y + area.height / 2}, {area.width, 0, area.height});
}

}  // namespace Game::Utils::SpawnPoints

void Modules::World::RegisterSpawnPointClasses() {
  using namespace Game::Utils::SpawnPoints;
  engine::RegisterComponent<BotSpawnPoint>();
  engine::RegisterComponent<PlayerSpawnPoint>();
  engine::RegisterComponent<SpawnerBehaviour>();
}
