#pragma once

#include "core/binding/module.h"

// Ads, the shop, what can be paid for in play, and the services of the device.
namespace Modules::Monetization {

void RegisterClasses();
void RegisterSystems(SystemRegistry& registry);
void BindProjectServices(inject::Container& container);
void BindGameWindows(inject::Container& container);
void BindGameServices(inject::Container& container);
void BindPaidActions(inject::Container& container);
void BindFirstPurchase(inject::Container& container);
// A player is shown one more offer of the store than the threshold says, over all his games.
void BindStartOffers(inject::Container& container, int offersDisplayedCountThreshold);

}  // namespace Modules::Monetization
