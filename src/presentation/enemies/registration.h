#pragma once

#include "core/binding/module.h"

// The bodies of enemies, and the ground that they walk on.
namespace Modules::Presentation::Enemies {

void RegisterViews();
void RegisterNavMeshClasses();

void BindNavMeshService(inject::Container& container);

}  // namespace Modules::Presentation::Enemies
