/*
 * Creates mission and quest entities and finds them again for the systems that carry out requests.
 * The searches by status, graph, index or info node go through First, which walks a group or an
 * index result and gives back the first entity that passes, or null. A quest knows its mission by
 * the uid set in CreateQuest, and the lookups by mission uid rest on that.
 */
#include "core/db/presentation/marker.h"
#include "core/find_entities.h"
#include "core/uid_generator.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/index_component.h"
#include "game_model/generated/marked_component.h"
#include "quests/generated/mission_context.h"
#include "quests/generated/mission_graph_component.h"
#include "quests/generated/mission_matcher.h"
#include "quests/generated/mission_status_component.h"
#include "quests/generated/quest_context.h"
#include "quests/generated/quest_info_node_component.h"
#include "quests/generated/quest_matcher.h"
#include "quests/generated/quest_status_component.h"
#include "quests/mission_entities.h"
#include "quests/mission_graph.h"
#include "quests/quest_entities.h"

using Game::Models::Mission::EMissionStatus;
using Game::Models::Mission::EQuestStatus;
using Game::Models::Mission::MissionGraph;
using Game::Models::Mission::Quests::QuestInfoNode;

namespace {

// The return type is stripped of const and reference, so that the pointer is handed back by value
// and nullptr fits it. When several entities pass, the order of iteration decides.
template <class Entities, class Test>
auto First(const Entities& entities, Test passes) -> std::remove_cvref_t<decltype(*entities.begin())> {
  for (auto* entity : entities) {
    if (passes(*entity)) return entity;
  }
  return nullptr;
}

// Leaves out missions flagged Destroyed. GetMissionByGraph and GetMissionByIndex search the wider
// group and do not leave them out.
ecs::Group<MissionEntity>& LiveMissions(MissionContext& context) {
  return context.GetGroup(MissionMatcher::Mission().NoneOf(MissionMatcher::Destroyed()));
}

// With Running and Created given, this expands to a test for either one. It reads the status
// unchecked, so the mission must have one.
template <EMissionStatus... statuses>
bool HasStatus(const MissionEntity& mission) {
  return ((mission.missionStatus().Value == statuses) || ...);
}

bool IsRunning(const QuestEntity& quest) { return quest.questStatus().Value == EQuestStatus::Running; }

}  // namespace

namespace Ecs::Mission {
inline namespace MissionExtensions {

MissionEntity* CreateMission(MissionContext& context, const std::shared_ptr<MissionGraph>& graph, int index) {
  MissionEntity* const mission = context.CreateEntity();
  mission->AddUid(UidGenerator::Next());
  // The status goes on before the mission flag, so an entity made here already has one when it
  // joins the groups that HasStatus is used on.
  mission->AddMissionStatus(EMissionStatus::Created);
  mission->isMission(true);
  mission->AddMissionGraph(graph);
  mission->AddName(graph->Name());
  mission->AddIndex(index);
  mission->AddRewards(graph->Rewards());
  return mission;
}

// Compares addresses, not names. A mission may have no graph until InitializeMissionsSystem has
// given it one, hence the check.
MissionEntity* GetMissionByGraph(MissionContext& context, const MissionGraph* graph) {
  return First(context.GetGroup(MissionMatcher::Mission()), [&](const MissionEntity& mission) {
    return mission.hasMissionGraph() && mission.missionGraph().Value.get() == graph;
  });
}

MissionEntity* GetMissionByIndex(MissionContext& context, int index) {
  return First(context.GetGroup(MissionMatcher::Mission()), [&](const MissionEntity& mission) {
    return mission.hasIndex() && mission.index().Value == index;
  });
}

MissionEntity* GetRunningMission(MissionContext& context) {
  return First(LiveMissions(context), HasStatus<EMissionStatus::Running>);
}

MissionEntity* GetFirstStoppedMission(MissionContext& context) {
  return First(LiveMissions(context), HasStatus<EMissionStatus::Stopped>);
}

// Takes whichever comes first: if a Created mission stands before a Running one in the group, the
// Created one is returned.
MissionEntity* GetFirstRunningOrCreatedMission(MissionContext& context) {
  return First(LiveMissions(context), HasStatus<EMissionStatus::Running, EMissionStatus::Created>);
}

// With none running, the walk goes to the end of the group and keeps its last mission, whatever
// its status; null when there is none.
MissionEntity* GetRunningOrLastMission(MissionContext& context) {
  if (MissionEntity* running = GetRunningMission(context)) return running;
  MissionEntity* last = nullptr;
  for (MissionEntity* mission : LiveMissions(context)) last = mission;
  return last;
}

// Counts a live mission of any status, Completed ones too.
bool HasCreatedMission(MissionContext& context) { return !LiveMissions(context).empty(); }

}  // namespace MissionExtensions
}  // namespace Ecs::Mission

namespace Ecs::Quest {
inline namespace QuestExtensions {

QuestEntity* CreateQuest(QuestContext& context, std::shared_ptr<QuestInfoNode> info, Uid missionUid) {
  QuestEntity* const quest = context.CreateEntity();
  quest->AddUid(UidGenerator::Next());
  quest->isQuest(true);
  quest->AddQuestInfoNode(std::move(info));
  quest->AddInMission(missionUid);
  quest->AddQuestStatus(EQuestStatus::Created);
  quest->AddQuestParams({});
  return quest;
}

std::vector<QuestEntity*> GetQuestByMissionUid(const QuestContext& context, Uid missionUid) {
  std::vector<QuestEntity*> quests;
  GetEntitiesWithInMission(context, missionUid).CopyTo(quests);
  return quests;
}

QuestEntity* GetQuestByInfo(QuestContext& context, const QuestInfoNode* info) {
  return First(context.GetGroup(QuestMatcher::Quest()),
               [&](const QuestEntity& quest) { return quest.questInfoNode().Value.get() == info; });
}

QuestEntity* GetRunningQuestByMissionUid(const QuestContext& context, Uid missionUid) {
  return First(GetEntitiesWithInMission(context, missionUid), IsRunning);
}

QuestEntity* GetFirstRunningQuest(QuestContext& context) {
  return First(context.GetGroup(QuestMatcher::Quest()), IsRunning);
}

// Goes by the marks and not by their markers, which a mark of this very tick does not have yet.
void RemoveQuestMarks(GameContext& game, Uid questUid) {
  // A copy is walked because RemoveMarked takes the entity out of the very group being read.
  for (GameEntity* entity : ecs::Copy(game.GetGroup(GameMatcher::Marked()))) {
    if (entity->marked().Info->QuestUid == questUid) entity->RemoveMarked();
  }
}

}  // namespace QuestExtensions
}  // namespace Ecs::Quest
