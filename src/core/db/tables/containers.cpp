/*
 * Checks slot counts of the inventory and chest tables and looks up containers by chest or enemy
 * type.
 */
#include "core/db/tables/containers.h"

namespace Db {
namespace {

// A screen makes a cell for each.
void CheckSlots(const Container::ContainerSettings& settings) {
  constexpr int MostSlots = 200;
  for (const int slots : {settings.StartCapacity, settings.MaxSlotsForAd}) {
    // Each figure is checked by itself, not their sum: 200 passes, while 201 throws "A container
    // has 0 to 200 slots, not 201".
    if (slots < 0 || slots > MostSlots)
      throw types::Error(types::Format("A container has 0 to {0} slots, not {1}", MostSlots, slots));
  }
}

}  // namespace

void Container::Impls::InventorySettingsBase::OnLoaded() {
  // Settings is optional, so an absent one is skipped here instead of being dereferenced.
  if (Settings) CheckSlots(*Settings);
}

void Container::Impls::ChestsBase::OnLoaded() {
  // The first chest out of range throws, which ends the check for the rest.
  for (const ChestVo& chest : Chests) CheckSlots(chest.Settings);
}

const Container::ContainerSettings& Container::Impls::ChestsBase::GetSettingsByType(EObjectType type) const {
  return Get(Chests, &ChestVo::Type, type, "[ChestBase] No settings for chest: ").Settings;
}

const DropContainer::SimpleDropContainerVo* DropContainer::Impls::AiContainersBase::Get(
    Ai::EEnemyType type) const {
  const AiContainerVo* found = Find(containers, &AiContainerVo::enemyType, type);
  // An enemy without a container gives null, so found must be tested before its member's address
  // is taken.
  return found ? &found->container : nullptr;
}

}  // namespace Db
