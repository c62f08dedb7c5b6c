#include "world/module.h"

#include "world/debug/debug_systems.h"
#include "world/location/registration.h"
#include "world/match/match.h"
#include "world/noises.h"
#include "world/objects/registration.h"
#include "world/player/registration.h"
#include "world/weather/weather.h"

namespace Modules::World {

void RegisterClasses() { RegisterSpawnPointClasses(); }

void RegisterSystems(SystemRegistry& registry) {
  RegisterSpawnSystems(registry);
  RegisterLocationSetUp(registry);
  RegisterLocationContainers(registry);
  RegisterResourceSystems(registry);
  RegisterEnemyPopulation(registry);
  RegisterReviveSystem(registry);
  RegisterLifetimeSystems(registry);
  RegisterAttachmentSystems(registry);
  RegisterNoiseSystems(registry);
  RegisterPlayerSystems(registry);
  Ecs::Match::RegisterMatchSystems(registry);
  Ecs::Match::RegisterWindowPause(registry);
  Ecs::Environment::RegisterClockSystems(registry);
  Ecs::Environment::RegisterTemperatureSystems(registry);
  Ecs::Environment::RegisterRainSystems(registry);
  Ecs::Environment::RegisterSunSystems(registry);
  RegisterDebugSystems(registry);
}

void RegisterPlayerSystems(SystemRegistry& registry) {
  RegisterMoveSystems(registry);
  RegisterSwimSystems(registry);
  RegisterStealthSystems(registry);
  RegisterDamageSystems(registry);
  RegisterTracerSystems(registry);
  RegisterCameraSystems(registry);
}

void BindGameServices(inject::Container& container) {
  BindAiRespawnService(container);
  BindObjectFactories(container);
  BindHouseService(container);
  Ecs::Match::BindSkyService(container);
  BindBacklight(container);
  BindGameStateService(container);
  BindReviveServices(container);
  Ecs::Match::BindFpsService(container);
  BindObjectPreviews(container);
  BindNoiseService(container);
  Ecs::Match::BindInGameSettings(container);
  BindMoveService(container);
  Ecs::Environment::BindWeatherDebuffFactory(container);
  Ecs::Environment::BindRainService(container);
}

void RegisterDebugSystems(SystemRegistry& registry) {
  Ecs::Debug::RegisterOverlays(registry);
  Ecs::Debug::RegisterCheats(registry);
  Ecs::Debug::RegisterKeyboardControls(registry);
}

}  // namespace Modules::World
