#pragma once

#include "core/values/objects.h"

class ContainerItemEntity;

namespace Game::Models::Container {

struct IContainerItemService {
  virtual ~IContainerItemService() = default;
  // Looks in the inventory, then in the storages of the stations. Null when there is none.
  virtual ContainerItemEntity* GetFirstItemFromInventoryOrChests(::Db::EObjectType objectType) const = 0;
};

}  // namespace Game::Models::Container
