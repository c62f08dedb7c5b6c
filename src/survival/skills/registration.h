#pragma once

#include "core/binding/module.h"

// Experience, levels and skills.
namespace Modules::Survival::Skills {

void RegisterProgressSystems(SystemRegistry& registry);

void BindLevelCalculator(inject::Container& container);

}  // namespace Modules::Survival::Skills
