#pragma once

#include "core/binding/module.h"

// The course of missions and of their quests.
namespace Modules::Quests::Missions {

void RegisterMissionSystems(SystemRegistry& registry);
void RegisterQuestSystems(SystemRegistry& registry);

}  // namespace Modules::Quests::Missions
