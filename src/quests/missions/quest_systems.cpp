// How the quests of a mission are made, run one after the other, and go.

#include <algorithm>

#include "actions/generated/action_context.h"
#include "behaviour/tree.h"
#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/localization/localized_texts.h"
#include "core/signals/messages.h"
#include "core/signals/missions.h"
#include "core/systems/give_turn.h"
#include "core/systems/request_system.h"
#include "game_model/generated/b_tree_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/link_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/signal_bus.h"
#include "presentation/player/player_view.h"
#include "quests/generated/complete_quest_component.h"
#include "quests/generated/create_quests_component.h"
#include "quests/generated/destroy_quests_component.h"
#include "quests/generated/in_mission_component.h"
#include "quests/generated/mission_action_context.h"
#include "quests/generated/mission_context.h"
#include "quests/generated/mission_graph_component.h"
#include "quests/generated/quest_action_context.h"
#include "quests/generated/quest_action_matcher.h"
#include "quests/generated/quest_context.h"
#include "quests/generated/quest_info_node_component.h"
#include "quests/generated/quest_matcher.h"
#include "quests/generated/quest_status_component.h"
#include "quests/generated/remove_markers_from_all_quest_items_component.h"
#include "quests/generated/start_quest_component.h"
#include "quests/generated/stop_quest_component.h"
#include "quests/graphs/quest_nodes.h"
#include "quests/mission_graph.h"
#include "quests/missions/registration.h"
#include "quests/quest_entities.h"
#include "quests/trees/tree_factory.h"

namespace Ecs::Quest::Systems {
namespace {

using namespace ::Game::Signals::MissionsAndQuests;
using ::Game::Models::Mission::EQuestStatus;
using ::Game::Models::Mission::BehaviorTree::IQuestBehaviourTreeFactory;
using ::Game::Models::Mission::Quests::QuestInfoNode;

// --- making and destroying

class CreateQuestsSystem final : public ARequestSystem<QuestActionEntity> {
 public:
  INJECT(CreateQuestsSystem(QuestActionContext& requests, MissionContext& missions, QuestContext& quests,
                            IQuestBehaviourTreeFactory& factory))
      : ARequestSystem(requests, QuestActionMatcher::CreateQuests()),
        missions_(missions),
        quests_(quests),
        factory_(factory) {}

 private:
  // All quests of a mission are made at once, in the order of the graph's nodes, and wait as
  // Created for a start request. Existing quests are not looked for: this relies on
  // CreateMissionSystem asking once for each new mission.
  void CarryOut(QuestActionEntity& request) override {
    const Uid missionUid = request.createQuests().MissionUid;
    const MissionEntity* const mission = GetEntityWithUid(missions_, missionUid);
    if (!mission) return;
    const auto& graph = mission->missionGraph().Value;
    // The pair {graph, info} below uses the aliasing constructor of shared_ptr: the pointer leads
    // to the node but shares ownership of the graph, so the node needs no owner of its own.
    for (QuestInfoNode* info : GetQuestInfos(*graph)) {
      // Through its first node the quest keeps the whole graph, whose other nodes its tree refers to.
      QuestEntity& quest = *CreateQuest(quests_, {graph, info}, missionUid);
      // The tree comes after the entity because the factory takes the quest as an argument.
      // QuestBTreeSystem does not see the quest until the tree is added.
      quest.AddBTree(factory_.Create(quest, *info));
    }
  }

  MissionContext& missions_;
  QuestContext& quests_;
  IQuestBehaviourTreeFactory& factory_;
};

class DestroyQuestsSystem final : public ARequestSystem<QuestActionEntity> {
 public:
  INJECT(DestroyQuestsSystem(QuestActionContext& requests, MissionContext& missions, QuestContext& quests))
      : ARequestSystem(requests, QuestActionMatcher::DestroyQuests()),
        requests_(requests),
        missions_(missions),
        quests_(quests) {}

