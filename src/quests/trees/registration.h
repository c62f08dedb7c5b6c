#pragma once

#include "core/binding/module.h"

// Turns the graph of a mission into the trees of its quests.
namespace Modules::Quests::Trees {

// The library, the factory and the builders of a quest's chain.
void BindQuestTrees(inject::Container& container);
void BindStepActionBuilders(inject::Container& container);
void BindObtainStepBuilder(inject::Container& container);

}  // namespace Modules::Quests::Trees
