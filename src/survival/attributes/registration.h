#pragma once

#include "core/binding/module.h"
#include "core/loop/main_feature.h"

// Health, hunger and the other attributes, and what they do to each other.
namespace Modules::Survival::Attributes {

void RegisterChangeSystems(SystemRegistry& registry);
void RegisterBodySystems(SystemRegistry& registry);
void RegisterRules(SystemRegistry& registry);

// For the systems that are put in before it while the game runs.
IMainFeature::SystemType ChangeStaminaSystemType();

}  // namespace Modules::Survival::Attributes
