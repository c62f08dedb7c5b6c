/*
 * Declares the entry points through which survival components and systems are registered and its
 * services bound into inject containers.
 */
#pragma once

#include "core/binding/module.h"

// Attributes, buffs and skills.
namespace Modules::Survival {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindProjectServices(inject::Container& container);
void BindGameServices(inject::Container& container);
void BindEquipmentBuffs(inject::Container& container);
void BindAttributeBuffs(inject::Container& container);

}  // namespace Modules::Survival
