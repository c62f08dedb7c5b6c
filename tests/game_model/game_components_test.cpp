#include <gtest/gtest.h>

#include "core/contexts.h"
#include "ecs/errors.h"
#include "game_model/generated/game_context.h"

namespace {

TEST(GameComponents, SaySomethingOfTheirValues) {
  Contexts contexts;
  GameEntity* entity = contexts.game().CreateEntity();
  entity->AddAttachedEntities({Uid(1), Uid(2)});
  entity->AddConstructionsMap(nullptr);
  entity->isNoSupport(true);
  entity->AddPivot(nullptr);
  entity->AddDestroyAfterTime(1.5f);
  entity->isStatic(true);
  entity->AddJumpTime(0.25f);
  entity->isConstructionContainer(true);
  entity->AddUid(Uid(7));
  entity->isSun(true);
  EXPECT_EQ(entity->ToString(),
            "Game 0 (AttachedEntities: 2, ConstructionsMap, IsNoSupport, HasPivot, DestroyAfterTime: 1.5, "
            "IsStatic, "
            "JumpTime: 0.25, IsConstructionContainer, Uid #7, IsSun)");
}

TEST(GameComponents, AUniqueOneIsSetOnce) {
  Contexts contexts;
  GameContext& game = contexts.game();
  game.SetGameMode(Game::Models::GameMode::Game);
  try {
    game.SetGameMode(Game::Models::GameMode::Swimming);
    FAIL();
  } catch (const ecs::EcsError& error) {
    EXPECT_STREQ(
        error.what(),
        "Could not set GameMode!\nGame already has an entity with "
        "Ecs.Game.Components.Flags.Unique.GameModeComponent!\nYou should check if the context already has a "
        "gameModeEntity before setting it or use context.ReplaceGameMode().");
  }
  EXPECT_EQ(game.count(), 1u);
}

}  // namespace
