// The start and the end of the tutorial, which is an ordinary mission in between.

#include <vector>

#include "actions/generated/action_context.h"
#include "core/binding/system_install_helper.h"
#include "core/binding/system_registry.h"
#include "core/db/services/services.h"
#include "core/db/world/missions.h"
#include "core/systems/mode_only.h"
#include "core/systems/request_system.h"
#include "quests/generated/mission_action_context.h"
#include "quests/generated/mission_context.h"
#include "quests/generated/mission_status_component.h"
#include "quests/generated/tutorial_context.h"
#include "quests/generated/tutorial_matcher.h"
#include "quests/mission_entities.h"
#include "quests/tutorial/registration.h"
#include "quests/tutorial_related_object.h"
#include "ui/generated/signal_context.h"

namespace Ecs::Tutorial::Systems {
namespace {

using Libs::MvTutorial::ITutorialRelatedObject;

// Answers a request to start the tutorial by looking at its mission. Without one, the related
// objects step back and a mission is requested; a completed one leads to a completion request; one
// in any other state is left to go on.
class InitTutorialSystem final : public RegularModeOnly<ARequestSystem<TutorialEntity>> {
 public:
  INJECT(InitTutorialSystem(TutorialContext& requests, MissionContext& missions,
                            MissionActionContext& missionRequests, ::Db::Mission::IMissionBase& table,
                            std::vector<ITutorialRelatedObject*> related))
      : Extends(requests, TutorialMatcher::InitTutorial()),
        requests_(requests),
        missions_(missions),
        missionRequests_(missionRequests),
        table_(table),
        related_(std::move(related)) {}

 private:
  // The mission found for the tutorial's graph tells how far the player has come, so a repeated
  // start neither creates a second mission nor calls HandleStartTutorial again once that mission
  // exists.
  void CarryOut(TutorialEntity&) override {
    const auto& graph = table_.GetTutorial();
    const MissionEntity* const mission = Mission::GetMissionByGraph(missions_, graph.get());
    if (!mission) {
      for (ITutorialRelatedObject* object : related_) object->HandleStartTutorial();
      missionRequests_.CreateEntity()->AddCreateMission(graph);
    } else if (mission->missionStatus().Value == ::Game::Models::Mission::EMissionStatus::Completed) {
      requests_.CreateEntity()->isCompleteTutorial(true);
    }
    // Raised in all three cases. When the mission was already completed, CompleteTutorialSystem
    // lowers it as it carries out the request made above.
    Mission::TutorialRunning = true;
  }

  TutorialContext& requests_;
  MissionContext& missions_;
  MissionActionContext& missionRequests_;
  const ::Db::Mission::IMissionBase& table_;
  std::vector<ITutorialRelatedObject*> related_;
};

// Ends the tutorial for the rest of the game: the related objects come back, the notes markers are
// switched on, the offers are signalled, and the flag that InitTutorialSystem raised falls. It
// does not look at the mission, so a request from the debug switch works the same way.
class CompleteTutorialSystem final : public RegularModeOnly<ARequestSystem<TutorialEntity>> {
 public:
  INJECT(CompleteTutorialSystem(TutorialContext& requests, ActionContext& actions, SignalContext& signals,
                                std::vector<ITutorialRelatedObject*> related))
      : Extends(requests, TutorialMatcher::CompleteTutorial()),
        actions_(actions),
        signals_(signals),
        related_(std::move(related)) {}

 private:
  void CarryOut(TutorialEntity&) override {
    for (ITutorialRelatedObject* object : related_) object->HandleCompleteTutorial();
    actions_.CreateEntity()->AddSetNotesMarkers(true);
    signals_.CreateEntity()->isSignalDisplayOffers(true);
    Mission::TutorialRunning = false;
  }

  ActionContext& actions_;
  SignalContext& signals_;
  std::vector<ITutorialRelatedObject*> related_;
};

// Turns the start of the tutorial into its end, where the debug settings switch it off.
class DisableTutorialDebugSystem final : public ecs::AReactiveSystemWithPool<TutorialEntity> {
 public:
  INJECT(DisableTutorialDebugSystem(TutorialContext& requests,
                                    ::Db::BuildSetting::IDebugSettingsBase& settings))
      : AReactiveSystemWithPool(requests, TutorialMatcher::InitTutorial().Added()),
        requests_(requests),
        settings_(settings) {}

 private:
  // The request is checked again here, since it may have been destroyed after it was collected.
  bool Filter(TutorialEntity* request) override {
    return request->isInitTutorial() && !request->isDestroyed();
  }

  void Execute(const std::vector<TutorialEntity*>& starts) override {
    if (settings_.EnableTutorial()) return;
    // However many starts were collected, one completion follows: two starts are both marked
    // destroyed, and a single request goes to CompleteTutorialSystem.
    for (TutorialEntity* start : starts) start->isDestroyed(true);
    requests_.CreateEntity()->isCompleteTutorial(true);
  }

  TutorialContext& requests_;
  const ::Db::BuildSetting::IDebugSettingsBase& settings_;
};

}  // namespace
}  // namespace Ecs::Tutorial::Systems

void Modules::Quests::Tutorial::RegisterSystems(SystemRegistry& registry) {
  using namespace Ecs::Tutorial::Systems;
  // InitTutorialSystem is not among these; BindStart installs it, so a setup that needs the whole
  // tutorial must call both functions.
  registry.Add<DisableTutorialDebugSystem, CompleteTutorialSystem>();
}

void Modules::Quests::Tutorial::BindStart(inject::Container& container) {
  Ecs::Utils::SystemInstallHelper::Install<Ecs::Tutorial::Systems::InitTutorialSystem>(container);
}
