/*
 * Gives fixed numbers to small sets of choices for paid actions, builds, starting offers and
 * stores.
 */
#pragma once

#include "types/enums.h"

namespace Db::Services {

ENUM(EExecuteActionServiceType, (ExecuteActionForAdOrCoinsService, 0), (ExecuteActionForCoinsService, 1))

}  // namespace Db::Services

namespace Db::BuildSetting {

ENUM(EBuildType, (Debug, 0), (Release, 1))

}  // namespace Db::BuildSetting

namespace Db::StartOffers {

ENUM(EStartOfferType, (Iap, 0), (Video, 1), (Special, 2))

}  // namespace Db::StartOffers

namespace BuildUtils {

// Single bits, so a set of stores fits in one integer: GooglePlay with AppStore is 2 + 4 = 6. No
// store has the value 0, which therefore names no member.
ENUM(EStoreType, (Editor, 1), (GooglePlay, 2), (AppStore, 4), (Amazon, 8), (Huawei, 16), (Samsung, 32))

}  // namespace BuildUtils
