#include "ai/module.h"

#include "ai/enemies/registration.h"
#include "ai/trees/registration.h"
#include "ai/trees/tree_settings_base.h"

namespace Modules::Ai {

void RegisterClasses() {
  engine::RegisterAssets<Game::Models::Ai::GameBehaviourTreeScriptable, Db::Ai::Impl::AiBTreeSettingsBase>();
}

void RegisterSystems(SystemRegistry& registry) {
  RegisterNavMeshSystems(registry);
  RegisterLifeSystems(registry);
  RegisterAttackSystems(registry);
  RegisterRadiusSystems(registry);
  RegisterSpeedSystems(registry);
  RegisterFakeDeathSystems(registry);
  RegisterHitboxSystems(registry);
  RegisterLegSystems(registry);
}

void BindGameServices(inject::Container& container) {
  BindAiService(container);
  BindTaskBuilders(container);
  BindTreeFactory(container);
}

}  // namespace Modules::Ai
