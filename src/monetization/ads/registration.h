#pragma once

#include "core/binding/module.h"

// Ads and what decides when one is shown.
namespace Modules::Monetization::Ads {

void RegisterClasses();

// In the project. They ask for the managers of their kinds of ad.
void BindWrappers(inject::Container& container);

// In a scene.
void BindConsentWindow(inject::Container& container);
void BindServices(inject::Container& container);
void BindResolvers(inject::Container& container);

}  // namespace Modules::Monetization::Ads
