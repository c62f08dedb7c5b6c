#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "core/db/items/receipts.h"
#include "core/uid.h"
#include "core/values/objects.h"

namespace Game::Models::Craft {

struct CraftRequest {
  Uid StationUid;
  ::Db::EObjectType CraftItemType = ::Db::EObjectType::None;
  // Called after a successful craft.
  std::function<void()> ExecuteAction;
};

struct LackingItem {
  ::Db::EObjectType Type = ::Db::EObjectType::None;
  int RequiredCount = 0;
  int InventoryCount = 0;
};

// A craft whose missing ingredients are made up for by an ad or by coins.
struct FrictionlessCraftRequest {
  Uid StationUid;
  ::Db::EObjectType CraftItemType = ::Db::EObjectType::None;
  int InitialCraftCount = 0;
  int AddedCountForAd = 0;
  std::vector<::Db::Receipts::ItemVo> ItemsToRemove;
  std::vector<LackingItem> LackingItems;
  // What replaces the missing ingredients.
  int CoinsPrice = 0;
  std::function<void()> ExecuteAction;

  // How many items a craft that is paid with an ad gives on top of its count.
  int ExtraForAd() const { return std::max(AddedCountForAd - 1, 0); }
};

}  // namespace Game::Models::Craft
