#include "crafting/module.h"

#include "crafting/building/map_container_holder.h"
#include "crafting/building/registration.h"
#include "crafting/craft_service.h"
#include "crafting/stations/registration.h"
#include "inject/container.h"
#include "inject/signal_bus.h"

namespace Modules::Crafting {

void RegisterSystems(SystemRegistry& registry) {
  RegisterStationSystems(registry);
  RegisterCraftingSystems(registry);
  RegisterPaidSlotSystems(registry);
  RegisterFuelSystems(registry);
  RegisterPlacementSystems(registry);
  RegisterConstructionSystems(registry);
  RegisterDoorSystems(registry);
}

void BindGameServices(inject::Container& container) {
  container.signals().Declare<Game::Models::Craft::SpeedUpCraftingItemResponse>();
  BindReceipts(container);
  BindCraftService(container);
  BindFurnitureFactory(container);
  BindBuildsInitialize(container);
  BindSupportRules(container);
  BindConstructionPreview(container);
  container.BindInterfaces<Game::Models::Constructions::MapConstructionContainerHolder>().Single();
}

}  // namespace Modules::Crafting
