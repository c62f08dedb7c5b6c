#pragma once

#include <map>
#include <vector>

#include "engine/objects/scene_object.h"
#include "inject/service.h"

// Which item's view hangs on the player's character, and where.
namespace Ecs::Views::Linkable::Impl::Player::EquipItem {

class ItemInHand;

ENUM(EItemPlace, (Hands, 0))

struct IItemsContainer {
  using Places = std::map<EItemPlace, engine::Handle<engine::SceneObject>>;

  virtual ~IItemsContainer() = default;
  // An ArgumentError when a place is listed twice.
  virtual Places GetItemPlacesDict() const = 0;
};

struct ItemPlace {
  EItemPlace itemPlace = EItemPlace::Hands;
  engine::Handle<engine::SceneObject> Transform;

  RECORD(ItemPlace, (itemPlace), (Transform))
};

// Lists the places of a character that can hold an item.
class ItemsContainer final : public Extends<engine::Component, IItemsContainer> {
 public:
  std::vector<ItemPlace> ItemPlaces;

  Places GetItemPlacesDict() const override;

  RECORD(ItemsContainer, (ItemPlaces))
};

// Attaching and detaching at a place that the character lacks is a KeyNotFoundError.
struct IItemHandler {
  virtual ~IItemHandler() = default;
  // All places are free then.
  virtual void SetItemContainer(const IItemsContainer& container) = 0;
  virtual void HandleAttachItem(ItemInHand& item, EItemPlace place) = 0;
  // Null when there is none.
  virtual ItemInHand* GetAttachedItem(EItemPlace place) const = 0;
  // Only forgets the view: that goes with its entity.
  virtual void HandleDetachItem(EItemPlace place) = 0;
};

struct IItemInHandHandler {
  virtual ~IItemInHandHandler() = default;
  // Before any of the others.
  virtual void SetItemService(IItemHandler& itemHandler) = 0;
  // Puts a linked view into the hands, unless they hold one of its kind already.
  virtual void HandleEquip(ItemInHand& item) = 0;
  virtual void HandleDisarm() = 0;
};

}  // namespace Ecs::Views::Linkable::Impl::Player::EquipItem
