/*
 * Gathers the registrations and bindings of the quest folders behind one function for each stage
 * of start-up: classes, systems, then the container's bindings. The functions mostly pass the call
 * on, and keep no state of their own.
 */
#include "quests/module.h"

#include "inject/container.h"
#include "inject/signal_bus.h"
#include "quests/graphs/registration.h"
#include "quests/mission_base.h"
#include "quests/missions/registration.h"
#include "quests/notes/registration.h"
#include "quests/trees/registration.h"
#include "quests/tutorial/registration.h"
#include "quests/tutorial/signals.h"

namespace Modules::Quests {

void RegisterClasses() {
  // Ties the asset class MissionBase to the graph class that stands for a mission elsewhere in the
  // quest code.
  engine::RegisterAssets<Db::Mission::Impls::MissionBase, Game::Models::Mission::MissionGraph>();
  Graphs::RegisterNodes();
  Tutorial::RegisterNodes();
  Notes::RegisterClasses();
  Tutorial::RegisterHighlights();
}

void RegisterSystems(SystemRegistry& registry) {
  Missions::RegisterMissionSystems(registry);
  Missions::RegisterQuestSystems(registry);
  Notes::RegisterSystems(registry);
  Tutorial::RegisterSystems(registry);
}

// The library bound by the first call takes its node builders as one injected list, so a builder
// bound by another call, such as that of the obtain step, reaches it without being named there.
void BindMissionsAndQuests(inject::Container& container) {
  Trees::BindQuestTrees(container);
  Trees::BindStepActionBuilders(container);
  Trees::BindObtainStepBuilder(container);
}

void BindTutorial(inject::Container& container) {
  container.signals().Declare<Game::Models::Tutorial::SignalTutorialStepComplete>();
  Tutorial::BindBuilders(container);
}

void BindTutorialStart(inject::Container& container) { Tutorial::BindStart(container); }

}  // namespace Modules::Quests
