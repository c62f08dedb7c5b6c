#include "core/db/tables/register.h"

#include "core/db/tables/containers.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/enemies.h"
#include "core/db/tables/equipment_buffs.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/products.h"
#include "core/db/tables/spawn.h"
#include "core/db/tables/weapons.h"

namespace Db {
namespace {

template <class... Table>
void Register() {
  (engine::RegisterAsset<Table>(), ...);
}

}  // namespace

void RegisterTables() {
  Register<Objects::Impls::ObjectsSettingBase, Objects::Impls::ObjectBase,
           Objects::Impls::LootReplacementBase, Objects::Impls::ToolForHarvestBase,
           Weapons::Impls::WeaponBase, Player::Impls::RigSettingsBase, Receipts::Impls::ReceiptsBase,
           Receipts::Impls::DefaultItemsBase, Building::Impls::FastBuildingBase,
           Constructions::Impls::DefaultStructureBase, ::Purchase::Db::Impls::InAppDatabase,
           Equipment::Impls::EquipmentBuffsSettingsBase>();
  Register<Container::Impls::InventorySettingsBase, Container::Impls::ChestsBase,
           Container::Impls::GlobalContainerSettingsBase, DropContainer::Impls::SimpleDropContainersBase,
           DropContainer::Impls::LockedDropContainersBase, DropContainer::Impls::ComplexDropContainersBase,
           DropContainer::Impls::AiContainersBase>();
  Register<Spawn::Impls::ObjectSpawnSettingsBase, Oasis::Impls::OasisBaseScriptable,
           Oasis::Impls::OasisSpawnEnemyBase>();
  Register<Ai::Impl::ZombieSettingsBase, Ai::Impl::AiHitboxSettingsBase, Ai::Impl::EnemyModelViewBase>();
}

}  // namespace Db
