/*
 * Joins the enemies to the game: asset classes, systems and injected services each have their own
 * entry point, which mostly hands over to the enemies, tasks and trees parts.
 */
#include "ai/module.h"

#include "ai/enemies/registration.h"
#include "ai/tasks/registration.h"
#include "ai/trees/registration.h"
#include "ai/trees/tree_settings_base.h"

namespace Modules::Ai {

void RegisterClasses() {
  engine::RegisterAssets<Game::Models::Ai::GameBehaviourTreeScriptable, Db::Ai::Impl::AiBTreeSettingsBase>();
}

void RegisterSystems(SystemRegistry& registry) {
  Enemies::RegisterNavMeshSystems(registry);
  Enemies::RegisterLifeSystems(registry);
  Enemies::RegisterAttackSystems(registry);
  Enemies::RegisterRadiusSystems(registry);
  Enemies::RegisterSpeedSystems(registry);
  Enemies::RegisterFakeDeathSystems(registry);
  Enemies::RegisterHitboxSystems(registry);
  Enemies::RegisterLegSystems(registry);
}

void BindGameServices(inject::Container& container) {
  // Many task builders take an IAiService in their constructors, so they depend on this binding.
  BindAiService(container);
  Tasks::BindBuilders(container);
  Trees::BindFactory(container);
}

}  // namespace Modules::Ai
