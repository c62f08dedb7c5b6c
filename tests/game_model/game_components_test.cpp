/*
 * Checks what generated components promise to the rest of the game: how an entity describes
 * itself, how components are ordered, and that a unique one cannot be set twice. It also checks
 * how interactions are compared, which rests on the parameters they carry. Each context is made
 * afresh, so creation indices start at 0.
 */
#include <gtest/gtest.h>

#include "actions/interact_info.h"
#include "core/contexts.h"
#include "ecs/context.h"
#include "ecs/errors.h"
#include "game_model/generated/game_context.h"
#include "types/text.h"

namespace {

TEST(GameComponents, SaySomethingOfTheirValues) {
  Contexts contexts;
  GameEntity* entity = contexts.game().CreateEntity();
  entity->AddAttachedEntities({Uid(1), Uid(2)});
  // A null value must not upset the text: the map shows just its name, while the pivot shows that
  // the component is there.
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
            "IsStatic, JumpTime: 0.25, IsConstructionContainer, Uid #7, IsSun)");
}

// An entity loses and shows its components in this order.
TEST(GameComponents, GoByTheirFullNamesInEveryContext) {
  // Names are compared with their namespaces and in lower case, so moving a component to another
  // namespace can change its place, while changing capitals cannot.
  const Contexts contexts;
  for (const ecs::AnyContext* context : contexts.allContexts()) {
    std::vector<std::string> names;
    for (const ecs::ComponentType* component : context->info().componentTypes)
      names.push_back(types::ToLower(component->type.FullName()));
    EXPECT_TRUE(std::ranges::is_sorted(names)) << context->name() << ": " << testing::PrintToString(names);
  }
}

TEST(GameComponents, AUniqueOneIsSetOnce) {
  Contexts contexts;
  GameContext& game = contexts.game();
  game.SetGameMode(Game::Models::GameMode::Game);
  try {
    game.SetGameMode(Game::Models::GameMode::Swimming);
    // Reached only if nothing was thrown; it ends the test there.
    FAIL();
  } catch (const ecs::EcsError& error) {
    EXPECT_STREQ(
        error.what(),
        "Could not set GameMode!\nGame already has an entity with "
        "Ecs.Game.Components.Flags.Unique.GameModeComponent!\nYou should check if the context already has a "
        "gameModeEntity before setting it or use context.ReplaceGameMode().");
  }
  // The refused call has left no second entity behind.
  EXPECT_EQ(game.count(), 1u);
}

TEST(InteractInfo, EqualsWhenItsParametersSaySo) {
  struct Parameters final : Ecs::Utils::IInteractParameters {
    Uid object;
    explicit Parameters(Uid uid) : object(uid) {}
    Uid GetInteractedObjectUid() const override { return object; }
    bool Equals(const IInteractParameters& other) const override {
      // The other side is asked through the interface, so no cast to this type is needed.
      return object == other.GetInteractedObjectUid();
    }
    std::int32_t Hash() const override { return std::int32_t(object); }
  };
  using Ecs::Utils::InteractInfo;
  // Each call makes new parameters, so two results are equal only if the parameters are compared
  // by content and not by address. Equal ones must also have equal hashes to be found in a hash
  // table.
  const auto loot = [](int uid) {
    return InteractInfo(Db::Icons::InteractType::Loot, std::make_shared<Parameters>(Uid(uid)));
  };
  EXPECT_EQ(loot(1), loot(1));
  EXPECT_EQ(loot(1).Hash(), loot(1).Hash());
  EXPECT_NE(loot(1), loot(2));
  // Parameters on one side only mean unequal, and the null side must not be called.
  EXPECT_NE(loot(1), InteractInfo(Db::Icons::InteractType::Loot, nullptr));
  InteractInfo failed = loot(1);
  // The outcome belongs to the comparison as well, even when kind and object agree.
  failed.Success = false;
  EXPECT_NE(loot(1), failed);
}

}  // namespace
