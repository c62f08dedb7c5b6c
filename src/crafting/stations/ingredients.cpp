/*
 * Checks a list of ingredients against the player's inventory and asks the container service to
 * remove them. The check leaves out what waiting removals have claimed, so items promised to one
 * craft don't count for the next.
 */
#include "crafting/stations/ingredients.h"

#include <algorithm>
#include <cstdint>

#include "inventory/container_entities.h"

namespace Game::Models::Craft {

using ::Db::Receipts::ItemVo;

// Stacks of one type add up: 3 and 4 unclaimed planks cover a need of 7. An empty list is at hand.
bool Ingredients::AreAtHand(List ingredients) const {
  const auto stacks = GetEntitiesWithInContainer(items_, GetInventoryUid(containers_));
  return std::ranges::all_of(ingredients, [&](const ItemVo& ingredient) {
    std::int64_t count = 0;
    for (const ContainerItemEntity* stack : stacks) {
      if (stack->objectType().Value == ingredient.Type) count += removals_.UnclaimedOf(*stack);
    }
    return count >= ingredient.Count;
  });
}

void Ingredients::Spend(List ingredients, Container::ItemFromContainerSource reason) {
  for (const ItemVo& ingredient : ingredients) {
    // The sandbox asks for none, and the player would read "-0 PLANK".
    if (ingredient.Count > 0)
      service_.RemoveItem(ingredient.Type, ingredient.Count, GetInventoryUid(containers_), reason);
  }
}

}  // namespace Game::Models::Craft
