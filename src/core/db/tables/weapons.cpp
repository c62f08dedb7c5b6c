/*
 * Searches the weapon and rig lists by object type. Get treats a missing weapon as an error, while
 * IsWeapon answers false and TryGet null.
 */
#include "core/db/tables/weapons.h"

#include "core/db/find.h"

namespace Db {

const Weapons::WeaponVo& Weapons::Impls::WeaponBase::Get(EObjectType type) const {
  return Db::Get(weapons, &WeaponVo::type, type, "[WeaponBase] Cannot find weapon with type: ");
}

bool Weapons::Impls::WeaponBase::IsWeapon(EObjectType type) const {
  return Find(weapons, &WeaponVo::type, type);
}

const Player::RigVo* Player::Impls::RigSettingsBase::TryGet(EObjectType weapon) const {
  return Find(rigs, &RigVo::objectType, weapon);
}

}  // namespace Db
