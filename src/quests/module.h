#pragma once

#include "core/binding/module.h"

// Missions, notes and the tutorial.
namespace Modules::Quests {

void RegisterClasses();
void BindTutorial(inject::Container& container);

}  // namespace Modules::Quests
