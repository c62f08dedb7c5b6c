/*
 * Assembles the world from the registration functions of its areas: location, objects, player,
 * match, weather and debug. RegisterClasses makes the place components known to the engine,
 * RegisterSystems fills a registry with the systems, and BindGameServices puts services into a
 * container, among them those that the match systems need.
 */
#include "world/module.h"

#include "world/debug/registration.h"
#include "world/location/registration.h"
#include "world/location_places.h"
#include "world/match/registration.h"
#include "world/objects/registration.h"
#include "world/player/registration.h"
#include "world/weather/registration.h"

namespace Modules::World {

// The place types are listed by hand, apart from what Location::RegisterSpawnPoints adds, so a new
// one has to be entered here or there.
void RegisterClasses() {
  using namespace ::Game::Location;
  engine::RegisterComponent<ComplexContainerPlace>();
  engine::RegisterComponent<LockedContainerPlace>();
  engine::RegisterComponent<HousePlace>();
  engine::RegisterComponent<LocationResourcePlace>();
  engine::RegisterComponent<LootPlace>();
  engine::RegisterComponent<Spawn::EnemySpawnPointPlace>();
  engine::RegisterComponent<Spawn::PlayerRespawnPlace>();
  Location::RegisterSpawnPoints();
}

// The areas enter the registry in the order of these calls. The player and debug shares are
// included, so a registry that goes through here must not be given to those two functions as well,
// or their systems are added twice.
void RegisterSystems(SystemRegistry& registry) {
  Location::RegisterSpawnSystems(registry);
  Location::RegisterSetUp(registry);
  Location::RegisterContainers(registry);
  Location::RegisterResourceSystems(registry);
  Location::RegisterEnemyPopulation(registry);
  Location::RegisterReviveSystem(registry);
  Objects::RegisterLifetimeSystems(registry);
  Objects::RegisterAttachmentSystems(registry);
  Objects::RegisterNoiseSystems(registry);
  RegisterPlayerSystems(registry);
  // Relies on the sky and frame rate services that BindGameServices binds.
  Match::RegisterMatchSystems(registry);
  Match::RegisterWindowPause(registry);
  Weather::RegisterClockSystems(registry);
  Weather::RegisterTemperatureSystems(registry);
  Weather::RegisterRainSystems(registry);
  Weather::RegisterSunSystems(registry);
  RegisterDebugSystems(registry);
}

void RegisterPlayerSystems(SystemRegistry& registry) {
  Player::RegisterMoveSystems(registry);
  Player::RegisterSwimSystems(registry);
  Player::RegisterStealthSystems(registry);
  Player::RegisterDamageSystems(registry);
  Player::RegisterTracerSystems(registry);
  Player::RegisterCameraSystems(registry);
}

void BindGameServices(inject::Container& container) {
  Location::BindAiRespawnService(container);
  Objects::BindFactories(container);
  Location::BindHouseService(container);
  Match::BindSkyService(container);
  Objects::BindBacklight(container);
  // This service has no interface that others could ask for. It works by listening to the pause
  // signal, hence its NonLazy binding.
  Match::BindGameStateService(container);
  Location::BindReviveServices(container);
  Match::BindFpsService(container);
  Objects::BindPreviews(container);
  Objects::BindNoiseService(container);
  // The settings load early through the order of -100 in their binding, not through their place in
  // this list.
  Match::BindInGameSettings(container);
  Player::BindMoveService(container);
  Weather::BindDebuffFactory(container);
  Weather::BindRainService(container);
}

// BindGameServices does not include this, so a container that wants the validator needs this call
// too.
void BindSpawnPointValidator(inject::Container& container) { Location::BindSpawnPointValidator(container); }

void RegisterDebugSystems(SystemRegistry& registry) {
  Debug::RegisterOverlays(registry);
  Debug::RegisterCheats(registry);
  Debug::RegisterKeyboardControls(registry);
}

}  // namespace Modules::World
