/*
 * Puts the actions module together by handing the registry or the container on to the functions of
 * its Input, Interaction and Attack parts. It holds no rules of its own, and systems are added in
 * the order of the calls.
 */
#include "actions/module.h"

#include "actions/attack/attack_state.h"
#include "actions/attack/registration.h"
#include "actions/input/registration.h"
#include "actions/interaction/registration.h"

namespace Modules::Actions {

void RegisterClasses() { engine::RegisterStateBehaviour<Game::Services::Attack::AttackState>(); }

void RegisterSystems(SystemRegistry& registry) {
  RegisterInputSystems(registry);
  RegisterInteractionSystems(registry);
  // Both placement steps are added only here, not in the shares above, so whoever registers the
  // shares alone can do without the services of building.
  Input::RegisterPlacementModeSystems(registry);
  Interaction::RegisterPlacementLookSystems(registry);
}

void RegisterInteractionSystems(SystemRegistry& registry) {
  Interaction::RegisterDetectionSystems(registry);
  Interaction::RegisterInteractingFilters(registry);
  Interaction::RegisterInteractedSystems(registry);
  Interaction::RegisterUsableSystems(registry);
  Attack::RegisterSystems(registry);
}

void RegisterInputSystems(SystemRegistry& registry) {
  Input::RegisterControlSystems(registry);
  Input::RegisterLookSystems(registry);
  Input::RegisterPressSystems(registry);
}

void BindGameServices(inject::Container& container) {
  Interaction::BindDetectors(container);
  Attack::BindServices(container);
  Attack::BindStrategies(container);
}

}  // namespace Modules::Actions