 private:
  void CarryOut(QuestActionEntity& request) override {
    const Uid missionUid = request.destroyQuests().MissionUid;
    if (!GetEntityWithUid(missions_, missionUid)) return;
    for (QuestEntity* quest : GetEntitiesWithInMission(quests_, missionUid)) {
      // The request names the quest by uid, and RemoveMarkersFromAllQuestItemsSystem drops it if
      // the quest can no longer be found. It therefore has to be carried out before the flagged
      // quest is gone from its context.
      requests_.CreateEntity()->AddRemoveMarkersFromAllQuestItems(quest->uid().Value);
      // The flag takes the quest out of the group that QuestBTreeSystem ticks.
      quest->isDestroyed(true);
    }
  }

  QuestActionContext& requests_;
  MissionContext& missions_;
  QuestContext& quests_;
};

// --- changes of status; notes carry their markers while no quest runs

class StartQuestSystem final : public ARequestSystem<QuestActionEntity> {
 public:
  INJECT(StartQuestSystem(QuestActionContext& requests, QuestContext& quests, ActionContext& actions,
                          inject::SignalBus& signalBus))
      : ARequestSystem(requests, QuestActionMatcher::StartQuest()),
        quests_(quests),
        actions_(actions),
        signalBus_(signalBus) {}

 private:
  void CarryOut(QuestActionEntity& request) override {
    QuestEntity* const quest = GetEntityWithUid(quests_, request.startQuest().QuestUid);
    if (!quest) return;
    const EQuestStatus status = quest->questStatus().Value;
    // A start for a Running quest changes nothing, so its tree is not reset midway, and a
    // Completed quest is not played again. Activating a mission that already runs relies on this.
    if (status != EQuestStatus::Created && status != EQuestStatus::Stopped) return;
    // Goes by the status before the change: a Created quest has not been run yet and needs neither
    // a reset nor a reminder.
    if (status == EQuestStatus::Stopped) Resume(*quest);
    quest->ReplaceQuestStatus(EQuestStatus::Running);
    actions_.CreateEntity()->AddSetNotesMarkers(false);
  }

  // Its steps are entered anew, and set the markers again that the stop has removed. A step without a dialog
  // of its own leaves the quest's text, which reminds the player of what is wanted.
  void Resume(const QuestEntity& quest) {
    using ::Utils::Localization::ELocalizationKey;
    quest.bTree().Value->Reset();
    const ELocalizationKey text = quest.questInfoNode().Value->DescriptionLocKey();
    if (text == ELocalizationKey::none) return;
    signalBus_.Fire(
        ::Game::Signals::SignalShowDialogPopup{::Utils::Localization::Lu::ToLocString(text), nullptr});
  }

  QuestContext& quests_;
  ActionContext& actions_;
  inject::SignalBus& signalBus_;
};

class StopQuestSystem final : public ARequestSystem<QuestActionEntity> {
 public:
  INJECT(StopQuestSystem(QuestActionContext& requests, QuestContext& quests, ActionContext& actions))
      : ARequestSystem(requests, QuestActionMatcher::StopQuest()),
        requests_(requests),
        quests_(quests),
        actions_(actions) {}

 private:
  void CarryOut(QuestActionEntity& request) override {
    const Uid uid = request.stopQuest().QuestUid;
    QuestEntity* const quest = GetEntityWithUid(quests_, uid);
    // Quests that do not run are left as they are, which matters because StopMissionSystem asks
    // for every quest of a mission. A Created one turned to Stopped could later be chosen in place
    // of the one the player was at.
    if (!quest || quest->questStatus().Value != EQuestStatus::Running) return;
    quest->ReplaceQuestStatus(EQuestStatus::Stopped);
    requests_.CreateEntity()->AddRemoveMarkersFromAllQuestItems(uid);
    actions_.CreateEntity()->AddSetNotesMarkers(true);
  }

