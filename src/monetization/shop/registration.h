#pragma once

#include "core/binding/module.h"

// Buying coins and items, and what is given for it.
namespace Modules::Monetization::Shop {

void RegisterStore();
void RegisterViews();
void RegisterRewardSystems(SystemRegistry& registry);
void RegisterBonusSystems(SystemRegistry& registry);

// In the project.
void BindPlayerType(inject::Container& container);

// In the game scene.
void BindWindows(inject::Container& container);
void BindRevenueTargeting(inject::Container& container);
void BindRewards(inject::Container& container);
void BindBonuses(inject::Container& container);
void BindFirstPurchase(inject::Container& container);
void BindStartOffers(inject::Container& container, int offersDisplayedCountThreshold);

}  // namespace Modules::Monetization::Shop
