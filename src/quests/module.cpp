#include "quests/module.h"

#include "core/signals/signal_types.h"
#include "inject/container.h"
#include "inject/signal_bus.h"
#include "quests/mission_base.h"
#include "quests/tutorial_signals.h"

namespace Modules::Quests {

void RegisterClasses() {
  engine::RegisterAssets<Db::Mission::Impls::MissionBase, Game::Models::Mission::MissionGraph>();
  Game::Signals::RegisterMarkedSignals<Game::Models::Tutorial::SignalTutorialStepComplete>();
}

void BindTutorial(inject::Container& container) {
  container.signals().Declare<Game::Models::Tutorial::SignalTutorialStepComplete>();
}

}  // namespace Modules::Quests
