/*
 * Registers the tables about items: objects, weapons, crafting, buildings, purchases and equipment
 * buffs.
 */
#include "core/db/registration.h"

#include "core/db/tables/constructions.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/equipment_buffs.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/products.h"
#include "core/db/tables/weapons.h"

void Modules::Core::Db::RegisterItemTables() {
  using namespace ::Db;
  // The using line above needs its leading colons, since plain Db inside this function means
  // Modules::Core::Db. The purchase table lives outside ::Db and is therefore spelled in full.
  engine::RegisterAssets<
      Objects::Impls::ObjectsSettingBase, Objects::Impls::ObjectBase, Objects::Impls::LootReplacementBase,
      Objects::Impls::ToolForHarvestBase, Weapons::Impls::WeaponBase, Player::Impls::RigSettingsBase,
      Receipts::Impls::ReceiptsBase, Receipts::Impls::DefaultItemsBase, Building::Impls::FastBuildingBase,
      Constructions::Impls::ConstructionsBase, Constructions::Impls::DefaultStructureBase,
      ::Purchase::Db::Impls::InAppDatabase, Equipment::Impls::EquipmentBuffsSettingsBase>();
}
