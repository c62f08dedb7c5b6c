#pragma once

#include "core/binding/module.h"

// Saved games.
namespace Modules::Persistence {

void BindGameServices(inject::Container& container);

}  // namespace Modules::Persistence
