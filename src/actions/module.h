#pragma once

#include "core/binding/module.h"

// Input, commands, what the player looks at, and his attacks.
namespace Modules::Actions {

void BindGameServices(inject::Container& container);
void BindPaidActions(inject::Container& container);

}  // namespace Modules::Actions
