#pragma once

#include "core/values/objects.h"
#include "inject/factory.h"
#include "types/interfaces.h"

class ContainerItemEntity;

namespace Db::Objects::Vo {
struct ObjectSettingVo;
}

namespace Game::Models::Container {

// Create makes a stack that lies nowhere yet: its count, container, slot and limit are up to the caller. A
// kind without settings, or one that cannot be carried, is an error and leaves nothing behind.
struct IContainerItemFactory : Implements<inject::IFactory<ContainerItemEntity*, ::Db::EObjectType>> {
  // Gives a stack that has its ObjectType what the tables say of its kind, all but the present durability.
  // Once for each stack: Create does it, and so does the load for those that it restores.
  virtual void InitializeEntity(ContainerItemEntity& entity,
                                const ::Db::Objects::Vo::ObjectSettingVo& settings) = 0;
};

}  // namespace Game::Models::Container
