#pragma once

#include <string>
#include <vector>

#include "core/values/containers.h"
#include "core/values/enemies.h"
#include "core/values/objects.h"
#include "types/field_limits.h"
#include "types/interfaces.h"
#include "types/record.h"

// What can be found in the containers of the world.
namespace Db::DropContainer {

struct ResourceInDropContainer {
  // None leaves a slot empty.
  EObjectType objectType = EObjectType::None;
  float chanceToFind = 0;
  int minCount = 0;
  // One more than is ever found, unless it equals the least.
  int maxCount = 0;

  float Weight() const { return chanceToFind; }

  RECORD(ResourceInDropContainer, (objectType, types::Required{}), (chanceToFind), (minCount), (maxCount))
};

struct ADropContainerVo {
  virtual ~ADropContainerVo() = default;
  virtual EDropContainerType ContainerType() const = 0;

  ::Game::Models::Location::EContainerID id{};
  std::string name;
  // The game itself does not read this.
  float interactRange = 0;
  float inspectionTimeS = 0;
  // How often something is drawn from the resources.
  int capacity = 0;
  std::vector<ResourceInDropContainer> resources;

  RECORD(ADropContainerVo, (id), (name), (interactRange), (inspectionTimeS),
         (capacity, types::Within{0, 100}), (resources, types::NotEmpty{}))
};

struct SimpleDropContainerVo final : ADropContainerVo {
  EDropContainerType ContainerType() const override { return EDropContainerType::Simple; }

  RECORD_EXTENDS(SimpleDropContainerVo, ADropContainerVo)
};

// Opens with keys.
struct LockedDropContainerVo final : ADropContainerVo {
  int unlockKeysAmount = 0;

  EDropContainerType ContainerType() const override { return EDropContainerType::Locked; }

  RECORD_EXTENDS(LockedDropContainerVo, ADropContainerVo, (unlockKeysAmount))
};

// Has a locked compartment with a content of its own.
struct ComplexDropContainerVo final : ADropContainerVo {
  std::vector<ResourceInDropContainer> lockedResources;
  int unlockCoinsPrice = 0;
  int lockedCapacity = 0;

  EDropContainerType ContainerType() const override { return EDropContainerType::Complex; }

  RECORD_EXTENDS(ComplexDropContainerVo, ADropContainerVo, (lockedResources, types::NotEmpty{}),
                 (unlockCoinsPrice), (lockedCapacity, types::Within{0, 100}))
};

template <class Record>
struct IDropContainersBase {
  virtual ~IDropContainersBase() = default;
  virtual const std::vector<Record>& DropContainers() const = 0;
  // Null when there is none.
  virtual const Record* TryGetByID(::Game::Models::Location::EContainerID id) const = 0;
};

struct ISimpleDropContainersBase : Implements<IDropContainersBase<SimpleDropContainerVo>> {};
struct ILockedDropContainersBase : Implements<IDropContainersBase<LockedDropContainerVo>> {};
struct IComplexDropContainersBase : Implements<IDropContainersBase<ComplexDropContainerVo>> {};

// What enemies leave behind.
struct IAiContainersBase {
  virtual ~IAiContainersBase() = default;
  // Null for an enemy that leaves nothing.
  virtual const SimpleDropContainerVo* Get(Ai::EEnemyType type) const = 0;
};

}  // namespace Db::DropContainer
