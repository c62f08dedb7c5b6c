#pragma once

#include <span>

#include "core/db/items/receipts.h"
#include "inventory/container_service.h"
#include "inventory/stacks.h"

class ContainerContext;

namespace Game::Models::Craft {

// What the inventory holds, as crafts see it: the items that a waiting removal will take are spent already.
class Ingredients {
 public:
  using List = std::span<const ::Db::Receipts::ItemVo>;

  Ingredients(const ContainerContext& containers, const ContainerItemContext& items,
              ContainerActionContext& requests, Container::IContainerService& service)
      : containers_(containers), items_(items), removals_(requests), service_(service) {}

  bool AreAtHand(List ingredients) const;
  // Only makes the requests.
  void Spend(List ingredients, Container::ItemFromContainerSource reason);

 private:
  const ContainerContext& containers_;
  const ContainerItemContext& items_;
  Container::WaitingRemovals removals_;
  Container::IContainerService& service_;
};

}  // namespace Game::Models::Craft
