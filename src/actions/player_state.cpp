/*
 * Answers questions about the player from the context at each call and stores nothing. Missing
 * data gives false or null, and the narrower questions build on the broader ones.
 */
#include "actions/player_state.h"

#include "core/find_entities.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_mode_component.h"
#include "game_model/generated/item_in_hands_component.h"

namespace Ecs::Utils {

bool IsInMode(const GameContext& game, ::Game::Models::GameMode mode) {
  return game.hasGameMode() && game.gameMode().Value == mode;
}

bool IsPlacing(const GameContext& game) {
  using enum ::Game::Models::GameMode;
  // PreEditPlacement is left out: there he is still choosing a piece, and IsPlacing gives false.
  return IsInMode(game, Placement) || IsInMode(game, EditPlacement) || IsInMode(game, PreviewPlacement);
}

GameEntity* FindHeldItem(const GameContext& game) {
  const GameEntity* player = game.playerEntity();
  return player && player->hasItemInHands() ? GetEntityWithUid(game, player->itemInHands().ItemUid) : nullptr;
}

GameEntity* FindHeldWeapon(const GameContext& game) {
  GameEntity* item = FindHeldItem(game);
  return item && item->hasWeapon() ? item : nullptr;
}

}  // namespace Ecs::Utils
