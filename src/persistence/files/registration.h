#pragma once

#include "core/binding/module.h"

// The file of the current mode's saved game.
namespace Modules::Persistence::Files {

void BindServices(inject::Container& container);

}  // namespace Modules::Persistence::Files
