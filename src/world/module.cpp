#include "world/module.h"

#include "core/binding/still_to_come.h"
#include "world/noises.h"

namespace Modules::World {

void RegisterSystems(SystemRegistry& registry) { RegisterNoiseSystems(registry); }

void BindGameServices(inject::Container& container) {
  ToCome(container, {"AiRespawnService"});
  ToCome(container, {"GameObjectFactory", "ObjectPreviewFactory", "HouseService"});
  ToCome(container, {"SkyService"});
  ToCome(container, {"BacklightService"});
  ToCome(container, {"GameStateService", "GameReviveService", "PlayerRespawnPointService"});
  ToCome(container, {"FpsService"});
  ToCome(container, {"ObjectPreviewService"});
  BindNoiseService(container);
  ToCome(container, {"InGameSettingsService"});
  ToCome(container, {"PlayerMoveService"});
  ToCome(container, {"WeatherDebuffFactory", "RainService"});
}

void BindSpawnPointValidator(inject::Container& container) { ToCome(container, {"NavMeshPointValidator"}); }

}  // namespace Modules::World
