#pragma once

#include "core/db/items/objects.h"
#include "core/utils/random/random.h"

namespace Db::Weapons {

struct WeaponVo : Objects::Vo::ObjectVo {
  EWeaponAttackType AttackType{};
  // Of one shot.
  MvUtils::Range Damage;
  float MaxAttackDistance = 0;
  float ReloadTimeSec = 0;
  // Each shot strays from its aim by at most a 150th of this, sideways and up or down.
  float Spread = 0;
  // Shots in one attack.
  int Count = 0;
  float CriticalDamageMultiplier = 0;
  // From 0 to 1.
  float CriticalStrikeProbability = 0;

  RECORD_EXTENDS(WeaponVo, Objects::Vo::ObjectVo, (AttackType), (Damage), (MaxAttackDistance),
                 (ReloadTimeSec), (Spread), (Count), (CriticalDamageMultiplier), (CriticalStrikeProbability))
};

struct IWeaponBase {
  virtual ~IWeaponBase() = default;
  // An error for what is no weapon.
  virtual const WeaponVo& Get(EObjectType type) const = 0;
  virtual bool IsWeapon(EObjectType type) const = 0;
};

}  // namespace Db::Weapons
