#pragma once

#include "core/uid.h"
#include "core/values/objects.h"

// Parts of the screens that follow what happens in containers. The signal systems tell all that are bound.

struct IItemAddHandler {
  virtual ~IItemAddHandler() = default;
  virtual void HandleAddingItems(Db::EObjectType type, int count, bool isInventoryOrInbox) = 0;
};

struct IItemRemoveHandler {
  virtual ~IItemRemoveHandler() = default;
  virtual void HandleRemovingItems(Db::EObjectType type, int count, bool isInventory) = 0;
};

// The panel that starts a craft.
struct ICraftStartViewController {
  virtual ~ICraftStartViewController() = default;
  virtual void SetInstantCraftOnly(bool isInstantOnly) = 0;
  // Counts the ingredients anew, after a frame's items were added or removed.
  virtual void UpdateView() = 0;
};

// A container's screen with a button that takes all.
struct ITakeButtonsViewController {
  virtual ~ITakeButtonsViewController() = default;
  // After a frame's items were added or removed, whether or not the screen is shown.
  virtual void InitTakeButtons() = 0;
};

// Looks after the buttons that buy more slots for one container.
struct IExpandContainerHandler {
  virtual ~IExpandContainerHandler() = default;
  virtual Uid ContainerUid() const = 0;
  // After that container has grown.
  virtual void InitExpandButtons() = 0;
};
