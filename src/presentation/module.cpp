#include "presentation/module.h"

#include "engine/objects/required_component.h"
#include "engine/objects/scene_object.h"
#include "inject/container.h"
#include "presentation/cameras/ray_cast_provider.h"
#include "presentation/cameras/scene_cameras.h"
#include "presentation/canvas_holder.h"
#include "presentation/equipment_model.h"
#include "presentation/location_view.h"
#include "presentation/player/item_handlers.h"
#include "presentation/topics.h"

namespace Modules::Presentation {

void RegisterClasses() {
  RegisterAudioClasses();
  Ecs::Views::Linkable::Impl::Location::RegisterLocationClasses();
  RegisterObjectViews();
  RegisterPlayerViews();
  RegisterEnemyViews();
  RegisterNavMeshClasses();
  RegisterCameraViews();
  RegisterSceneryClasses();
  engine::RegisterComponent<Ecs::Views::Linkable::Impl::Player::EquipItem::EquipmentModel>();
}

void RegisterSystems(SystemRegistry& registry) {
  RegisterLinkSystems(registry);
  RegisterScenerySystems(registry);
  RegisterMarkerSystems(registry);
}

void BindGameServices(inject::Container& container) {
  container.BindSelfAndInterfaces<Game::Models::Camera::Impl::PlayerCameraHolder>().Single();
  BindAudioManager(container);
  BindFxHelper(container);
  BindSpawning(container);
  container.BindSelfAndInterfaces<Game::Utils::Raycast::Impl::RayCastProvider>().Single().NonLazy();
  BindNavMeshService(container);
  BindGraphics(container);
  BindSoundFxHelper(container);
  BindMarkerService(container);
}

void BindPools(inject::Container& container) {
  Ecs::Views::Linkable::Impl::Player::EquipItem::BindItemHandlers(container);
  BindObjectPools(container);
  BindEffectPools(container);
  BindEnemyPools(container);
}

void BindCanvas(inject::Container& container, engine::SceneObject& canvas) {
  container.BindInterfaces<Game::Models::Canvas::CanvasHolder>()
      .WithArguments(engine::Handle<engine::Canvas>(&engine::RequiredComponent<engine::Canvas>(canvas)))
      .Single();
  container.BindInterfaces<Game::Models::Camera::Impl::UiCameraHolder>()
      .WithArguments(engine::Handle<engine::Camera>(canvas.GetInChildren<engine::Camera>()))
      .Single();
}

}  // namespace Modules::Presentation
