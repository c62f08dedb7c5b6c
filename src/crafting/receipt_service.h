#pragma once

#include <vector>

#include "core/db/items/receipts.h"
#include "core/values/objects.h"

namespace Ecs::Game::Services {

// What the stations make, of what, for how much and in what time. The first row of the table that matches
// answers. Where a number is asked for, only rows with a single result match, and -1 tells that none does.
struct IReceiptService {
  virtual ~IReceiptService() = default;

  // In coins, for having the result before its time.
  virtual int GetPrice(::Db::Stations::StationType stationType, ::Db::EObjectType outcomeItem) const = 0;
  virtual int GetProcessTimeS(::Db::EObjectType outcomeItem,
                              ::Db::Stations::StationType stationType) const = 0;
  // Of all rows that match, in the table itself.
  virtual void SetProcessTimeS(::Db::EObjectType outcomeItem, int processTimeS,
                               ::Db::Stations::StationType stationType) = 0;
  // How many items one craft gives.
  virtual int GetCount(::Db::EObjectType outcomeItem, ::Db::Stations::StationType stationType) const = 0;
  // What is made of that ingredient alone; nothing when no row says so.
  virtual std::vector<::Db::Receipts::ItemVo> GetOutcomeObjects(
      ::Db::EObjectType incomeObject, ::Db::Stations::StationType stationType) const = 0;
  // The ingredients of the row that has this as its first result; an error when there is none.
  virtual std::vector<::Db::Receipts::ItemVo> GetIncomeObjects(::Db::Stations::StationType stationType,
                                                               ::Db::EObjectType outcomeObject) const = 0;
  // A craft that is paid with an ad gives one less than this on top of its count.
  virtual int GetWatchAdToEquivalent(::Db::EObjectType outcomeType,
                                     ::Db::Stations::StationType stationType) const = 0;
  // All results of all its rows, in their order.
  virtual std::vector<::Db::Receipts::ItemVo> GetAllItemsForStation(
      ::Db::Stations::StationType type) const = 0;
  virtual bool CanStationCraftItem(::Db::Stations::StationType type, ::Db::EObjectType itemType) const = 0;
};

}  // namespace Ecs::Game::Services
