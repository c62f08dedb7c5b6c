#pragma once

#include "game_model/game_mode.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/max_durability_component.h"

class GameContext;
class GameEntity;

// What the rules of interactions and attacks ask about the player.
namespace Ecs::Utils {

// In none before the match has begun.
bool IsInMode(const GameContext& game, ::Game::Models::GameMode mode);
// In one of the modes in which the ghost of a piece follows his look.
bool IsPlacing(const GameContext& game);
// The Game entity of the item in his hands. Null also in the frame in which he takes it up.
GameEntity* FindHeldItem(const GameContext& game);
// The same, if it is a weapon.
GameEntity* FindHeldWeapon(const GameContext& game);

// Of a stack or a held item: from 1 when it is new down to 0; 0 as well when it does not wear.
template <class Item>
float DurabilityShare(const Item& item) {
  if (!item.hasDurability() || !item.hasMaxDurability() || item.maxDurability().Value <= 0) return 0;
  return item.durability().Value / item.maxDurability().Value;
}

}  // namespace Ecs::Utils
