#pragma once

#include "types/enums.h"

namespace Purchase::Services {

// The products of the shop's catalogue.
ENUM(EProductName, (None, 0), (CoinsPack1, 1), (CoinsPack2, 2), (FuelPack1, 3), (DiaryFull, 4),
     (DiaryFullExtended, 5), (StartOffers1, 6), (StartOffers2, 7), (StartOffers3, 8), (StartOffers4, 9),
     (StartSpecialOffer, 10), (KeyPack, 13))

}  // namespace Purchase::Services
