#pragma once

#include "core/uid.h"
#include "core/values/objects.h"

namespace Game::Ui::Container {

// What a slot of a container's screen shows.
struct IItemSlot {
  virtual ~IItemSlot() = default;
  // Of the stack; Uid::Empty, and the kind None, for an empty slot.
  virtual Uid EntityUid() const = 0;
  virtual ::Db::EObjectType ObjectType() const = 0;
  virtual int Count() const = 0;
};

struct IItemSlotGetter {
  virtual ~IItemSlotGetter() = default;
  // The selected one, or null.
  virtual const IItemSlot* ItemSlot() const = 0;
};

}  // namespace Game::Ui::Container
