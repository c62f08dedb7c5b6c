#pragma once

#include <string>
#include <vector>

#include "core/db/patch.h"
#include "core/values/objects.h"
#include "types/interfaces.h"
#include "types/record.h"

namespace Db::Receipts {

// A number of items of one kind: an ingredient, a result, a gift.
struct ItemVo {
  ::Db::EObjectType Type = ::Db::EObjectType::None;
  int Count = 0;

  RECORD(ItemVo, (Type), (Count))
  RECORD_ATTRIBUTES(types::GivenAsList{})
};

// What a station makes, and of what.
struct ReceiptVo {
  // No two are the same.
  std::string Name;
  // The game itself does not read this.
  bool IsDefault = false;
  Stations::StationType StationType = Stations::StationType::None;
  int ProcessTimeS = 0;
  // In coins, for having the result before its time.
  int Price = 0;
  // A craft that is paid with an ad gives one less than this on top of the outcome.
  int WatchAdToCountEquivalent = 0;
  std::vector<ItemVo> Income;
  std::vector<ItemVo> Outcome;

  RECORD(ReceiptVo, (Name, types::Required{}), (IsDefault), (StationType), (ProcessTimeS), (Price),
         (WatchAdToCountEquivalent), (Income), (Outcome, types::Required{}))
};

struct IReceiptsBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  // Crafting times may be changed while the game runs.
  virtual std::vector<ReceiptVo>& Receipts() = 0;
};

// What a new game puts into the inventory, slot by slot.
struct IDefaultItemsBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  virtual const std::vector<ItemVo>& Items() const = 0;
};

}  // namespace Db::Receipts
