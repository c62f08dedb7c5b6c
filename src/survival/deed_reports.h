#pragma once

#include "core/uid.h"
#include "core/values/enemies.h"
#include "core/values/objects.h"

class PlayerActionContext;
class PlayerActionEntity;

// Report a deed of the player, for what it costs and earns. A report goes when its last reader has seen it.
namespace Ecs::PlayerAction {
inline namespace PlayerActionExtensions {

// In every physics step of moving; one deed a second is charged.
PlayerActionEntity* CreateMove(PlayerActionContext& context);
PlayerActionEntity* CreateSwim(PlayerActionContext& context);
// Gives the player what one item of the stack does to him; taking it off the stack is the caller's business.
PlayerActionEntity* CreateConsumeFood(PlayerActionContext& context, Uid itemUid);
// Names the stack that received the loot.
PlayerActionEntity* CreateCollectItem(PlayerActionContext& context, Uid itemUid);
PlayerActionEntity* CreateCraftItem(PlayerActionContext& context, Db::EObjectType itemType);
PlayerActionEntity* CreateHarvest(PlayerActionContext& context, Db::EObjectType resource);
// Sudden: the enemy had no target.
PlayerActionEntity* CreateEnemyKill(PlayerActionContext& context, Db::Ai::EEnemyType enemyType,
                                    bool hasSuddenKill);
PlayerActionEntity* CreateContainerSearch(PlayerActionContext& context);
PlayerActionEntity* CreateCollectContainerItem(PlayerActionContext& context);

}  // namespace PlayerActionExtensions
}  // namespace Ecs::PlayerAction
