#pragma once

#include "core/binding/module.h"

// The pools of views, as the tables list them, and who hands these out.
namespace Modules::Presentation::Pools {

void BindObjectPools(inject::Container& container);
void BindEnemyPools(inject::Container& container);

// Shares of the two above: what hands out the views of whichever pools are bound.
void BindObjectRepositories(inject::Container& container);
void BindEnemyRepository(inject::Container& container);

}  // namespace Modules::Presentation::Pools
