#pragma once

#include "core/binding/module.h"

// Copies between entities and snapshots. Each section of a snapshot has an access, which says which entities
// it holds and what they get back at a load besides their records.
namespace Modules::Persistence::Access {

// All of that, and the pool of snapshots.
void BindServices(inject::Container& container);

// The shares of BindServices.
void BindContainerSections(inject::Container& container);
void BindPlayerSections(inject::Container& container);
void BindWorldSections(inject::Container& container);

}  // namespace Modules::Persistence::Access
