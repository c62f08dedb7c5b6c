#pragma once

#include "core/binding/module.h"

namespace Modules::Ai {

void BindAiService(inject::Container& container);
// The builders of the tasks that trees may name.
void BindTaskBuilders(inject::Container& container);
// It builds with whatever builders are bound.
void BindTreeFactory(inject::Container& container);

}  // namespace Modules::Ai
