#include "presentation/effects/fx_view.h"
#include "presentation/objects/door_view.h"
#include "presentation/objects/drop_container_view.h"
#include "presentation/objects/landscape_views.h"
#include "presentation/objects/simple_drop_container_view.h"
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
  RegisterComponent<UsableView>();
  RegisterComponent<MapGroundView>();
  RegisterComponent<WaterView>();
  RegisterComponent<ConstructionContainerView>();
  RegisterComponent<ObjectPoint>();
  RegisterComponent<EnvironmentCompositeView>();
  RegisterComponent<SunView>();
  RegisterComponent<CloudsView>();
  RegisterComponent<FxView>();
}

}  // namespace Modules::Presentation
