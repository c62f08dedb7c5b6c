#include "survival/module.h"

#include "core/binding/still_to_come.h"

namespace Modules::Survival {

void BindProjectServices(inject::Container& container) { ToCome(container, {"PlayerLevelCalculator"}); }

void BindEquipmentBuffs(inject::Container& container) {
  ToCome(container, {"DamageProtectionBuffHandler", "StaminaRegenerationBuffHandler", "StealthBuffHandler",
                     "IncreaseCapacityBuffHandler"});
}

void BindAttributeBuffs(inject::Container& container) {
  ToCome(container,
         {"ApplyOrRemoveBuffService", "ChangeStaminaRegBuffFactory", "ChangeHealthIntervalBuffFactory",
          "ChangeHungerIntervalBuffFactory", "ChangeThirstIntervalBuffFactory",
          "ChangeStaminaIntervalBuffFactory", "ChangeHealthActiveMaxIntervalBuffFactory",
          "ChangeHungerActiveMaxIntervalBuffFactory", "ChangeThirstActiveMaxIntervalBuffFactory",
          "ChangeStaminaActiveMaxIntervalBuffFactory"});
}

}  // namespace Modules::Survival
