#pragma once

#include "core/binding/module.h"

// What the topics of this folder hand to its module.
namespace Modules::Presentation {

void RegisterObjectViews();

}  // namespace Modules::Presentation
