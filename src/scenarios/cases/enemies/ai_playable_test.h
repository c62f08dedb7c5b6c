#pragma once

#include <memory>
#include <vector>

#include "core/db/items/receipts.h"
#include "core/db/world/enemies.h"
#include "game_model/generated/game_context.h"
#include "scenarios/cases/player.h"
#include "scenarios/harness/case.h"

namespace Tests::Playable::Gameplay::Ai {

// The base of the cases that set an enemy down near the player.
class AAiPlayableTest : public UiTest {
 protected:
  // Sees and hears far, and is quick to break a wall.
  static constexpr const char* AggressiveZombies = "BaseGameLoop/Ai/AggressiveZombieSettingsBase";
  // Notices nothing, stands still, and gets up once.
  static constexpr const char* DummyZombies = "BaseGameLoop/Ai/DummyZombieSettingsBase";

  // A new game without offers, whose enemies have the settings at that path.
  void SubstituteGame(const char* zombieSettingsPath);
  // Whatever enemies notice makes the player their target for good.
  static void SubstituteTrees();
  // They deal a fixed damage; one shot of the rifle fells a dummy.
  static void SubstituteWeapons();
  static void SubstituteItems(std::vector<Db::Receipts::ItemVo> items);

  static GameContext& game() { return Contexts::sharedInstance().game(); }
  // It faces along the world's z axis.
  static GameEntity& CreateEnemyAt(types::Vector3 position);
  // Behind the player for a distance below 0.
  static GameEntity& CreateEnemyAhead(float distance);

  // Through the inventory's window; the weapon is in its first cell.
  static Routine Equip(Db::EObjectType weapon, float secondsBeforeClosing = 1);

  std::shared_ptr<Db::Ai::IZombieSettingsBase> settings_;
};

}  // namespace Tests::Playable::Gameplay::Ai
