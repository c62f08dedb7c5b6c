#include "inventory/module.h"

#include "core/binding/resource_substitute.h"
#include "crafting/generated/craft_station_context.h"
#include "game_model/generated/game_context.h"
#include "inject/container.h"
#include "inventory/containers/container_services.h"
#include "inventory/containers/registration.h"
#include "inventory/equipment/equipment_models.h"
#include "inventory/equipment/registration.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/loot/loot_services.h"
#include "inventory/loot/registration.h"
#include "inventory/stacks/add_item_chain.h"
#include "inventory/stacks/item_services.h"
#include "inventory/stacks/registration.h"

namespace Modules::Inventory {

void RegisterSystems(SystemRegistry& registry) {
  Stacks::RegisterTransferSystems(registry);
  Containers::RegisterExpansionSystems(registry);
  Containers::RegisterTakeAllSystems(registry);
  Containers::RegisterSlotSystems(registry);
  Equipment::RegisterEquipSystems(registry);
  Equipment::RegisterWearSystems(registry);
  Loot::RegisterLootSystems(registry);
  Loot::RegisterInspectionSystems(registry);
}

void BindGameServices(inject::Container& container) {
  using namespace Game::Models::Container::Impl;
  using DiUtil::Test::Extensions::ResourceSubstitute;
  using Game::Models::Container::IDropContainerService;

  container.BindInterfaces<ContainerItemFactory>().Single();
  container.BindSelfAndInterfaces<AddItemProcessorChainFactory>().Single();
  ResourceSubstitute::BindFromSubstitute<IDropContainerService, DropContainerService>(container).Single();
  container.BindInterfaces<ContainerDestroyService>().Single();
  container.BindInterfaces<ContainerService>().Single();
  container.BindInterfaces<TakeItemsHandler>().Single();
  container.BindInterfaces<ContainerFuelService>().Single();
  container.BindInterfaces<ContainerItemService>().Single();
}

void BindEquipment(inject::Container& container) {
  container.BindInterfaces<Game::Models::Equipment::Impl::EquipmentHandler>().Single();
}

}  // namespace Modules::Inventory
