/*
 * Gathers the parts of crafting and building into two entry points, one that registers their
 * systems and one that binds their services. The work itself is left to the functions of Stations,
 * Building and Doors, so a new part has to be called from here to take effect.
 */
#include "crafting/module.h"

#include "crafting/building/map_container_holder.h"
#include "crafting/building/registration.h"
#include "crafting/craft_service.h"
#include "crafting/doors/registration.h"
#include "crafting/stations/registration.h"
#include "inject/container.h"
#include "inject/signal_bus.h"

namespace Modules::Crafting {

void RegisterSystems(SystemRegistry& registry) {
  Stations::RegisterStationSystems(registry);
  Stations::RegisterCraftingSystems(registry);
  Stations::RegisterPaidSlotSystems(registry);
  Stations::RegisterFuelSystems(registry);
  Building::RegisterPlacementSystems(registry);
  Building::RegisterConstructionSystems(registry);
  Doors::RegisterSystems(registry);
}

void BindGameServices(inject::Container& container) {
  container.signals().Declare<Game::Models::Craft::SpeedUpCraftingItemResponse>();
  Stations::BindReceipts(container);
  Stations::BindCraftService(container);
  Building::BindFurnitureFactory(container);
  Building::BindBuildsInitialize(container);
  Building::BindSupportRules(container);
  Building::BindPreview(container);
  // Bound here directly, while the other services are bound by functions of their own part.
  container.BindInterfaces<Game::Models::Constructions::MapConstructionContainerHolder>().Single();
}

}  // namespace Modules::Crafting
