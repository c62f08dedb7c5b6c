#include "quests/module.h"

#include "inject/container.h"
#include "inject/signal_bus.h"
#include "quests/mission_base.h"
#include "quests/registration.h"
#include "quests/tutorial/signals.h"

namespace Modules::Quests {

void RegisterClasses() {
  engine::RegisterAssets<Db::Mission::Impls::MissionBase, Game::Models::Mission::MissionGraph>();
  RegisterNodeClasses();
  RegisterNoteClasses();
  RegisterHighlightClasses();
}

void RegisterSystems(SystemRegistry& registry) {
  RegisterMissionSystems(registry);
  RegisterQuestSystems(registry);
  RegisterNoteSystems(registry);
  RegisterTutorialSystems(registry);
}

void BindMissionsAndQuests(inject::Container& container) {
  BindQuestTrees(container);
  BindStepActionBuilders(container);
  BindObtainStepBuilder(container);
}

void BindTutorial(inject::Container& container) {
  container.signals().Declare<Game::Models::Tutorial::SignalTutorialStepComplete>();
  BindTutorialBuilders(container);
}

}  // namespace Modules::Quests
