#include "world/module.h"

#include "core/binding/still_to_come.h"
#include "world/location/registration.h"
#include "world/noises.h"
#include "world/objects/registration.h"

namespace Modules::World {

void RegisterClasses() { RegisterSpawnPointClasses(); }

void RegisterSystems(SystemRegistry& registry) {
  RegisterLocationSetUp(registry);
  RegisterLocationContainers(registry);
  RegisterResourceSystems(registry);
  RegisterEnemyPopulation(registry);
  RegisterReviveSystem(registry);
  RegisterLifetimeSystems(registry);
  RegisterAttachmentSystems(registry);
  RegisterNoiseSystems(registry);
}

void BindGameServices(inject::Container& container) {
  BindAiRespawnService(container);
  BindObjectFactories(container);
  BindHouseService(container);
  ToCome(container, {"SkyService"});
  BindBacklight(container);
  BindGameStateService(container);
  BindReviveServices(container);
  ToCome(container, {"FpsService"});
  BindObjectPreviews(container);
  BindNoiseService(container);
  ToCome(container, {"InGameSettingsService"});
  ToCome(container, {"PlayerMoveService"});
  ToCome(container, {"WeatherDebuffFactory", "RainService"});
}

void BindSpawnPointValidator(inject::Container& container) { ToCome(container, {"NavMeshPointValidator"}); }

}  // namespace Modules::World
