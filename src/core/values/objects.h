/*
 * Gives fixed numbers to the kinds of objects and to the groups, equipment slots, stations,
 * attacks, hands and structure parts that go with them.
 */
#pragma once

#include "types/enums.h"

namespace Db {

// Runs from 0 to 79 without a gap. A name that other enums share has its own number in each:
// Bonfire is 16 here but 2 in StationType, so a cast between them gives a wrong member.
ENUM(EObjectType, (None, 0), (Plank, 1), (StoneBoulder, 2), (Tree, 3), (Wood, 4), (Stone, 5), (Gasoline, 6),
     (Axe, 7), (Pickaxe, 8), (WoodenFloor, 9), (WoodenWall, 10), (Apple, 11), (BottleOfWater, 12),
     (FriedChicken, 13), (Balloon, 14), (DropContainer, 15), (Bonfire, 16), (Cactus, 17), (Coal, 18),
     (Workbench, 19), (Furnace, 20), (Ore, 21), (Fiber, 22), (Nail, 23), (MetalBar, 24), (Plant, 25),
     (Bone, 26), (Smithy, 27), (Anvil, 28), (Bucket, 29), (Brazier, 30), (BlacksmithTongs, 31), (Grill, 32),
     (WaterTank, 33), (Bandage, 34), (SmallStorage, 35), (IngotMold, 36), (Coin, 37), (Smelter, 38),
     (Rope, 39), (Chest, 40), (Flint, 41), (GoldBoulder, 42), (GoldBar, 43), (OreBoulderComposite, 44),
     (CoalBoulderComposite, 45), (GoldBoulderComposite, 46), (OreMineral, 47), (CoalMineral, 48),
     (GoldMineral, 49), (Window, 50), (WoodenFence, 51), (RopeFence, 52), (LatticeFoundation, 53),
     (Stairs, 54), (LatticeWall, 55), (LeafWall, 56), (SleepingBag, 57), (RadioTablet, 58), (HalfWall, 59),
     (IronHatchet, 60), (ImprovedFurnace, 61), (WoodenSpear, 62), (FightingAxe, 63), (DesertEagle, 64),
     (Shotgun, 65), (Ak47, 66), (StoneSpear, 67), (Claws, 68), (FlyingBox, 69), (Note, 70), (Door, 71),
     (DropContainerKey, 72), (ExperienceBook, 73), (FootballHelmet, 74), (BaseballBat, 75), (Pants, 76),
     (Windbreaker, 77), (RedShirt, 78), (Sneakers, 79))

}  // namespace Db

namespace Db::Objects {

// Neither 0 nor 2 is a member, so a zeroed value has no name and a loop over the numbers would
// meet a gap.
ENUM(ObjectGroupType, (Item, 1), (Resource, 3), (Consumable, 4), (Structure, 5), (Container, 6), (Station, 7),
     (Tool, 8))

ENUM(EEquipmentType, (None, 0), (Weapon, 1), (Head, 2), (Underwear, 3), (Outerwear, 4), (Back, 5), (Pants, 6),
     (Boots, 7))

}  // namespace Db::Objects

namespace Db::Stations {

// The number 9 is left out: Balloon is 8 and ImprovedFurnace is 10.
ENUM(StationType, (None, 0), (Regular, 1), (Bonfire, 2), (Workbench, 3), (Furnace, 4), (Smithy, 5),
     (Smelter, 6), (Chest, 7), (Balloon, 8), (ImprovedFurnace, 10), (FastBuilding, 11))

}  // namespace Db::Stations

namespace Db::Weapons {

ENUM(EWeaponAttackType, (Melee, 0), (Range, 1))

}  // namespace Db::Weapons

namespace Db::Player {

// Each member is a bit of its own, so several fit into one value: RightHand and GrabLeft together
// are 1 | 8 = 9, which has no name itself.
ENUM(ERigHandsType, (RightHand, 1), (LeftHand, 2), (GrabRight, 4), (GrabLeft, 8))

}  // namespace Db::Player

namespace Db::Building {

// A zeroed value reads as Basement, since there is no None.
ENUM(EPrimitiveStructureType, (Basement, 0), (Wall, 1), (Stair, 2), (Roof, 3))

}  // namespace Db::Building
