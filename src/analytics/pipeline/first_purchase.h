/*
 * Declares a single function that takes the container by reference.
 */
#pragma once

#include "inject/container.h"

namespace Modules::Analytics {

void BindFirstPurchase(inject::Container& container);

}  // namespace Modules::Analytics
