#include "crafting/module.h"

#include "core/binding/still_to_come.h"
#include "core/signals/signal_types.h"
#include "crafting/craft_service.h"
#include "crafting/placement_service.h"
#include "crafting/stations/registration.h"
#include "inject/container.h"
#include "inject/signal_bus.h"

namespace Modules::Crafting {

void RegisterClasses() {
  Game::Signals::RegisterMarkedSignals<Game::Models::Craft::SpeedUpCraftingItemResponse,
                                       Game::Models::Placement::DoPlacementResponse>();
}

void RegisterSystems(SystemRegistry& registry) {
  RegisterStationSystems(registry);
  RegisterCraftRequestSystems(registry);
  RegisterFuelSystems(registry);
}

void BindGameServices(inject::Container& container) {
  container.signals().Declare<Game::Models::Craft::SpeedUpCraftingItemResponse>();
  ToCome(container,
         {"FurnitureFactory", "ConstructionPreviewFactory", "PlacementService", "ConstructionsService",
          "AttachedContainerService", "ConstructionPreviewService", "MapConstructionContainerHolder"});
  BindReceipts(container);
  BindCraftService(container);
  ToCome(container, {"ChestConstructor", "InteractableConstructor", "StructureConstructor"});
}

}  // namespace Modules::Crafting
