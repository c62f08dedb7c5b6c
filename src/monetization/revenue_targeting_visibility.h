#pragma once

#include <initializer_list>
#include <vector>

#include "monetization/revenue_targeting_holder.h"

namespace Game::Models::RevenueTargeting {

// A view whose fields may carry the attribute below.
struct IRevenueTargetingUiVisibility {
  virtual ~IRevenueTargetingUiVisibility() = default;
};

// On a view's component: despite the name, its object is shown to the listed kinds of player and hidden from
// the others. Looked at once, when the scene begins.
struct InvisibleByRevenueTargetingAttribute {
  InvisibleByRevenueTargetingAttribute(std::initializer_list<ERevenueTargetingType> types)
      : RevenueTargetingTypes(types) {}

  std::vector<ERevenueTargetingType> RevenueTargetingTypes;
};

}  // namespace Game::Models::RevenueTargeting
