// How missions begin, give way to each other, and end.

#include <algorithm>

#include "actions/generated/action_context.h"
#include "core/binding/system_registry.h"
#include "core/db/world/missions.h"
#include "core/find_entities.h"
#include "core/signals/missions.h"
#include "core/systems/mode_only.h"
#include "core/systems/request_system.h"
#include "game_model/generated/name_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/signal_bus.h"
#include "presentation/location_view_holder.h"
#include "quests/generated/activate_mission_component.h"
#include "quests/generated/add_mission_record_component.h"
#include "quests/generated/complete_mission_component.h"
#include "quests/generated/create_mission_component.h"
#include "quests/generated/mission_action_context.h"
#include "quests/generated/mission_action_matcher.h"
#include "quests/generated/mission_context.h"
#include "quests/generated/mission_graph_component.h"
#include "quests/generated/mission_matcher.h"
#include "quests/generated/mission_records_component.h"
#include "quests/generated/mission_status_component.h"
#include "quests/generated/quest_action_context.h"
#include "quests/generated/quest_context.h"
#include "quests/generated/quest_info_node_component.h"
#include "quests/generated/quest_status_component.h"
#include "quests/generated/stop_mission_component.h"
#include "quests/mission_entities.h"
#include "quests/mission_graph.h"
#include "quests/missions/registration.h"
#include "quests/quest_entities.h"

namespace Ecs::Mission::Systems {
namespace {

using namespace ::Game::Signals::MissionsAndQuests;
using ::Game::Models::Mission::EMissionStatus;
using ::Game::Models::Mission::EQuestStatus;
using Views::Linkable::Impl::Location::ILocationViewHolder;

const std::string& GraphName(const MissionEntity& mission) { return mission.missionGraph().Value->Name(); }

// Takes up the missions that the game begins with, and has the location's notes set up.
class InitializeMissionsSystem final : public RegularModeOnly<Implements<ecs::IInitializeSystem>> {
 public:
  INJECT(InitializeMissionsSystem(MissionContext& missions, MissionActionContext& requests,
                                  ActionContext& actions, ::Db::Mission::IMissionBase& table,
                                  ILocationViewHolder& location))
      : missions_(missions), requests_(requests), actions_(actions), table_(table), location_(location) {}

  void Initialize() override {
    const auto live = MissionMatcher::Mission().NoneOf(MissionMatcher::Destroyed());
    for (MissionEntity* mission : ecs::Copy(missions_.GetGroup(live))) {
      // A mission can be here with just its name. Its graph is then looked up in the table, before
      // later steps, such as activation and the signals, read it unchecked.
      if (!mission->hasMissionGraph())
        mission->AddMissionGraph(table_.GetMissionByName(mission->name().Value));
      // Activating a mission that already runs does not stop it: ActivateMissionSystem finds it as
      // its own predecessor, and asks for its running or stopped quest, or else the first, to be
      // started.
      if (mission->missionStatus().Value == EMissionStatus::Running)
        requests_.CreateEntity()->AddActivateMission(mission->uid().Value);
    }
    actions_.CreateEntity()->AddSetUpNotesInOasis(location_.LocationUid());
  }

 private:
  MissionContext& missions_;
  MissionActionContext& requests_;
  ActionContext& actions_;
  const ::Db::Mission::IMissionBase& table_;
  const ILocationViewHolder& location_;
};

class CreateMissionSystem final : public RegularModeOnly<ARequestSystem<MissionActionEntity>> {
 public:
  INJECT(CreateMissionSystem(MissionActionContext& requests, MissionContext& missions,
                             QuestActionContext& questRequests, inject::SignalBus& signalBus))
      : Extends(requests, MissionActionMatcher::CreateMission()),
        requests_(requests),
        missions_(missions),
        questRequests_(questRequests),
        signalBus_(signalBus) {}

 private:
  void CarryOut(MissionActionEntity& request) override {
    const auto& graph = request.createMission().Graph;
    // A graph gets one mission. A second request for it does nothing, even when the mission is
    // Completed, as the search does not look at the status.
    if (GetMissionByGraph(missions_, graph.get())) return;
    // Counted before the new entity is made: 0 for the first, and 2 when the context already holds
    // two.
    const int index = static_cast<int>(missions_.entities().size());
    const Uid uid = CreateMission(missions_, graph, index)->uid().Value;
    // The quests have to exist when the activation is carried out, because
    // StartFirstOrRunningQuestInMission throws if it finds none to start.
    questRequests_.CreateEntity()->AddCreateQuests(uid);
    requests_.CreateEntity()->AddActivateMission(uid);
    signalBus_.Fire(SignalMissionCreated{graph->Name()});
  }

