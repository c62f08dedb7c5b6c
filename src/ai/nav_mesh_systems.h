#pragma once

#include "core/binding/module.h"

namespace Modules::Ai {

// They need INavMeshService.
void RegisterNavMeshSystems(SystemRegistry& registry);

}  // namespace Modules::Ai
