#pragma once

#include <vector>

#include "core/values/containers.h"
#include "core/values/enemies.h"
#include "core/values/objects.h"
#include "core/values/place_kinds.h"
#include "crafting/door_lock_model.h"
#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "presentation/linkable.h"

// What authors put on the objects of a location to say where things belong.
namespace Game::Location {

// Where a container of a house may stand.
class AContainerPlace : public engine::Component {
 public:
  Models::Location::EContainerRarity containerRarityTag{};

  virtual ::Db::DropContainer::EDropContainerType ContainerType() const = 0;

  RECORD(AContainerPlace, (containerRarityTag))
};

class ComplexContainerPlace final : public AContainerPlace {
 public:
  ::Db::DropContainer::EDropContainerType ContainerType() const override {
    return ::Db::DropContainer::EDropContainerType::Complex;
  }
};

class LockedContainerPlace final : public AContainerPlace {
 public:
  ::Db::DropContainer::EDropContainerType ContainerType() const override {
    return ::Db::DropContainer::EDropContainerType::Locked;
  }
};

class HousePlace final : public engine::Component {
 public:
  Models::Location::EHouseType houseType{};

  RECORD(HousePlace, (houseType))
};

class LocationResourcePlace final : public engine::Component {
 public:
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;

  types::Vector3 Position() const { return object().position(); }

  RECORD(LocationResourcePlace, (ObjectType))
};

class LootPlace final : public engine::Component {
 public:
  Models::Location::EResourceType resourceType{};

  types::Vector3 Position() const { return object().position(); }
  types::Quaternion Rotation() const { return object().rotation(); }

  RECORD(LootPlace, (resourceType))
};

struct HouseWithContainers {
  engine::Handle<HousePlace> housePlace;
  std::vector<engine::Handle<AContainerPlace>> containerPlaces;

  RECORD(HouseWithContainers, (housePlace, types::Required{}), (containerPlaces))
};

// The two kinds of place whose view stands in the scene. Saved games know them by their index: it is unique
// among the places of its kind, and never changes.

struct DoorPlace {
  int index = 0;
  engine::Handle<::Ecs::Views::Linkable::ILinkable> doorView;
  // One for each slot of its lock; a door without any is never locked.
  std::vector<Models::Doors::DoorLockObjectsVo> lockObjects = {};

  RECORD(DoorPlace, (index, types::Required{}), (doorView, types::Required{}), (lockObjects))
};

struct SimpleDropContainerPlace {
  int index = 0;
  Models::Location::EContainerID id{};
  engine::Handle<::Ecs::Views::Linkable::ILinkable> containerView;

  RECORD(SimpleDropContainerPlace, (index), (id), (containerView))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Game::Location

namespace Game::Location::Spawn {

class EnemySpawnPointPlace final : public engine::Component {
 public:
  ::Db::Ai::EEnemyType EnemyType{};

  RECORD(EnemySpawnPointPlace, (EnemyType))
};

// Where the player comes into the world.
class PlayerRespawnPlace final : public engine::Component {};

}  // namespace Game::Location::Spawn
