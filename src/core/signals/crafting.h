/*
 * Reports what the player does at crafting stations: opening one, taking what was made, feeding it
 * fuel and unlocking slots. Every signal here makes an AppMetrica event, but only the unlocking of
 * slots also reaches the own analytics. Adding fuel is the one step that shows in the game log.
 */
#pragma once

#include "core/signals/attributes.h"
#include "core/values/complete_action_source_type.h"
#include "core/values/objects.h"
#include "types/record.h"

namespace Game::Signals {

struct SignalOpenStation {
  ::Db::Stations::StationType StationType{};

  RECORD(SignalOpenStation, (StationType))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, IgnoreAttribute{OwnAnalytics})
};

struct SignalTakeCraftedItem {
  int CraftSlotIndex = 0;
  ::Db::Stations::StationType StationType{};
  ::Db::EObjectType ItemType{};
  int ItemCount = 0;

  RECORD(SignalTakeCraftedItem, (CraftSlotIndex, OverrideAttribute{"slot_index"}), (StationType), (ItemType),
         (ItemCount))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, IgnoreAttribute{OwnAnalytics})
};

struct SignalUnlockCraftSlot {
  int CraftSlotIndex = 0;
  ::Db::Stations::StationType StationType{};
  int CoinPrice = 0;
  ::Core::Utils::CompleteActionSourceType CompleteActionSourceType{};

  RECORD(SignalUnlockCraftSlot, (CraftSlotIndex, OverrideAttribute{"slot_index"}), (StationType), (CoinPrice),
         (CompleteActionSourceType, OverrideAttribute{"action_source_type"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

// To the game log this is an item taken from a container, so it uses that type of line: AddedCount
// 3 puts 3 in gap 0. No field holds the line back, so each signal makes one.
struct SignalAddItemToFuelSlot {
  ::Db::EObjectType ObjectType{};
  int AddedCount = 0;
  int FuelSlotIndex = 0;

  RECORD(SignalAddItemToFuelSlot, (ObjectType, GameLogAttribute{1}), (AddedCount, GameLogAttribute{0}),
         (FuelSlotIndex))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, IgnoreAttribute{OwnAnalytics}, ISignalGameLog{},
                    GameLogAttribute{::Db::GameLog::GameLogType::RemoveItemFromContainer})
};

// Its event calls the index "slot_index", just as SignalUnlockCraftSlot does, so only the event's
// name tells the two kinds of slot apart.
struct SignalUnlockFuelSlot {
  int FuelSlotIndex = 0;
  int CoinPrice = 0;
  ::Core::Utils::CompleteActionSourceType CompleteActionSourceType{};

  RECORD(SignalUnlockFuelSlot, (FuelSlotIndex, OverrideAttribute{"slot_index"}), (CoinPrice),
         (CompleteActionSourceType, OverrideAttribute{"action_source_type"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

}  // namespace Game::Signals
