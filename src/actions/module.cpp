#include "actions/module.h"

#include "actions/attack/attack_state.h"
#include "actions/attack/registration.h"
#include "actions/execute_action_services.h"
#include "actions/input/registration.h"
#include "actions/interaction/registration.h"
#include "core/binding/resource_substitute.h"
#include "ui/generated/signal_context.h"

namespace Modules::Actions {

void RegisterClasses() { engine::RegisterStateBehaviour<Game::Services::Attack::AttackState>(); }

void RegisterSystems(SystemRegistry& registry) {
  RegisterInputSystems(registry);
  RegisterInteractionSystems(registry);
  RegisterPlacementModeSystems(registry);
  RegisterPlacementLookSystems(registry);
}

void RegisterInteractionSystems(SystemRegistry& registry) {
  RegisterDetectionSystems(registry);
  RegisterInteractingFilters(registry);
  RegisterInteractedSystems(registry);
  RegisterUsableSystems(registry);
  RegisterAttackSystems(registry);
}

void RegisterInputSystems(SystemRegistry& registry) {
  RegisterControlSystems(registry);
  RegisterLookSystems(registry);
  RegisterPressSystems(registry);
}

void BindGameServices(inject::Container& container) {
  BindDetectors(container);
  BindAttackServices(container);
  BindAttackStrategies(container);
}

void BindPaidActions(inject::Container& container) {
  using namespace Ecs::Action::Services::ExecuteActionService;
  using DiUtil::Test::Extensions::ResourceSubstitute;
  ResourceSubstitute::BindSubstituteInterfacesTo<IExecuteActionService, Impl::ExecuteActionForAdsService>(
      container)
      .Transient();
}

}  // namespace Modules::Actions