  QuestActionContext& requests_;
  QuestContext& quests_;
  ActionContext& actions_;
};

// Takes a frame's requests together, so that a mission completes once.
class CompleteQuestSystem final : public ecs::AReactiveSystemWithPool<QuestActionEntity> {
 public:
  INJECT(CompleteQuestSystem(QuestActionContext& requests, QuestContext& quests,
                             MissionActionContext& missionRequests, ActionContext& actions))
      : AReactiveSystemWithPool(requests, QuestActionMatcher::CompleteQuest().Added()),
        requests_(requests),
        quests_(quests),
        missionRequests_(missionRequests),
        actions_(actions) {}

 private:
  bool Filter(QuestActionEntity* request) override {
    return request->hasCompleteQuest() && !request->isDestroyed();
  }

  void Execute(const std::vector<QuestActionEntity*>& requests) override {
    std::vector<Uid> finished;
    for (QuestActionEntity* request : requests) {
      // Flagged before the quest is looked up, so a request for a quest that is gone is used up as
      // well.
      request->isDestroyed(true);
      QuestEntity* const quest = GetEntityWithUid(quests_, request->completeQuest().QuestUid);
      if (!quest) continue;
      // The status has to change before AreAllCompleted runs, or the mission's last quest would
      // still count as open.
      quest->ReplaceQuestStatus(EQuestStatus::Completed);
      requests_.CreateEntity()->AddRemoveMarkersFromAllQuestItems(quest->uid().Value);
      const Uid mission = quest->inMission().MissionUid;
      // With quests A and B completed in one frame, the check fails after A, as B is not Completed
      // yet, and holds after B. If B is asked for twice, it holds twice, and the count keeps the
      // mission from being listed again.
      if (AreAllCompleted(mission) && !std::ranges::count(finished, mission)) finished.push_back(mission);
    }
    // Each listed mission gets one completion request, which in turn leads to the destruction of
    // its quests. The notes' markers are turned on here, and not after each single quest.
    for (const Uid mission : finished) {
      missionRequests_.CreateEntity()->AddCompleteMission(mission);
      actions_.CreateEntity()->AddSetNotesMarkers(true);
    }
  }

  bool AreAllCompleted(Uid mission) const {
    // An empty list would pass too, but the caller asks for the mission of a quest it has just
    // found, so there is at least one.
    return std::ranges::all_of(GetQuestByMissionUid(quests_, mission), [](const QuestEntity* quest) {
      return quest->questStatus().Value == EQuestStatus::Completed;
    });
  }

  QuestActionContext& requests_;
  QuestContext& quests_;
  MissionActionContext& missionRequests_;
  ActionContext& actions_;
};

// Tells of quests that have started or ended.
class SetQuestStatusSystem final : public AAddedSystem<QuestEntity> {
 public:
  INJECT(SetQuestStatusSystem(QuestContext& quests, MissionContext& missions, GameContext& game,
                              inject::SignalBus& signalBus))
      : AAddedSystem(quests, QuestMatcher::AllOf(QuestMatcher::Quest(), QuestMatcher::QuestStatus())),
        missions_(missions),
        game_(game),
        signalBus_(signalBus) {}

 private:
  void OnAdded(QuestEntity& quest) override {
    const EQuestStatus status = quest.questStatus().Value;
    switch (status) {
      case EQuestStatus::Created:
      case EQuestStatus::Stopped:
        return;
      case EQuestStatus::Running:
        // Done before the signal, so that a listener finds the running quest's tree already handed
        // over.
        HandTreeToPlayer(quest);
        return Tell<SignalMissionQuestStarted>(quest);
      case EQuestStatus::Completed:
        return Tell<SignalMissionQuestCompleted>(quest);
    }
    throw types::ArgumentOutOfRangeError("QuestStatus", types::TextOf(status), "A quest has no such status");
  }

