/*
 * Names the kinds of surface, sound, effect, icon, log line, notification and marker, with a
 * number written out beside each name. Because no number depends on its position in the list, a
 * member can be inserted or moved without renumbering the others.
 */
#pragma once

#include "types/enums.h"

namespace Db {

ENUM(ESurfaceType, (Ground, 0), (Stone, 1), (Sand, 2), (Water, 3), (Wood, 4))

}  // namespace Db

namespace Db::Sound {

ENUM(ESoundFxType, (None, 0), (ShotDesertEagle, 1), (ShotAk47, 2), (HitBaseballBat, 3), (Thump, 4),
     (ThumpSoft, 5), (DoorOpen, 6), (DoorClose, 7), (ContainerInspect, 8), (ContainerOpen, 9), (TreeChop, 10),
     (StoneMining, 11))

}  // namespace Db::Sound

namespace Db::Icons {

// Apart from None, each member is a single bit, so several can be held in one integer and still be
// told apart: Loot with Door is 1 + 512 = 513. The next member needs the next free bit, 2048; a
// value such as 1025 would read as Loot with NoiseSource.
ENUM(InteractType, (None, 0), (Loot, 1), (Resource, 2), (Station, 4), (Placement, 8), (Usable, 16),
     (Weapon, 32), (PlacedObject, 64), (Note, 128), (Balloon, 256), (Door, 512), (NoiseSource, 1024))

}  // namespace Db::Icons

namespace Db::Fx::Impl {

ENUM(FxType, (None, 0), (WoodHit, 1), (StoneHit, 2), (ConcreteHit, 3), (DirtHit, 4), (MetalHit, 5),
     (SandHit, 6), (SoftBodyHit, 7), (GreensHit, 8), (AttackImpactMedium, 9), (AttackImpactBig, 10),
     (ProjectileMedium, 11))

}  // namespace Db::Fx::Impl

namespace Db::GameLog {

ENUM(GameLogType, (AddItemToContainer, 0), (RemoveItemFromContainer, 1), (FailAddItem, 2), (ToolRequired, 3),
     (ExpandInventory, 4), (BalloonNoFuel, 5), (DealDamage, 6))

}  // namespace Db::GameLog

namespace Db::GameNotification {

ENUM(EGameNotificationType, (EnterLocation, 0))

}  // namespace Db::GameNotification

namespace Db::Marker {

ENUM(EMarkerType, (Circle, 0), (Distance, 1), (Exclamation, 2))

ENUM(EMarkerApplyType, (ApplyToAllObjects, 0), (ApplyToNearestObjects, 1))

}  // namespace Db::Marker
