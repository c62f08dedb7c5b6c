#pragma once

#include "ecs/entity_set.h"

class ContainerItemEntity;

namespace Game::Models::Container {

struct ITakeItemsHandler {
  virtual ~ITakeItemsHandler() = default;
  // How many slots the stacks of a container and of its compartment need, once the latter are poured into the
  // former as far as those have room. Changes no stack.
  virtual int GetTotalItemsCount(ecs::Entities<ContainerItemEntity> itemSet,
                                 ecs::Entities<ContainerItemEntity> innerItemsSet) = 0;
};

}  // namespace Game::Models::Container
