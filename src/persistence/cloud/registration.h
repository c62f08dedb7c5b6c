#pragma once

#include "core/binding/module.h"

// The copy of the saves in the cloud.
namespace Modules::Persistence::Cloud {

void BindServices(inject::Container& container);

}  // namespace Modules::Persistence::Cloud
