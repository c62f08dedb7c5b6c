#pragma once

#include <memory>

class MissionContext;
class MissionEntity;

namespace Game::Models::Mission {
class MissionGraph;
}

// Missions are looked at in the order of their creation; where none fits, the answer is null.
namespace Ecs::Mission {
inline namespace MissionExtensions {

// From the start of the tutorial to its completion, whatever scenes come and go.
inline bool TutorialRunning = false;

MissionEntity* CreateMission(MissionContext& context,
                             const std::shared_ptr<::Game::Models::Mission::MissionGraph>& graph, int index);

MissionEntity* GetMissionByGraph(MissionContext& context, const ::Game::Models::Mission::MissionGraph* graph);
MissionEntity* GetMissionByIndex(MissionContext& context, int index);
MissionEntity* GetRunningMission(MissionContext& context);
MissionEntity* GetFirstStoppedMission(MissionContext& context);
MissionEntity* GetFirstRunningOrCreatedMission(MissionContext& context);
MissionEntity* GetRunningOrLastMission(MissionContext& context);
bool HasCreatedMission(MissionContext& context);

}  // namespace MissionExtensions
}  // namespace Ecs::Mission
