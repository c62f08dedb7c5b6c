#include "actions/module.h"

#include "core/binding/still_to_come.h"

namespace Modules::Actions {

void BindGameServices(inject::Container& container) {
  ToCome(container, {"DetectInteractableService", "DetectTargetService"});
  ToCome(container, {"PlayerAttackService", "WeaponService", "MeleeBeginAttackStrategy",
                     "RangeBeginAttackStrategy", "MeleeExecuteAttackStrategy", "RangeExecuteAttackStrategy"});
}

void BindPaidActions(inject::Container& container) { ToCome(container, {"ExecuteActionForAdsService"}); }

}  // namespace Modules::Actions
