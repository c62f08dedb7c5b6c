#pragma once

#include <optional>
#include <source_location>
#include <string>

#include "core/values/objects.h"
#include "engine/device/routines.h"
#include "scenarios/harness/search.h"

namespace ecs {
class Entity;
}

// The checks of cases. They read what the player would see, and the state behind it.
namespace Tests::Playable::Gameplay::GameplayAssert {

// --- waits for the player's entity in the Game context; there must be exactly one

engine::Routine PlayerExists(std::string conditionName);
engine::Routine PlayerDead(std::string conditionName);
engine::Routine AssertPlayerHealth(float health);
engine::Routine AssertPlayerHunger(float hunger);
engine::Routine AssertPlayerThirst(float thirst);
// Also holds when he is gone already.
engine::Routine PlayerDestroyed(float timeout);

// --- these wait for their view, and then check once

engine::Routine InventoryCellIsEmpty(int cellIndex);
engine::Routine InventoryHasItem(int cellIndex, Db::EObjectType type, int count);
engine::Routine DropContainerHasItem(int cellIndex, Db::EObjectType type, int count);
engine::Routine EquipmentHasItem(Db::EObjectType type);
// A frame passes after these two.
engine::Routine AssetInventorySlots(int expectedSlotCount);
engine::Routine AssetChestSlots(int expectedSlotCount);
engine::Routine AssertGameLog();
// Of the open station, from 0. Without a count any will do.
engine::Routine CraftSlotHasItem(int slotIndex, Db::EObjectType type, bool isInProcessing,
                                 std::optional<int> count = std::nullopt);
engine::Routine CraftSlotEmpty(int slotIndex);
engine::Routine CanTakeItemFromCraftSlot(int slotIndex);

// --- at once

// Whether the view shows a cell that buys one more slot.
void AssertExpand(Plugins::UITest::ComponentKind view, bool expected, std::source_location here);
template <class TView>
void AssertExpand(bool expected, std::source_location here = std::source_location::current()) {
  AssertExpand(Plugins::UITest::ComponentKind::Of<TView>(), expected, here);
}

void EntityHasComponent(const ecs::Entity& entity, types::TypeToken component);
void EntityDoesNotHaveComponent(const ecs::Entity& entity, types::TypeToken component);
template <class TComponent>
void EntityHasComponent(const ecs::Entity& entity) {
  EntityHasComponent(entity, types::TypeOf<TComponent>());
}
template <class TComponent>
void EntityDoesNotHaveComponent(const ecs::Entity& entity) {
  EntityDoesNotHaveComponent(entity, types::TypeOf<TComponent>());
}

}  // namespace Tests::Playable::Gameplay::GameplayAssert

namespace Tests::Playable::Gameplay::Utils::EcsAssertions {

// Of the entities alone: no window needs to be open.
void AssertInventoryHasItem(int index, Db::EObjectType type, int count,
                            std::source_location here = std::source_location::current());

}  // namespace Tests::Playable::Gameplay::Utils::EcsAssertions
