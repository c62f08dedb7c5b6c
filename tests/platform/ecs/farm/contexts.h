/*
 * Owns one context of each kind and lends them by reference, for as long as it lives itself.
 */
#pragma once

#include "farm/generated/farm_context.h"
#include "farm/generated/market_context.h"

class Contexts {
 public:
  FarmContext& farm() { return farm_; }
  MarketContext& market() { return market_; }

 private:
  FarmContext farm_;
  MarketContext market_;
};
