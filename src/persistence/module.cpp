#include "persistence/module.h"

#include "core/binding/still_to_come.h"

namespace Modules::Persistence {

void BindGameServices(inject::Container& container) {
  ToCome(container, {"PersistenceService<GeneralState>", "GeneralStateDao.Factory", "GeneralStateDao",
                     "GeneralStateByteConverter", "GeneralStateDaoMigration"});
}

}  // namespace Modules::Persistence
