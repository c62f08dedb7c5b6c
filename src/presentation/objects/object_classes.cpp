#include "engine/objects/messages.h"
#include "presentation/audio/footsteps.h"
#include "presentation/effects/construction_destroy_effect.h"
#include "presentation/effects/fx_view.h"
#include "presentation/objects/door_view.h"
#include "presentation/objects/drop_container_view.h"
#include "presentation/objects/furniture_views.h"
#include "presentation/objects/landscape_views.h"
#include "presentation/objects/sky_views.h"
#include "presentation/objects/tree_view.h"
#include "presentation/objects/usable_view.h"
#include "presentation/topics.h"

namespace Modules::Presentation {

void RegisterObjectViews() {
  using namespace Ecs::Views::Linkable::Impl;
  using engine::RegisterComponent;

  RegisterComponent<ObjectView>();
  RegisterComponent<ObjectHashBehaviour>();
  RegisterComponent<InteractableView>();
  RegisterComponent<DoorView>();
  RegisterComponent<DropContainerView>();
  RegisterComponent<SimpleDropContainerView>();
  RegisterComponent<TreeView>();
  RegisterComponent<BuildingTriggerView>();
  RegisterComponent<FurnitureView>();
  RegisterComponent<InteractableFurnitureView>();
  RegisterComponent<StationView>();
  RegisterComponent<NoiseSourceView>();
  RegisterComponent<UsableView>();
  RegisterComponent<MapGroundView>();
  RegisterComponent<WaterView>();
  RegisterComponent<ConstructionContainerView>();
  RegisterComponent<ObjectPoint>();
  RegisterComponent<EnvironmentCompositeView>();
  RegisterComponent<SunView>();
  RegisterComponent<CloudsView>();
  RegisterComponent<FxView>();
  RegisterComponent<Game::Services::Particles::ConstructionDestroyEffectView>();

  using namespace Game::Utils::SoundFx;
  RegisterComponent<SurfaceTypeTrigger>();
  RegisterComponent<SurfaceReceiver>();
  RegisterComponent<FootstepHandler>();
  engine::RegisterMessage("PlayFootstep", &FootstepHandler::PlayFootstep);
}

}  // namespace Modules::Presentation
