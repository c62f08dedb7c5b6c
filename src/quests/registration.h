#pragma once

#include "core/binding/module.h"

// What the folder's sources offer to its module.
namespace Modules::Quests {

void RegisterNodeClasses();
void RegisterNoteClasses();
void RegisterHighlightClasses();

void RegisterMissionSystems(SystemRegistry& registry);
void RegisterQuestSystems(SystemRegistry& registry);
void RegisterNoteSystems(SystemRegistry& registry);
void RegisterTutorialSystems(SystemRegistry& registry);

// The library, the factory and the builders of a quest's chain.
void BindQuestTrees(inject::Container& container);
void BindStepActionBuilders(inject::Container& container);
void BindObtainStepBuilder(inject::Container& container);
void BindTutorialBuilders(inject::Container& container);

}  // namespace Modules::Quests
