#include "world/module.h"

#include "world/debug/registration.h"
#include "world/location/registration.h"
#include "world/match/registration.h"
#include "world/objects/registration.h"
#include "world/player/registration.h"
#include "world/weather/registration.h"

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
  RegisterMatchSystems(registry);
  RegisterWindowPause(registry);
  RegisterClockSystems(registry);
  RegisterTemperatureSystems(registry);
  RegisterRainSystems(registry);
  RegisterSunSystems(registry);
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
  BindSkyService(container);
  BindBacklight(container);
  BindGameStateService(container);
  BindReviveServices(container);
  BindFpsService(container);
  BindObjectPreviews(container);
  BindNoiseService(container);
  BindInGameSettings(container);
  BindMoveService(container);
  BindWeatherDebuffFactory(container);
  BindRainService(container);
}

void RegisterDebugSystems(SystemRegistry& registry) {
  RegisterOverlays(registry);
  RegisterCheats(registry);
  RegisterKeyboardControls(registry);
}

}  // namespace Modules::World
