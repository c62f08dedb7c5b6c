/*
 * Two data assets, each a list filled through RECORD and searched by object type behind its
 * interface. Results refer to list entries, so changing a vector can invalidate them.
 */
#pragma once

#include "core/db/items/weapons.h"
#include "core/db/player/rig_settings.h"

namespace Db::Weapons::Impls {

struct WeaponBase final : Extends<engine::DataAsset, IWeaponBase> {
  std::vector<WeaponVo> weapons;

  const WeaponVo& Get(EObjectType type) const override;
  bool IsWeapon(EObjectType type) const override;

  RECORD(WeaponBase, (weapons))
};

}  // namespace Db::Weapons::Impls

namespace Db::Player::Impls {

struct RigSettingsBase final : Extends<engine::DataAsset, IRigSettingsBase> {
  std::vector<RigVo> rigs;

  const RigVo* TryGet(EObjectType weapon) const override;

  RECORD(RigSettingsBase, (rigs))
};

}  // namespace Db::Player::Impls
