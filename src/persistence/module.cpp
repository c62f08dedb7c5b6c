/*
 * Fills the container it is given with the services of saved games, one function for each group,
 * so that the caller decides which group goes where.
 */
#include "persistence/module.h"

#include "core/models/match_mode.h"
#include "inject/container.h"
#include "persistence/access/registration.h"
#include "persistence/cloud/registration.h"
#include "persistence/files/registration.h"
#include "persistence/json/json_storage.h"
#include "persistence/versions/patches.h"

namespace Modules::Persistence {

using namespace Game::Models::Persistence;

void BindJsonFiles(inject::Container& container) {
  using namespace ::Core::Models::MatchMode::MatchModeConstants;
  const std::string root = "/";
  // The two storages differ only in type, which is what lets each have its own file name. They
  // hold nothing but that name, so a new object for each request costs no state.
  container.Bind<Impl::RegularGameLocalStorage>().WithArguments(root + RegularSaveFile).Transient();
  container.Bind<Impl::SandboxGameLocalStorage>().WithArguments(root + SandboxSaveFile).Transient();
}

void BindCloud(inject::Container& container) { Cloud::BindServices(container); }

void BindGameServices(inject::Container& container) {
  container.BindInterfaces<Impl::PersistenceService<Ecs::Access::GeneralState>>()
      .WithArguments("GeneralState")
      .Single();
  Files::BindServices(container);
}

void BindAccess(inject::Container& container) { Access::BindServices(container); }

void BindPatcher(inject::Container& container) { container.Bind<Patches::PersistencePatcher>().Single(); }

}  // namespace Modules::Persistence
