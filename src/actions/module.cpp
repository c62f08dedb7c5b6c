#include "actions/module.h"

#include "actions/execute_action_services.h"
#include "core/binding/resource_substitute.h"
#include "core/binding/still_to_come.h"
#include "ui/generated/signal_context.h"

namespace Modules::Actions {

void BindGameServices(inject::Container& container) {
  ToCome(container, {"DetectInteractableService", "DetectTargetService"});
  ToCome(container, {"PlayerAttackService", "WeaponService", "MeleeBeginAttackStrategy",
                     "RangeBeginAttackStrategy", "MeleeExecuteAttackStrategy", "RangeExecuteAttackStrategy"});
}

void BindPaidActions(inject::Container& container) {
  using namespace Ecs::Action::Services::ExecuteActionService;
  using DiUtil::Test::Extensions::ResourceSubstitute;
  ResourceSubstitute::BindSubstituteInterfacesTo<IExecuteActionService, Impl::ExecuteActionForAdsService>(
      container)
      .Transient();
}

}  // namespace Modules::Actions
