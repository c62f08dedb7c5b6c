#include "persistence/module.h"

#include "inject/container.h"
#include "persistence/json/json_storage.h"
#include "persistence/versions/patches.h"

namespace Modules::Persistence {

using namespace Game::Models::Persistence;

void BindJsonFiles(inject::Container& container) {
  container.Bind<Impl::RegularGameLocalStorage>().WithArguments("/gameState").Transient();
  container.Bind<Impl::SandboxGameLocalStorage>().WithArguments("/gameState.sandbox").Transient();
}

void BindGameServices(inject::Container& container) {
  container.BindInterfaces<Impl::PersistenceService<Ecs::Access::GeneralState>>()
      .WithArguments("GeneralState")
      .Single();
  BindSaveFiles(container);
}

void BindPatcher(inject::Container& container) { container.Bind<Patches::PersistencePatcher>().Single(); }

}  // namespace Modules::Persistence
