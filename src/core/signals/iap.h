/*
 * Carries a purchase from the request to its success. SignalIapPurchase holds the product, the
 * features that led to it and the actions to call, and makes no event. SignalIapSuccessPurchase
 * makes one, for which Build flattens the sources into text.
 */
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/signals/attributes.h"
#include "core/values/product_name.h"
#include "types/record.h"

namespace Game::Signals::Iap {

// The feature that led the player to a purchase offer.
ENUM(EIapSourceType, (FrictionlessCraft, 0), (FullRevive, 1), (OutOfFuel, 2), (AfterIap, 3),
     (CompleteTutorial, 4), (Offers, 5), (CoinsHudButton, 6), (ExpandContainer, 7), (SpeedUpCrafting, 8),
     (UnlockCraftingSlot, 9), (OpenDropContainer, 10), (UnlockFuelSlot, 11), (UnlockNextDayTasksInDiary, 12),
     (FullDiary, 13), (FullExtendedDiary, 14), (Sandbox, 15), (TakeDoubleItems, 16),
     (UnlockInnerContainer, 17))

struct SignalIapPurchase {
  ::Purchase::Services::EProductName ProductName = ::Purchase::Services::EProductName::None;
  std::vector<EIapSourceType> SourceTypes;
  // This and ExecuteAction may be left empty, so each must be tested before it is called.
  std::function<void()> PurchasedAction = {};
  std::function<void()> ExecuteAction = {};
};

struct SignalIapSuccessPurchase {
  ::Purchase::Services::EProductName ProductId = ::Purchase::Services::EProductName::None;
  // Their names, joined by "|".
  std::optional<std::string> SourceTypes;

  // Keeps the order of the sources and any duplicates among them.
  static SignalIapSuccessPurchase Build(::Purchase::Services::EProductName product,
                                        const std::vector<EIapSourceType>& sourceTypes);

  // The event calls the product "pid" and the sources "s", whatever the fields are named here.
  RECORD(SignalIapSuccessPurchase, (ProductId, OverrideAttribute{"pid"}),
         (SourceTypes, OverrideAttribute{"s"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"purchase_success"})
};

}  // namespace Game::Signals::Iap
