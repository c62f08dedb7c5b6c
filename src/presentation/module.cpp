/*
 * Gathers the set-up of the presentation's areas into a few entry points: component classes,
 * systems, services, pools and the canvas. Each function mostly hands its container or registry on
 * to the areas, and binds directly just what no area binds itself. The bindings depend on one
 * another across functions: the marker service bound with the game services asks for the canvas
 * and the HUD camera, which BindCanvas supplies. Both must be bound by the time that service is
 * created.
 */
#include "presentation/module.h"

#include "engine/objects/required_component.h"
#include "engine/objects/scene_object.h"
#include "inject/container.h"
#include "presentation/audio/registration.h"
#include "presentation/cameras/ray_cast_provider.h"
#include "presentation/cameras/registration.h"
#include "presentation/cameras/scene_cameras.h"
#include "presentation/canvas_holder.h"
#include "presentation/characters/registration.h"
#include "presentation/effects/registration.h"
#include "presentation/enemies/registration.h"
#include "presentation/equipment_model.h"
#include "presentation/grass/registration.h"
#include "presentation/linking/registration.h"
#include "presentation/location_view.h"
#include "presentation/markers/registration.h"
#include "presentation/objects/registration.h"
#include "presentation/player/registration.h"
#include "presentation/pools/registration.h"
#include "presentation/scenery/registration.h"

namespace Modules::Presentation {

// Components whose headers lie directly in the presentation folder are registered here by name;
// the areas register their own.
void RegisterClasses() {
  using namespace Ecs::Views::Linkable::Impl::Location;
  Audio::RegisterClasses();
  engine::RegisterComponent<LocationView>();
  engine::RegisterComponent<WayPointView>();
  engine::RegisterComponent<SpawnPointView>();
  Linking::RegisterViews();
  Characters::RegisterClasses();
  Effects::RegisterViews();
  Objects::RegisterViews();
  Player::RegisterViews();
  Enemies::RegisterViews();
  Enemies::RegisterNavMeshClasses();
  Cameras::RegisterViews();
  Grass::RegisterClasses();
  Scenery::RegisterClasses();
  engine::RegisterComponent<Ecs::Views::Linkable::Impl::Player::EquipItem::EquipmentModel>();
}

// Just these three areas contribute systems here; the others take part through classes and
// bindings.
void RegisterSystems(SystemRegistry& registry) {
  Linking::RegisterSystems(registry);
  Scenery::RegisterSystems(registry);
  Markers::RegisterSystems(registry);
}

void BindGameServices(inject::Container& container) {
  container.BindSelfAndInterfaces<Game::Models::Camera::Impl::PlayerCameraHolder>().Single();
  Audio::BindManager(container);
  Effects::BindFxHelper(container);
  Linking::BindSpawning(container);
  // Not lazy: it is created with the container's start, even if nothing has asked for it yet.
  container.BindSelfAndInterfaces<Game::Utils::Raycast::Impl::RayCastProvider>().Single().NonLazy();
  Enemies::BindNavMeshService(container);
  Cameras::BindGraphics(container);
  Audio::BindSoundFxHelper(container);
  Markers::BindService(container);
}

void BindPools(inject::Container& container) {
  Player::BindItemHandlers(container);
  Pools::BindObjectPools(container);
  Effects::BindPools(container);
  Pools::BindEnemyPools(container);
}

// The canvas is a scene object that exists already, so its components are handed to the holders as
// arguments instead of being created by the container. The object itself must carry the Canvas
// component, while the camera is looked for among its children.
void BindCanvas(inject::Container& container, engine::SceneObject& canvas) {
  container.BindInterfaces<Game::Models::Canvas::CanvasHolder>()
      .WithArguments(engine::Handle<engine::Canvas>(&engine::RequiredComponent<engine::Canvas>(canvas)))
      .Single();
  container.BindInterfaces<Game::Models::Camera::Impl::UiCameraHolder>()
      .WithArguments(engine::Handle<engine::Camera>(canvas.GetInChildren<engine::Camera>()))
      .Single();
}

}  // namespace Modules::Presentation
