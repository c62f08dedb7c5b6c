/*
 * Answers what a station can make, of what, at what price and in what time, by searching the
 * receipt table. The plain service reads the table as it is; the sandbox service builds on it,
 * sets prices, times and ingredient counts to zero and hides weapons and tools. Single figures
 * come from the first row whose only outcome is the item, while the lists match rows by rules of
 * their own. BindReceipts chooses between the two by the match mode at the time of the call.
 */
#include <algorithm>

#include "core/binding/common_bindings.h"
#include "core/db/items/objects.h"
#include "core/db/items/weapons.h"
#include "crafting/receipt_service.h"
#include "crafting/stations/registration.h"
#include "types/text.h"

namespace Ecs::Game::Services::Impl {
namespace {

using ::Db::EObjectType;
using ::Db::Receipts::IReceiptsBase;
using ::Db::Receipts::ItemVo;
using ::Db::Receipts::ReceiptVo;
using ::Db::Stations::StationType;
using Items = std::vector<ItemVo>;

// The answer when no row fits. It can't be 0, which is a real price or time, so callers have to
// tell the two apart.
constexpr int NoReceipt = -1;

// The size is tested first, so an empty list never reaches front().
bool IsOnly(const Items& items, EObjectType type) { return items.size() == 1 && items.front().Type == type; }

// A row that yields planks and nails makes neither of them by this rule; only a row with planks
// alone makes planks.
bool Makes(const ReceiptVo& row, EObjectType item, StationType station) {
  return row.StationType == station && IsOnly(row.Outcome, item);
}

class ReceiptService : public Implements<IReceiptService> {
 public:
  INJECT(ReceiptService(IReceiptsBase& receiptsBase)) : receiptsBase_(receiptsBase) {}

  int GetPrice(StationType stationType, EObjectType outcomeItem) const override {
    return Figure(&ReceiptVo::Price, outcomeItem, stationType);
  }
  int GetProcessTimeS(EObjectType outcomeItem, StationType stationType) const override {
    return Figure(&ReceiptVo::ProcessTimeS, outcomeItem, stationType);
  }
  int GetWatchAdToEquivalent(EObjectType outcomeType, StationType stationType) const final {
    return Figure(&ReceiptVo::WatchAdToCountEquivalent, outcomeType, stationType);
  }
  // The count belongs to the outcome and not to the row, so Figure can't fetch it. RowThatMakes
  // returns only rows with exactly one outcome, so front() exists.
  int GetCount(EObjectType outcomeItem, StationType stationType) const final {
    const ReceiptVo* const row = RowThatMakes(outcomeItem, stationType);
    return row ? row->Outcome.front().Count : NoReceipt;
  }

  // Writes to the table itself, and to each matching row, whereas the getters read the first.
  // Later readers of the same table see the new time.
  void SetProcessTimeS(EObjectType outcomeItem, int processTimeS, StationType stationType) final {
    for (ReceiptVo& row : receiptsBase_.Receipts()) {
      if (Makes(row, outcomeItem, stationType)) row.ProcessTimeS = processTimeS;
    }
  }

  // Finds what a single thing turns into. Rows that need a second ingredient are passed over, and
  // no match gives an empty list.
  Items GetOutcomeObjects(EObjectType incomeObject, StationType stationType) const final {
    for (const ReceiptVo& row : receiptsBase_.Receipts()) {
      if (row.StationType == stationType && IsOnly(row.Income, incomeObject)) return row.Outcome;
    }
    return {};
  }

  // Looks at the first outcome only, so a row with further outcomes counts here though Makes would
  // refuse it. A missing receipt throws, because an empty list would read as one that needs
  // nothing.
  Items GetIncomeObjects(StationType stationType, EObjectType outcomeObject) const override {
    for (const ReceiptVo& row : receiptsBase_.Receipts()) {
      if (row.StationType == stationType && !row.Outcome.empty() && row.Outcome.front().Type == outcomeObject)
        return row.Income;
    }
    throw types::KeyNotFoundError(types::Format(
        "[ReceiptService] Can not find receipt in station {0} for object {1}", stationType, outcomeObject));
  }

  // Keeps the order of the table and its duplicates: two rows that make planks list planks twice.
  Items GetAllItemsForStation(StationType type) const override {
    Items items;
    for (const ReceiptVo& row : receiptsBase_.Receipts()) {
      if (row.StationType == type) items.insert(items.end(), row.Outcome.begin(), row.Outcome.end());
    }
    return items;
  }

  // The item may stand anywhere in the outcome, so this can be true where GetPrice finds no row.
  bool CanStationCraftItem(StationType type, EObjectType itemType) const final {
    return std::ranges::any_of(receiptsBase_.Receipts(), [&](const ReceiptVo& row) {
      return row.StationType == type && std::ranges::count(row.Outcome, itemType, &ItemVo::Type) > 0;
    });
  }

 private:
  // The first match in table order, or null. The pointer leads into the table, so it is for use at
  // once and not for keeping.
  const ReceiptVo* RowThatMakes(EObjectType item, StationType station) const {
    for (const ReceiptVo& row : receiptsBase_.Receipts()) {
      if (Makes(row, item, station)) return &row;
    }
    return nullptr;
  }

  // The member pointer picks the column, so the getters share one search and one answer for a
  // missing row.
  int Figure(int ReceiptVo::*figure, EObjectType item, StationType station) const {
    const ReceiptVo* const row = RowThatMakes(item, station);
    return row ? row->*figure : NoReceipt;
  }

  IReceiptsBase& receiptsBase_;
};

// Everything is free, ready at once and made of nothing. No station offers weapons or tools.
class ReceiptServiceSandbox final : public ReceiptService {
 public:
  INJECT(ReceiptServiceSandbox(IReceiptsBase& receiptsBase, ::Db::Objects::IObjectsSettingBase& objects,
                               ::Db::Weapons::IWeaponBase& weapons))
      : ReceiptService(receiptsBase), objects_(objects), weapons_(weapons) {}

  int GetPrice(StationType, EObjectType) const override { return 0; }
  int GetProcessTimeS(EObjectType, StationType) const override { return 0; }

  // Keeps the ingredient types and clears only the counts: 3 planks become 0 planks. An unknown
  // receipt still throws from the base.
  Items GetIncomeObjects(StationType stationType, EObjectType outcomeObject) const override {
    Items ingredients = ReceiptService::GetIncomeObjects(stationType, outcomeObject);
    for (ItemVo& ingredient : ingredients) ingredient.Count = 0;
    return ingredients;
  }

  Items GetAllItemsForStation(StationType type) const override {
    Items items = ReceiptService::GetAllItemsForStation(type);
    std::erase_if(items, [this](const ItemVo& item) {
      const auto group = objects_.GetObject(item.Type).ObjectGroup;
      return weapons_.IsWeapon(item.Type) || group == decltype(group)::Tool;
    });
    return items;
  }

 private:
  const ::Db::Objects::IObjectsSettingBase& objects_;
  const ::Db::Weapons::IWeaponBase& weapons_;
};

}  // namespace
}  // namespace Ecs::Game::Services::Impl

void Modules::Crafting::Stations::BindReceipts(inject::Container& container) {
  using namespace Ecs::Game::Services::Impl;
  // Resolved right here, so the match mode service has to be bound before this is called.
  const auto mode = container.Resolve<::Core::Models::MatchMode::IMatchModeService>().CurrentMode();
  DiUtil::Extensions::BindInterfacesTo<ReceiptService, ReceiptServiceSandbox>(container, mode).Single();
}
