#pragma once

#include "types/record.h"

namespace Ecs::Unit::Components {

struct Item;

// An item as a save record holds it.
struct ItemAccessState {
  int Id = 0;
  int Amount = 0;

  Item ToItem() const;

  RECORD(ItemAccessState, (Id), (Amount))
};

struct Item {
  int Id = 0;
  int Amount = 0;

  ItemAccessState GetState() const { return {Id, Amount}; }
};

inline Item ItemAccessState::ToItem() const { return {Id, Amount}; }

}  // namespace Ecs::Unit::Components
