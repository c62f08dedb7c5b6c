#pragma once

#include "core/binding/module.h"

// The windows in which a step is paid with an ad, coins or keys.
namespace Modules::Ui::PaidActions {

void RegisterViews();
void RegisterSystems(SystemRegistry& registry);
void BindWindows(inject::Container& container);
void BindHandlers(inject::Container& container);

}  // namespace Modules::Ui::PaidActions
