#pragma once

#include "core/binding/module.h"

// The screens of containers.
namespace Modules::Ui::Containers {

void RegisterViews();
// Those that open the windows when the rules ask for them.
void RegisterSystems(SystemRegistry& registry);
void BindWindows(inject::Container& container);
void BindTakeAllHandlers(inject::Container& container);
void BindInventoryHandlers(inject::Container& container);

// The shares of RegisterViews.
void RegisterItemGrid();
void RegisterSlots();
void RegisterSlotCollections();
void RegisterDragView();
void RegisterEquipmentView();
void RegisterStorageViews();
void RegisterDropContainerViews();

}  // namespace Modules::Ui::Containers
