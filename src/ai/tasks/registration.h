#pragma once

#include "core/binding/module.h"

// The tasks that trees may name.
namespace Modules::Ai::Tasks {

void BindBuilders(inject::Container& container);

}  // namespace Modules::Ai::Tasks