  void HandTreeToPlayer(const QuestEntity& quest) const {
    const GameEntity* const player = game_.playerEntity();
    // Without a player, its link or a view of the right kind the tree is not handed over, yet the
    // started signal still goes out.
    if (!player || !player->hasLink()) return;
    if (const auto view = player->link().View.As<Views::Linkable::Impl::Player::PlayerView>())
      view->SetRunningQuestBehaviourTree(quest.bTree().Value);
  }

  template <class Signal>
  void Tell(const QuestEntity& quest) const {
    // The result is used unchecked: the mission must outlast its quests' changes of status.
    // CompleteMissionSystem keeps to this by leaving the mission entity in place.
    const MissionEntity& mission = *GetEntityWithUid(missions_, quest.inMission().MissionUid);
    signalBus_.Fire(Signal{quest.questInfoNode().Value->Title(), mission.missionGraph().Value->Name()});
  }

  MissionContext& missions_;
  GameContext& game_;
  inject::SignalBus& signalBus_;
};

// --- while quests run

class QuestBTreeSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  // A quest joins this group once its tree has been added and leaves it when flagged Destroyed.
  // The group does not depend on which status the quest has, so Execute checks that itself.
  INJECT(QuestBTreeSystem(QuestContext& quests))
      : quests_(quests.GetGroup(
            QuestMatcher::AllOf(QuestMatcher::Quest(), QuestMatcher::BTree(), QuestMatcher::QuestStatus())
                .NoneOf(QuestMatcher::Destroyed()))) {}

  void Execute() override {
    // The walk goes over a copy, so that a tick may add or flag quests without upsetting it.
    for (QuestEntity* quest : ecs::Copy(quests_)) {
      // Read at each quest's turn, so a quest whose status an earlier tick in this pass has
      // changed from Running is skipped.
      if (quest->questStatus().Value != EQuestStatus::Running) continue;
      GiveTurn(*this, [&] { quest->bTree().Value->Tick(); });
    }
  }

 private:
  ecs::Group<QuestEntity>& quests_;
};

// Only uses the reports up: no quest keeps its progress, and no screen shows it.
class UpdateQuestProgressSystem final : public AAddedSystem<QuestActionEntity> {
 public:
  INJECT(UpdateQuestProgressSystem(QuestActionContext& requests))
      : AAddedSystem(requests, QuestActionMatcher::UpdateQuestProgress()) {}

 private:
  void OnAdded(QuestActionEntity& report) override { report.isDestroyed(true); }
};

// Stopping, completing and destroying a quest all lead here by request, so those three systems
// need no access to the game's entities.
class RemoveMarkersFromAllQuestItemsSystem final : public ARequestSystem<QuestActionEntity> {
 public:
  INJECT(RemoveMarkersFromAllQuestItemsSystem(QuestActionContext& requests, QuestContext& quests,
                                              GameContext& game))
      : ARequestSystem(requests, QuestActionMatcher::RemoveMarkersFromAllQuestItems()),
        quests_(quests),
        game_(game) {}

 private:
  void CarryOut(QuestActionEntity& request) override {
    const Uid uid = request.removeMarkersFromAllQuestItems().QuestUid;
    if (GetEntityWithUid(quests_, uid)) RemoveQuestMarks(game_, uid);
  }

  QuestContext& quests_;
  GameContext& game_;
};

}  // namespace
}  // namespace Ecs::Quest::Systems

void Modules::Quests::Missions::RegisterQuestSystems(SystemRegistry& registry) {
  using namespace Ecs::Quest::Systems;
  // As with the mission systems, a class has to be in this list to be registered, since no other
  // file can name it.
  registry.Add<CreateQuestsSystem, DestroyQuestsSystem, StartQuestSystem, StopQuestSystem,
               CompleteQuestSystem, SetQuestStatusSystem, QuestBTreeSystem, UpdateQuestProgressSystem,
               RemoveMarkersFromAllQuestItemsSystem>();
}
