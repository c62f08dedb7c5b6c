#pragma once

#include "core/uid.h"

// Shows how far the search of a container has come.
struct IInspectionController {
  virtual ~IInspectionController() = default;
  // Takes the Uid of a Game entity that has an InspectionTime.
  virtual void Show(Uid targetUid) = 0;
  virtual void Hide() = 0;
};
