#pragma once

#include "core/binding/module.h"

// What the topics of the shop give to the module of this folder.
namespace Modules::Shop {

void RegisterStore();
void RegisterViews();
void RegisterRewardSystems(SystemRegistry& registry);
void RegisterBonusSystems(SystemRegistry& registry);

// --- for the project
void BindPlayerType(inject::Container& container);

// --- for the game
void BindWindows(inject::Container& container);
void BindRevenueTargeting(inject::Container& container);
void BindRewards(inject::Container& container);
void BindBonuses(inject::Container& container);
void BindFirstPurchase(inject::Container& container);
void BindStartOffers(inject::Container& container, int offersDisplayedCountThreshold);

}  // namespace Modules::Shop
