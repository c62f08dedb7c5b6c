/*
 * Registers the tables that fill the world: containers, drops, object spawns, oases, enemies,
 * locations and their loot.
 */
#include "core/db/registration.h"

#include "core/db/tables/containers.h"
#include "core/db/tables/enemies.h"
#include "core/db/tables/location.h"
#include "core/db/tables/spawn.h"

void Modules::Core::Db::RegisterSpawnTables() {
  using namespace ::Db;
  // The Ai tables sit in a namespace called Impl, the others in Impls. The simple, locked and
  // complex drop tables share a template but are separate types, so each needs its own entry.
  engine::RegisterAssets<
      Container::Impls::InventorySettingsBase, Container::Impls::ChestsBase,
      Container::Impls::GlobalContainerSettingsBase, DropContainer::Impls::SimpleDropContainersBase,
      DropContainer::Impls::LockedDropContainersBase, DropContainer::Impls::ComplexDropContainersBase,
      DropContainer::Impls::AiContainersBase, Spawn::Impls::ObjectSpawnSettingsBase,
      Oasis::Impls::OasisBaseScriptable, Oasis::Impls::OasisSpawnEnemyBase, Ai::Impl::ZombieSettingsBase,
      Ai::Impl::AiHitboxSettingsBase, Ai::Impl::EnemyModelViewBase, Location::Impls::LocationSettingsBase,
      Location::Impls::LootBase, Location::Impls::HouseSettingsBase>();
}
