#pragma once

#include <optional>

#include "core/signals/analytics_attributes.h"
#include "core/uid.h"
#include "core/values/complete_action_source_type.h"
#include "core/values/objects.h"
#include "types/operation.h"

namespace Game::Models::Craft {

// How an attempt to craft ended. When it failed, the rest tells nothing.
struct CraftResponse {
  int SlotIndex = 0;
  ::Uid SlotUid;
  ::Db::Stations::StationType StationType{};
  ::Db::EObjectType ItemType{};
  int ItemCount = 0;
  // How the player paid, for what was crafted at once.
  std::optional<::Core::Utils::CompleteActionSourceType> ActionSourceType;
  // In coins.
  int Price = 0;
  bool Success = false;

  static const CraftResponse Fail;

  CraftResponse() = default;
  CraftResponse(int slotIndex, ::Uid slotUid, ::Db::Stations::StationType stationType,
                ::Db::EObjectType itemType, int itemCount, int price)
      : SlotIndex(slotIndex),
        SlotUid(slotUid),
        StationType(stationType),
        ItemType(itemType),
        ItemCount(itemCount),
        Price(price),
        Success(true) {}

  RECORD(CraftResponse, (SlotIndex), (SlotUid, Libs::Analytics::IgnoreAttribute{}), (StationType), (ItemType),
         (ItemCount), (ActionSourceType), (Price), (Success))
  RECORD_ATTRIBUTES(Libs::Analytics::SendIfAttribute{"Success"})
};

inline const CraftResponse CraftResponse::Fail;

struct SpeedUpCraftingItemRequest {
  ::Uid CraftSlotUid;
  int CoinPrice = 0;
};

// Also a signal: the player has an item sooner than it would have been done.
struct SpeedUpCraftingItemResponse {
  int CraftSlotIndex = 0;
  ::Db::Stations::StationType StationType{};
  ::Db::EObjectType ItemType{};
  int ItemCount = 0;
  int CoinPrice = 0;
  ::Core::Utils::CompleteActionSourceType CompleteActionSourceType{};

  RECORD(SpeedUpCraftingItemResponse, (CraftSlotIndex, Libs::Analytics::OverrideAttribute{"slot_index"}),
         (StationType), (ItemType), (ItemCount), (CoinPrice),
         (CompleteActionSourceType, Libs::Analytics::OverrideAttribute{"action_source_type"}))
  RECORD_ATTRIBUTES(Libs::Analytics::ISignalAnalytic{},
                    Libs::Analytics::OverrideAttribute{"speedup_crafting_item"})
};

// Starts crafts in the slots of craft stations, speeds them up and takes out what is done. Whether the player
// pays, and with what, is up to the caller.
struct ICraftService {
  virtual ~ICraftService() = default;

  // Takes no ingredients. Fails when the station has no free slot.
  virtual CraftResponse InstantCraft(Uid stationUid, ::Db::EObjectType craftedItemType,
                                     ::Core::Utils::CompleteActionSourceType sourceType, int price) = 0;
  // Takes the ingredients from the inventory. Fails when some are missing or the station has no free slot.
  virtual CraftResponse Craft(Uid stationUid, ::Db::EObjectType craftedItemType) = 0;
  virtual SpeedUpCraftingItemResponse SpeedUpItem(
      Uid craftingSlotUid, ::Core::Utils::CompleteActionSourceType completeActionSourceType) = 0;
  // Only makes the requests: the slot is emptied when its result has arrived. Does nothing for a slot that is
  // empty or being taken.
  virtual void TakeItem(Uid craftingSlotUid) = 0;
  virtual bool HasFreeCraftingSlot(Uid stationUid) = 0;
  // Empty when there is none.
  virtual Uid GetFreeCraftingSlot(Uid stationUid) = 0;
  virtual std::optional<Uid> GetLockedCraftingSlot(Uid stationUid) = 0;

  OPERATIONS(ICraftService,
             (InstantCraft, Libs::Analytics::AnalyticAttribute{},
              Libs::Analytics::OverrideAttribute{"craft_item_instant"}),
             (Craft, Libs::Analytics::AnalyticAttribute{}, Libs::Analytics::OverrideAttribute{"craft_item"}),
             (SpeedUpItem), (TakeItem), (HasFreeCraftingSlot), (GetFreeCraftingSlot), (GetLockedCraftingSlot))
};

}  // namespace Game::Models::Craft
