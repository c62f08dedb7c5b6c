/*
 * Registers with the engine the component classes of this group, in one call of RegisterViews.
 * Classes that also serve as bases, such as InteractableView and FurnitureView, have a line of
 * their own beside those derived from them.
 */
#include "presentation/objects/door_view.h"
#include "presentation/objects/drop_container_view.h"
#include "presentation/objects/furniture_views.h"
#include "presentation/objects/landscape_views.h"
#include "presentation/objects/registration.h"
#include "presentation/objects/sky_views.h"
#include "presentation/objects/tree_view.h"
#include "presentation/objects/usable_view.h"

namespace Modules::Presentation::Objects {

void RegisterViews() {
  using namespace Ecs::Views::Linkable::Impl;
  using engine::RegisterComponent;

  RegisterComponent<InteractableView>();
  RegisterComponent<DoorView>();
  // Its direct base ASearchableView is not in the list; it only shares code between the two kinds
  // of container.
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
  // This is a plain component and no view. EnvironmentCompositeView holds handles to such points
  // and reads them in its Link.
  RegisterComponent<ObjectPoint>();
  RegisterComponent<EnvironmentCompositeView>();
  RegisterComponent<SunView>();
  RegisterComponent<CloudsView>();
}

}  // namespace Modules::Presentation::Objects
