/*
 * Gives fixed numbers to the player's actions, attributes and skills, to the anti-aliasing levels
 * and to the kinds of reward.
 */
#pragma once

#include "types/enums.h"

namespace Db::Player {

ENUM(EPlayerAction, (None, 0), (Move, 1), (ScientificJournal, 2), (SurvivorNotes, 3), (FoodAndDrink, 4),
     (CollectItem, 5), (CollectContainerItem, 6), (ContainerSearch, 7), (Craft, 8), (Harvest, 9),
     (EnemyKill, 10), (Swim, 11))

}  // namespace Db::Player

namespace Db::Player::Attributes {

ENUM(EPlayerAttribute, (Health, 0), (Hunger, 1), (Thirst, 2), (Stamina, 3), (Vitality, 4))

}  // namespace Db::Player::Attributes

namespace Db::Player::Skill {

// Stamina and Vitality are 1 and 2 here but 3 and 4 in EPlayerAttribute, so a cast between the two
// does not keep the meaning.
ENUM(ESkillName, (Strength, 0), (Stamina, 1), (Vitality, 2), (Stealth, 3))

}  // namespace Db::Player::Skill

namespace Db::InGameSettings {

// The number is the factor in the name, with 0 for off, so the values are not consecutive.
ENUM(EAntiAliasingType, (AntiAliasingOff, 0), (AntiAliasing2X, 2), (AntiAliasing4X, 4), (AntiAliasing8X, 8))

}  // namespace Db::InGameSettings

namespace Db::Reward {

ENUM(ERewardType, (Coins, 0), (Experience, 1), (Gasoline, 2), (Object, 3), (DiaryPoints, 4))

}  // namespace Db::Reward
