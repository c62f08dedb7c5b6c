#include "inventory/module.h"

#include "core/binding/still_to_come.h"

namespace Modules::Inventory {

void BindGameServices(inject::Container& container) {
  ToCome(container, {"ContainerItemFactory", "AddItemProcessorChainFactory", "DropContainerService",
                     "ContainerDestroyService", "ContainerService", "TakeItemsHandler",
                     "ContainerFuelService", "ContainerItemService"});
}

void BindEquipment(inject::Container& container) { ToCome(container, {"EquipmentHandler"}); }

}  // namespace Modules::Inventory
