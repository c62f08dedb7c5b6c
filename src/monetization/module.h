#pragma once

#include "core/binding/module.h"

// Ads, the shop and the services of the device.
namespace Modules::Monetization {

void RegisterClasses();
void BindProjectServices(inject::Container& container);
void BindGameWindows(inject::Container& container);
void BindGameServices(inject::Container& container);
void BindStartOffers(inject::Container& container);

}  // namespace Modules::Monetization
