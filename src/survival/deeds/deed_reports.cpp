/*
 * Creates the reports of what the player did, one new entity for each deed. A report carries two
 * components: one of its own kind, with details if there are any, and a PlayerAction value that
 * all kinds share. Systems can thus wait for a single kind or for any deed at all, so both
 * components must be added together.
 */
#include "survival/deed_reports.h"

#include "survival/generated/player_action_context.h"

using Db::Player::EPlayerAction;

namespace Ecs::PlayerAction {
inline namespace PlayerActionExtensions {

PlayerActionEntity* CreateMove(PlayerActionContext& context) {
  PlayerActionEntity* const report = context.CreateEntity();
  // A plain mark is enough where the deed has no details; the cost is found through the shared
  // value.
  report->isMove(true);
  report->AddPlayerAction(EPlayerAction::Move);
  return report;
}

PlayerActionEntity* CreateSwim(PlayerActionContext& context) {
  PlayerActionEntity* const report = context.CreateEntity();
  report->isSwim(true);
  report->AddPlayerAction(EPlayerAction::Swim);
  return report;
}

PlayerActionEntity* CreateConsumeFood(PlayerActionContext& context, Uid itemUid) {
  PlayerActionEntity* const report = context.CreateEntity();
  // Holds the uid and not the type, so the stack must still be there when ConsumeItemSystem looks
  // it up.
  report->AddConsumeFood(itemUid);
  report->AddPlayerAction(EPlayerAction::FoodAndDrink);
  return report;
}

PlayerActionEntity* CreateCollectItem(PlayerActionContext& context, Uid itemUid) {
  PlayerActionEntity* const report = context.CreateEntity();
  report->AddCollectItem(itemUid);
  report->AddPlayerAction(EPlayerAction::CollectItem);
  return report;
}

PlayerActionEntity* CreateCraftItem(PlayerActionContext& context, Db::EObjectType itemType) {
  PlayerActionEntity* const report = context.CreateEntity();
  report->AddCraftItem(itemType);
  report->AddPlayerAction(EPlayerAction::Craft);
  return report;
}

PlayerActionEntity* CreateHarvest(PlayerActionContext& context, Db::EObjectType resource) {
  PlayerActionEntity* const report = context.CreateEntity();
  report->AddHarvest(resource);
  report->AddPlayerAction(EPlayerAction::Harvest);
  return report;
}

PlayerActionEntity* CreateEnemyKill(PlayerActionContext& context, Db::Ai::EEnemyType enemyType,
                                    bool hasSuddenKill) {
  PlayerActionEntity* const report = context.CreateEntity();
  // The second value decides which of two amounts of experience the kill earns.
  report->AddEnemyKill(enemyType, hasSuddenKill);
  report->AddPlayerAction(EPlayerAction::EnemyKill);
  return report;
}

PlayerActionEntity* CreateContainerSearch(PlayerActionContext& context) {
  PlayerActionEntity* const report = context.CreateEntity();
  report->isContainerSearch(true);
  report->AddPlayerAction(EPlayerAction::ContainerSearch);
  return report;
}

PlayerActionEntity* CreateCollectContainerItem(PlayerActionContext& context) {
  PlayerActionEntity* const report = context.CreateEntity();
  // Has no system of its own kind among the deed systems; the shared value brings it to the one
  // that charges stamina.
  report->isCollectContainerItem(true);
  report->AddPlayerAction(EPlayerAction::CollectContainerItem);
  return report;
}

}  // namespace PlayerActionExtensions
}  // namespace Ecs::PlayerAction
