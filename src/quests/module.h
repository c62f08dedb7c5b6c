#pragma once

#include "core/binding/module.h"

// Missions, notes and the tutorial.
namespace Modules::Quests {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
// What turns the graphs of missions into the trees of their quests.
void BindMissionsAndQuests(inject::Container& container);
// The same for the nodes of the tutorial.
void BindTutorial(inject::Container& container);

// InitTutorialSystem, which has no place among the game's systems: nothing would end the tutorial or remember
// it. Whoever binds it also sees to it that it runs.
void BindTutorialStart(inject::Container& container);

}  // namespace Modules::Quests
