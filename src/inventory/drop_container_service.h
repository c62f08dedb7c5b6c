#pragma once

#include <vector>

#include "core/uid.h"
#include "core/values/containers.h"
#include "core/values/objects.h"

class ContainerEntity;
class GameEntity;

namespace Db::DropContainer {
struct ADropContainerVo;
struct ComplexDropContainerVo;
}  // namespace Db::DropContainer

namespace Game::Models::Container {

// A stack, described. Rolling loot fills in kind, count and container.
struct ItemData {
  ::Uid Uid{};
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  int Count = 0;
  ::Uid ContainerUid{};
  int Capacity = 0;
  int Index = 0;
  ::Uid OwnerUid{};
};

struct DropContainerContent {
  ::Db::DropContainer::EDropContainerType Type = ::Db::DropContainer::EDropContainerType::Simple;
  int UnlockCoinPrice = 0;
  int UnlockKeysAmount = 0;
  std::vector<ItemData> Items = {};
};

// Sets up the lootable objects of the world. Each is a Game entity and a Container entity with one Uid.
// Rolled items are not in it yet: the caller asks for each to be added.
struct IDropContainerService {
  virtual ~IDropContainerService() = default;

  // An error when the record asks for rolls and gives nothing a chance.
  virtual DropContainerContent GenerateItemsForDropContainer(
      Uid containerUid, const ::Db::DropContainer::ADropContainerVo& settings) = 0;
  virtual DropContainerContent GenerateItemsForInnerContainer(
      Uid innerContainerUid, const ::Db::DropContainer::ComplexDropContainerVo& settings) = 0;
  virtual ContainerEntity* CreateContainer(const GameEntity& gameContainer) = 0;
  // Locked.
  virtual ContainerEntity* CreateInnerContainer(const ContainerEntity& mainContainer) = 0;
  // Gives it its type, and locks it when that is Locked.
  virtual void InitGameContainerWithContent(GameEntity& gameContainer,
                                            const DropContainerContent& content) = 0;
  // Gives it its price.
  virtual void InitInnerContainerWithContent(ContainerEntity& innerContainer,
                                             const DropContainerContent& content) = 0;
};

}  // namespace Game::Models::Container
