#pragma once

#include "core/binding/module.h"

// Systems that fire signals and open windows when the rules ask for it.
namespace Modules::Ui::Signals {

void RegisterGameSystems(SystemRegistry& registry);
void RegisterContainerSystems(SystemRegistry& registry);
void RegisterShopSystems(SystemRegistry& registry);

}  // namespace Modules::Ui::Signals
