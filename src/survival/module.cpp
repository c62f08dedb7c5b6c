#include "survival/module.h"

#include "inject/container.h"
#include "survival/buffs/buff_factories.h"
#include "survival/buffs/buff_views.h"
#include "survival/buffs/persistent_buffs.h"
#include "survival/coin_purse.h"
#include "survival/registration.h"

namespace Modules::Survival {

using namespace ::Survival;

void RegisterClasses() {
  using namespace Game::Models::Buffs;
  engine::RegisterComponent<Persistent::MaxHealthIncreasePersistentBuff>();
  engine::RegisterComponent<View::Impl::BurnBuffView>();
  engine::RegisterComponent<View::Impl::SlowBuffView>();
}

void RegisterSystems(SystemRegistry& registry) {
  RegisterChangeSystems(registry);
  RegisterBodySystems(registry);
  RegisterDeedSystems(registry);
  RegisterBuffLifecycle(registry);
  RegisterEquipmentBuffSystems(registry);
  RegisterSurvivalRules(registry);
  RegisterProgressSystems(registry);
}

void BindProjectServices(inject::Container& container) { BindLevelCalculator(container); }

void BindGameServices(inject::Container& container) { container.Bind<CoinPurse>().Single(); }

void BindEquipmentBuffs(inject::Container& container) { BindEquipmentBuffHandlers(container); }

void BindAttributeBuffs(inject::Container& container) {
  using namespace Ecs::Buff::Factories;
  BindBuffService(container);
  container
      .BindSelfAndInterfaces<
          ChangeStaminaRegBuffFactory, ChangeHealthIntervalBuffFactory, ChangeHungerIntervalBuffFactory,
          ChangeThirstIntervalBuffFactory, ChangeStaminaIntervalBuffFactory,
          ChangeHealthActiveMaxIntervalBuffFactory, ChangeHungerActiveMaxIntervalBuffFactory,
          ChangeThirstActiveMaxIntervalBuffFactory, ChangeStaminaActiveMaxIntervalBuffFactory>()
      .Single();
}

}  // namespace Modules::Survival
