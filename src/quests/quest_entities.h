#pragma once

#include <memory>
#include <vector>

#include "core/uid.h"

class GameContext;
class QuestContext;
class QuestEntity;

namespace Game::Models::Mission::Quests {
class QuestInfoNode;
}

// Quests are looked at in the order of their creation; where none fits, the answer is null.
namespace Ecs::Quest {
inline namespace QuestExtensions {

// Without its tree.
QuestEntity* CreateQuest(QuestContext& context,
                         std::shared_ptr<::Game::Models::Mission::Quests::QuestInfoNode> info,
                         Uid missionUid);

std::vector<QuestEntity*> GetQuestByMissionUid(const QuestContext& context, Uid missionUid);
QuestEntity* GetQuestByInfo(QuestContext& context,
                            const ::Game::Models::Mission::Quests::QuestInfoNode* info);
QuestEntity* GetRunningQuestByMissionUid(const QuestContext& context, Uid missionUid);
QuestEntity* GetFirstRunningQuest(QuestContext& context);

// Takes the mark from all that this quest has marked. The markers themselves follow their owners.
void RemoveQuestMarks(GameContext& game, Uid questUid);

}  // namespace QuestExtensions
}  // namespace Ecs::Quest
