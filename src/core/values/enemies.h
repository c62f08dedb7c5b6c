/*
 * Names kinds of enemies, their attacks and the body parts a hit can meet.
 */
#pragma once

#include "types/enums.h"

namespace Db::Ai {

ENUM(EEnemyType, (ZombieSimple, 0), (ZombieSimple2, 1), (ZombieSimple3, 2))

ENUM(EHitboxHitInfo, (None, 0), (Head, 1), (Torso, 2), (Leg, 3), (Hand, 4))

}  // namespace Db::Ai

namespace Db::Ai::Attack {

// Counts from 1, so a zeroed value is no member.
ENUM(EAttackType, (First, 1), (Second, 2))

}  // namespace Db::Ai::Attack
