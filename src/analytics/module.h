#pragma once

#include "core/binding/module.h"

// Analytics and remote logs.
namespace Modules::Analytics {

void RegisterClasses();
// They hear the signals and controls of the container's scene.
void BindBackEnds(inject::Container& container);

}  // namespace Modules::Analytics