  MissionActionContext& requests_;
  MissionContext& missions_;
  QuestActionContext& questRequests_;
  inject::SignalBus& signalBus_;
};

// One mission runs at a time.
class ActivateMissionSystem final : public ARequestSystem<MissionActionEntity> {
 public:
  INJECT(ActivateMissionSystem(MissionActionContext& requests, MissionContext& missions, QuestContext& quests,
                               QuestActionContext& questRequests, inject::SignalBus& signalBus))
      : ARequestSystem(requests, MissionActionMatcher::ActivateMission()),
        requests_(requests),
        missions_(missions),
        quests_(quests),
        questRequests_(questRequests),
        signalBus_(signalBus) {}

 private:
  void CarryOut(MissionActionEntity& request) override {
    MissionEntity* const mission = GetEntityWithUid(missions_, request.activateMission().MissionUid);
    if (!mission) return;
    // Looked up before this mission is set to Running; afterwards the search could return this
    // mission, and the real predecessor would go unstopped and unnamed in the signal.
    const MissionEntity* const previous = GetRunningMission(missions_);
    if (previous && previous != mission) requests_.CreateEntity()->AddStopMission(previous->uid().Value);
    if (mission->missionStatus().Value == EMissionStatus::Completed) return;

    mission->ReplaceMissionStatus(EMissionStatus::Running);
    StartFirstOrRunningQuestInMission(*mission);
    // SetMissionStatusSystem stays silent on Running; the signal is fired here, where the
    // predecessor is known.
    SignalMissionStarted started{GraphName(*mission)};
    if (previous) started.PreviousMission = GraphName(*previous);
    signalBus_.Fire(started);
  }

  // The quest that runs, else the one that was stopped, else the first.
  void StartFirstOrRunningQuestInMission(const MissionEntity& mission) {
    // For example, with quest A Completed, B Stopped and C Created, none runs, so the loop picks
    // B, even if A or C is the one the mission begins with.
    const Uid uid = mission.uid().Value;
    const QuestEntity* chosen = Quest::GetRunningQuestByMissionUid(quests_, uid);
    const QuestEntity* first = nullptr;
    for (const QuestEntity* quest : GetEntitiesWithInMission(quests_, uid)) {
      // The test on chosen lets a running quest win over stopped ones, and the earliest stopped
      // quest over later ones.
      if (!chosen && quest->questStatus().Value == EQuestStatus::Stopped) chosen = quest;
      // Compares node addresses, which works because CreateQuestsSystem builds the quests from the
      // very graph that the mission holds.
      if (quest->questInfoNode().Value.get() == mission.missionGraph().Value->firstStartQuestInfo)
        first = quest;
    }
    if (!chosen) chosen = first;
    // Reached when no quest runs or is stopped and none was made from firstStartQuestInfo, for
    // instance when the mission has no quests yet.
    if (!chosen) throw types::ArgumentError("No first quest for mission " + mission.name().Value);
    // StartQuestSystem ignores this for a quest that is already Running, and resumes one that is
    // Stopped.
    questRequests_.CreateEntity()->AddStartQuest(chosen->uid().Value);
  }

  MissionActionContext& requests_;
  MissionContext& missions_;
  QuestContext& quests_;
  QuestActionContext& questRequests_;
  inject::SignalBus& signalBus_;
};

// Pauses a mission: it stays in the context as Stopped, where CompleteMissionSystem can find it
// and have it activated again.
class StopMissionSystem final : public ARequestSystem<MissionActionEntity> {
 public:
  INJECT(StopMissionSystem(MissionActionContext& requests, MissionContext& missions, QuestContext& quests,
                           QuestActionContext& questRequests))
      : ARequestSystem(requests, MissionActionMatcher::StopMission()),
        missions_(missions),
        quests_(quests),
        questRequests_(questRequests) {}

 private:
  void CarryOut(MissionActionEntity& request) override {
    const Uid uid = request.stopMission().MissionUid;
    MissionEntity* const mission = GetEntityWithUid(missions_, uid);
    if (!mission) return;
    // A Completed mission must not turn into a Stopped one, or GetFirstStoppedMission would offer
    // it for activation.
    if (mission->missionStatus().Value == EMissionStatus::Running)
      mission->ReplaceMissionStatus(EMissionStatus::Stopped);
    // Asks for each quest of the mission without looking at its status, since StopQuestSystem
    // passes over those that do not run. With three quests of which one runs, three requests are
    // made and one takes effect.
    for (const QuestEntity* quest : Quest::GetQuestByMissionUid(quests_, uid))
      questRequests_.CreateEntity()->AddStopQuest(quest->uid().Value);
  }

