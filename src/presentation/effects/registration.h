#pragma once

#include "core/binding/module.h"

// Splinters, dust and the like.
namespace Modules::Presentation::Effects {

void RegisterViews();

void BindFxHelper(inject::Container& container);
void BindPools(inject::Container& container);

}  // namespace Modules::Presentation::Effects
