#pragma once

#include "core/uid.h"
#include "core/values/objects.h"
#include "inject/factory.h"

class GameEntity;

namespace Game::Utils::Factories {

// Makes the Game entity of a kind of object, without a pose and without a view. Its group in the objects'
// table gives it its shape; durability and the figures of a weapon are added where the tables have them. A
// kind without settings is an error.
struct IGameObjectFactory : Implements<inject::IFactory<GameEntity*, ::Db::EObjectType>> {
  GameEntity* Create(::Db::EObjectType type) override = 0;
  // As one of that group, whatever the table says.
  virtual GameEntity* Create(::Db::EObjectType type, ::Db::Objects::ObjectGroupType expectedGroup) = 0;
  // Under a Uid that the caller has, as the item in the player's hands shares that of its stack.
  virtual GameEntity* Create(::Db::EObjectType type, Uid uid) = 0;
  // Only flagged as a resource: no table is asked.
  virtual GameEntity* CreateResource(::Db::EObjectType type) = 0;
};

}  // namespace Game::Utils::Factories
