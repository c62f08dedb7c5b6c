#pragma once

#include "core/uid.h"
#include "types/enums.h"

namespace Game::Models::Container {

ENUM(AddItemError, (NoFreeSlots, 0))

// What came of adding items to a container. Counts as failed until it is told otherwise.
struct AddItemResponse {
  using ErrorType = AddItemError;

  bool Success = false;
  ErrorType Error = ErrorType::NoFreeSlots;
  // The stack made or filled last.
  Uid CreateOrUpdateItemUid;

  void Fail(ErrorType error) {
    Success = false;
    Error = error;
  }
};

}  // namespace Game::Models::Container
