#pragma once

#include "core/binding/module.h"

// The cameras, and how well they draw.
namespace Modules::Presentation::Cameras {

void RegisterViews();

void BindGraphics(inject::Container& container);

}  // namespace Modules::Presentation::Cameras
