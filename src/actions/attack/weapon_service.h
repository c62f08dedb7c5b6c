#pragma once

#include <vector>

#include "actions/hits.h"

namespace Db::Weapons {
struct WeaponVo;
}

namespace Game::Services::Weapon {

// Turns a weapon's figures into shots.
struct IWeaponService {
  virtual ~IWeaponService() = default;
  // One for each pellet, cast from the player's camera; without a camera none strikes anything. The list is
  // the service's own and lasts until the next call.
  virtual const std::vector<::Ecs::Utils::ShotInfo>& CreateShotInfos(const ::Db::Weapons::WeaponVo& weapon,
                                                                     int layerMask) = 0;
  // Rolls once for a critical strike.
  virtual float CalculateCriticalDamage(const ::Db::Weapons::WeaponVo& weapon, float damage) = 0;
};

}  // namespace Game::Services::Weapon
