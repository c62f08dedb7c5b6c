/*
 * Keeps track of which item view hangs at which place of the player's character. ItemsContainer
 * turns its list into a map of places, ItemHandler pairs each place with the view attached there,
 * and ItemInHandHandler decides when the hands change their item. Both SetItemContainer and
 * SetItemService have to be called before anything is equipped.
 */
#include "presentation/player/item_handlers.h"

#include "core/generated/object_type_component.h"
#include "game_model/generated/game_entity.h"
#include "inject/container.h"
#include "presentation/player/item_in_hand.h"
#include "presentation/player/registration.h"

namespace Ecs::Views::Linkable::Impl::Player::EquipItem {
namespace {

class ItemHandler final : public Implements<IItemHandler> {
 public:
  void SetItemContainer(const IItemsContainer& container) override {
    // Drops the places of an earlier container together with the views noted there.
    itemPlaces_.clear();
    for (const auto& [place, transform] : container.GetItemPlacesDict())
      itemPlaces_[place].container = transform;
  }

  void HandleAttachItem(ItemInHand& item, EItemPlace place) override {
    Place& holder = At(place);
    // Replaces the view noted before, which stays where it is in the scene.
    holder.item = &item;
    item.SetParent(*holder.container);
  }

  ItemInHand* GetAttachedItem(EItemPlace place) const override {
    const auto found = itemPlaces_.find(place);
    return found == itemPlaces_.end() ? nullptr : found->second.item.Get();
  }

  void HandleDetachItem(EItemPlace place) override { At(place).item = nullptr; }

 private:
  struct Place {
    engine::Handle<engine::SceneObject> container;
    engine::Handle<ItemInHand> item;
  };

  // Uses find, since operator[] would quietly add an unknown place with no container.
  Place& At(EItemPlace place) {
    const auto found = itemPlaces_.find(place);
    if (found == itemPlaces_.end()) {
      throw types::KeyNotFoundError("[ItemHandler] There is no place " + types::EnumName(place));
    }
    return found->second;
  }

  std::map<EItemPlace, Place> itemPlaces_;
};

class ItemInHandHandler final : public Implements<IItemInHandHandler> {
 public:
  void SetItemService(IItemHandler& itemHandler) override { itemHandler_ = &itemHandler; }

  void HandleEquip(ItemInHand& item) override {
    if (const ItemInHand* const held = Items().GetAttachedItem(EItemPlace::Hands)) {
      // Compares the held view's own type with the object type of the new item's entity. On a
      // match the new view is not attached.
      if (held->type == item.Entity()->objectType().Value) return;
      HandleDisarm();
    }
    Items().HandleAttachItem(item, EItemPlace::Hands);
  }

  void HandleDisarm() override { Items().HandleDetachItem(EItemPlace::Hands); }

 private:
  IItemHandler& Items() const {
    if (!itemHandler_) throw types::InvalidOperationError("[ItemInHandHandler] The player has no view");
    return *itemHandler_;
  }

  IItemHandler* itemHandler_ = nullptr;
};

}  // namespace

IItemsContainer::Places ItemsContainer::GetItemPlacesDict() const {
  Places places;
  for (const ItemPlace& place : ItemPlaces) {
    // emplace keeps the first entry and returns false for a repeated key, so a second Hands entry
    // throws here.
    if (!places.emplace(place.itemPlace, place.Transform).second) {
      throw types::ArgumentError("[ItemsContainer] The place " + types::EnumName(place.itemPlace) +
                                 " is listed twice");
    }
  }
  return places;
}

}  // namespace Ecs::Views::Linkable::Impl::Player::EquipItem

void Modules::Presentation::Player::BindItemHandlers(inject::Container& container) {
  using namespace Ecs::Views::Linkable::Impl::Player::EquipItem;
  container.BindInterfaces<ItemInHandHandler>().Single();
  container.BindInterfaces<ItemHandler>().Single();
}
