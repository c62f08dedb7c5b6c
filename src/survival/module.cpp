/*
 * Hands the survival module's components, systems and services on to the program. The system and
 * binding functions mostly pass the call to the attribute, deed, buff and skill parts, so what is
 * registered is decided there, and this code settles the sequence. The bindings are split over
 * several functions so that a caller can fill different containers.
 */
#include "survival/module.h"

#include "inject/container.h"
#include "survival/attributes/registration.h"
#include "survival/buffs/buff_factories.h"
#include "survival/buffs/buff_views.h"
#include "survival/buffs/persistent_buffs.h"
#include "survival/buffs/registration.h"
#include "survival/coin_purse.h"
#include "survival/deeds/registration.h"
#include "survival/skills/registration.h"

namespace Modules::Survival {

void RegisterClasses() {
  using namespace Game::Models::Buffs;
  engine::RegisterComponent<Persistent::MaxHealthIncreasePersistentBuff>();
  engine::RegisterComponent<View::Impl::BurnBuffView>();
  engine::RegisterComponent<View::Impl::SlowBuffView>();
}

// Deeds go in ahead of the progress systems, which turn a player action into experience.
void RegisterSystems(SystemRegistry& registry) {
  Attributes::RegisterChangeSystems(registry);
  Attributes::RegisterBodySystems(registry);
  Deeds::RegisterSystems(registry);
  Buffs::RegisterLifecycle(registry);
  Buffs::RegisterEquipmentSystems(registry);
  Attributes::RegisterRules(registry);
  Skills::RegisterProgressSystems(registry);
}

void BindProjectServices(inject::Container& container) { Skills::BindLevelCalculator(container); }

// The leading colons are needed: inside this namespace a plain Survival would mean
// Modules::Survival.
void BindGameServices(inject::Container& container) { container.Bind<::Survival::CoinPurse>().Single(); }

void BindEquipmentBuffs(inject::Container& container) { Buffs::BindEquipmentHandlers(container); }

void BindAttributeBuffs(inject::Container& container) {
  using namespace Ecs::Buff::Factories;
  Buffs::BindService(container);
  // Nine factories share this one binding, so a new kind of buff factory has to join the list to
  // be resolved.
  container
      .BindSelfAndInterfaces<
          ChangeStaminaRegBuffFactory, ChangeHealthIntervalBuffFactory, ChangeHungerIntervalBuffFactory,
          ChangeThirstIntervalBuffFactory, ChangeStaminaIntervalBuffFactory,
          ChangeHealthActiveMaxIntervalBuffFactory, ChangeHungerActiveMaxIntervalBuffFactory,
          ChangeThirstActiveMaxIntervalBuffFactory, ChangeStaminaActiveMaxIntervalBuffFactory>()
      .Single();
}

}  // namespace Modules::Survival
