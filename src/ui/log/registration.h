#pragma once

#include "core/binding/module.h"

// The game log and notifications.
namespace Modules::Ui::Log {

void RegisterViews();
void RegisterSystems(SystemRegistry& registry);
void BindServices(inject::Container& container);

}  // namespace Modules::Ui::Log