  MissionContext& missions_;
  QuestContext& quests_;
  QuestActionContext& questRequests_;
};

class CompleteMissionSystem final : public ARequestSystem<MissionActionEntity> {
 public:
  INJECT(CompleteMissionSystem(MissionActionContext& requests, MissionContext& missions,
                               QuestActionContext& questRequests))
      : ARequestSystem(requests, MissionActionMatcher::CompleteMission()),
        requests_(requests),
        missions_(missions),
        questRequests_(questRequests) {}

 private:
  void CarryOut(MissionActionEntity& request) override {
    const Uid uid = request.completeMission().MissionUid;
    MissionEntity* const mission = GetEntityWithUid(missions_, uid);
    if (!mission) return;
    // Set before the search below, so that this mission, if it was Stopped, is not picked as the
    // waiting one.
    mission->ReplaceMissionStatus(EMissionStatus::Completed);
    questRequests_.CreateEntity()->AddDestroyQuests(uid);
    // One waiting mission is taken, the first in the group. Its activation then restarts the quest
    // that the stop has left as Stopped.
    if (const MissionEntity* waiting = GetFirstStoppedMission(missions_))
      requests_.CreateEntity()->AddActivateMission(waiting->uid().Value);
  }

  MissionActionContext& requests_;
  MissionContext& missions_;
  QuestActionContext& questRequests_;
};

class AddMissionRecordSystem final : public ARequestSystem<MissionActionEntity> {
 public:
  INJECT(AddMissionRecordSystem(MissionActionContext& requests, MissionContext& missions))
      : ARequestSystem(requests, MissionActionMatcher::AddMissionRecord()), missions_(missions) {}

 private:
  void CarryOut(MissionActionEntity& request) override {
    const auto& [uid, key] = request.addMissionRecord();
    MissionEntity* const mission = GetEntityWithUid(missions_, uid);
    if (!mission) return;
    // The list is added with the first record, so a mission may have no such component until then.
    if (!mission->hasMissionRecords()) mission->AddMissionRecords({});
    auto& records = mission->missionRecords().Value;
    // Repeated keys are dropped and the order of arrival is kept: A, B, A leaves A, B.
    if (!std::ranges::count(records, key)) records.push_back(key);
  }

  MissionContext& missions_;
};

// Tells of missions that have stopped or ended.
class SetMissionStatusSystem final : public AAddedSystem<MissionEntity> {
 public:
  INJECT(SetMissionStatusSystem(MissionContext& missions, inject::SignalBus& signalBus))
      : AAddedSystem(missions,
                     MissionMatcher::AllOf(MissionMatcher::Mission(), MissionMatcher::MissionStatus())),
        signalBus_(signalBus) {}

 private:
  void OnAdded(MissionEntity& mission) override {
    const EMissionStatus status = mission.missionStatus().Value;
    // Created and Running are passed over here, as CreateMissionSystem and ActivateMissionSystem
    // fire their own signals for them.
    switch (status) {
      case EMissionStatus::Created:
      case EMissionStatus::Running:
        return;
      case EMissionStatus::Stopped:
        return signalBus_.Fire(SignalMissionStopped{GraphName(mission)});
      case EMissionStatus::Completed:
        return signalBus_.Fire(SignalMissionCompleted{GraphName(mission)});
    }
    // There is no default case, so a compiler can warn when a new status is left out; a value
    // outside the four ends up here.
    throw types::ArgumentOutOfRangeError("MissionStatus", types::TextOf(status),
                                         "A mission has no such status");
  }

  inject::SignalBus& signalBus_;
};

}  // namespace
}  // namespace Ecs::Mission::Systems

void Modules::Quests::Missions::RegisterMissionSystems(SystemRegistry& registry) {
  using namespace Ecs::Mission::Systems;
  // The systems are in an unnamed namespace, so other files cannot name them. One that is left out
  // of this list is not registered.
  registry.Add<InitializeMissionsSystem, CreateMissionSystem, ActivateMissionSystem, StopMissionSystem,
               CompleteMissionSystem, AddMissionRecordSystem, SetMissionStatusSystem>();
}
