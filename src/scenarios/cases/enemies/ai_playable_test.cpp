/*
 * Swaps the game's tables for test ones, sets enemies down relative to the player and puts a
 * weapon into the player's hands by way of the inventory window. The cases call the Substitute
 * methods from SubstituteResources; creating enemies and Equip come after GameplayUtils::Load,
 * since both need a running game with a player in it.
 */
#include "scenarios/cases/enemies/ai_playable_test.h"

#include "ai/trees/tree_settings_base.h"
#include "core/db/tables/enemies.h"
#include "core/db/tables/weapons.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/position_component.h"
#include "scenarios/doubles/tables.h"
#include "ui/containers/equipment.h"
#include "world/game_entities.h"

namespace Tests::Playable::Gameplay::Ai {

void AAiPlayableTest::SubstituteGame(const char* zombieSettingsPath) {
  // Kept so that a case can work out its expected values from the same settings the enemies were
  // given.
  settings_ =
      SubstituteTable<Db::Ai::IZombieSettingsBase, Db::Ai::Impl::ZombieSettingsBase>(zombieSettingsPath);
  GameplayUtils::MakeTutorialCompleted();
}

void AAiPlayableTest::SubstituteTrees() {
  SubstituteTable<Db::Ai::IAiBTreeSettingsBase, Db::Ai::Impl::AiBTreeSettingsBase>(
      "BaseGameLoop/Ai/TestAiBTreeSettingsBase");
}

void AAiPlayableTest::SubstituteWeapons() {
  SubstituteTable<Db::Weapons::IWeaponBase, Db::Weapons::Impls::WeaponBase>("BaseGameLoop/Ai/TestWeaponBase");
}

void AAiPlayableTest::SubstituteItems(std::vector<Db::Receipts::ItemVo> items) {
  Substitute<Db::Receipts::IDefaultItemsBase, Mock::DefaultItemBase>(std::move(items));
}

GameEntity& AAiPlayableTest::CreateEnemyAt(types::Vector3 position) {
  return *CreateAi(game(), Db::Ai::EEnemyType::ZombieSimple, position);
}

GameEntity& AAiPlayableTest::CreateEnemyAhead(float distance) {
  // A player at (0, 0, 3) looking along (0, 0, 1) with a distance of -2 gets the enemy at (0, 0,
  // 1).
  return CreateEnemyAt(PlayerEntity().position().Value + PlayerEntity().lookDirection().Value * distance);
}

Routine AAiPlayableTest::Equip(Db::EObjectType weapon, float secondsBeforeClosing) {
  co_await GameplayUtils::OpenInventory();
  co_await GameplayAssert::InventoryHasItem(0, weapon, 1);
  co_await AssertUiViewActive<Game::Ui::Container::EquipmentView>();
  co_await Seconds(1);
  co_await GameplayUtils::PressInventoryItem(weapon);
  co_await Seconds(1);
  co_await Press("[InventoryView] Button - PutOn");
  co_await Seconds(secondsBeforeClosing);
  co_await GameplayUtils::Close();
  co_await Seconds(1);
}

}  // namespace Tests::Playable::Gameplay::Ai
