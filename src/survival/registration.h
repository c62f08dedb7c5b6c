#pragma once

#include "core/binding/module.h"
#include "core/loop/main_feature.h"

// What each source of this folder hands to its module.
namespace Survival {

void RegisterChangeSystems(SystemRegistry& registry);
void RegisterBodySystems(SystemRegistry& registry);
void RegisterDeedSystems(SystemRegistry& registry);
void RegisterBuffLifecycle(SystemRegistry& registry);
void RegisterEquipmentBuffSystems(SystemRegistry& registry);
void RegisterSurvivalRules(SystemRegistry& registry);
void RegisterProgressSystems(SystemRegistry& registry);

void BindLevelCalculator(inject::Container& container);
void BindBuffService(inject::Container& container);
void BindEquipmentBuffHandlers(inject::Container& container);

// For the systems that are put in before it while the game runs.
IMainFeature::SystemType ChangeStaminaSystemType();

}  // namespace Survival
