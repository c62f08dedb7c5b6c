#pragma once

#include "core/binding/module.h"

// The notes that missions begin with.
namespace Modules::Quests::Notes {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);

}  // namespace Modules::Quests::Notes
