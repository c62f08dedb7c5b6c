#pragma once

#include "core/binding/module.h"

// What works on the player for a while, or as long as he wears something.
namespace Modules::Survival::Buffs {

void RegisterLifecycle(SystemRegistry& registry);
void RegisterEquipmentSystems(SystemRegistry& registry);

void BindService(inject::Container& container);
void BindEquipmentHandlers(inject::Container& container);

}  // namespace Modules::Survival::Buffs
