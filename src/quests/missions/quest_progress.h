#pragma once

// The game itself does not use this.

#include "persistence/byte_record.h"

// How much of a quest is done. No quest keeps this, and no saved game holds it.
namespace Game::Quests {

struct QuestProgressState : ByteFormatter::AByteRecord<QuestProgressState> {
  int CurrentValue = 0;
  int TotalValue = 0;

  QuestProgressState() = default;
  QuestProgressState(int currentValue, int totalValue) : CurrentValue(currentValue), TotalValue(totalValue) {}

  RECORD(QuestProgressState, (CurrentValue), (TotalValue))
};

struct QuestProgress {
  int CurrentValue = 0;
  int TotalValue = 0;

  // 1 when all is done; not for an empty one.
  float Value() const { return static_cast<float>(CurrentValue) / static_cast<float>(TotalValue); }
  bool Max() const { return CurrentValue >= TotalValue; }
  bool Empty() const { return TotalValue == 0; }
  int RemainValue() const { return TotalValue - CurrentValue; }
  QuestProgressState GetState() const { return {CurrentValue, TotalValue}; }
};

}  // namespace Game::Quests
