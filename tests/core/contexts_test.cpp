/*
 * Checks that entities can be found by the values of their components, and that the systems for
 * identifiers and for destroyed entities keep the contexts consistent. The lookups need no
 * refresh: adding, replacing or destroying through an entity is enough for the next lookup to see
 * it. The system tests prepare entities first, run the system once and then look at what is left
 * or what is issued next.
 */
#include "core/contexts.h"

#include <gmock/gmock.h>

#include "core/destroyed_cleaner.h"
#include "core/find_entities.h"
#include "core/uid_generator.h"
#include "core/uid_initialize_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/owner_component.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "persistence/generated/unit_context.h"
#include "scenarios/harness/fresh_process.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/skill_context.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Copies the pointers into a vector, so that a set which changes later can be compared at this
// moment with the gmock matchers.
template <class E>
std::vector<E*> Members(const ecs::Entities<E>& set) {
  return {set.begin(), set.end()};
}

TEST(Contexts, FindOneEntityByItsIdentifier) {
  Contexts contexts;
  GameContext& game = contexts.game();
  EXPECT_EQ(GetEntityWithUid(game, Uid(5)), nullptr);
  GameEntity* entity = game.CreateEntity();
  entity->AddUid(Uid(5));
  EXPECT_EQ(GetEntityWithUid(game, Uid(5)), entity);
  entity->Destroy();
  // Destroying the entity must also remove it from the index, or the lookup would return a dead
  // entity.
  EXPECT_EQ(GetEntityWithUid(game, Uid(5)), nullptr);

  UnitEntity* unit = contexts.unit().CreateEntity();
  unit->AddId(3);
  EXPECT_EQ(GetEntityWithId(contexts.unit(), 3), unit);
}

TEST(Contexts, SetsOfEntitiesFollowTheirKeyAlsoAcrossResets) {
  Contexts contexts;
  GameContext& game = contexts.game();
  // Both sets are taken once, before an entity has an owner, and are never fetched again. Every
  // later check relies on them following the context.
  const auto first = GetEntitiesWithOwner(game, Uid(1));
  const auto second = GetEntitiesWithOwner(game, Uid(2));
  EXPECT_THAT(Members(first), IsEmpty());

  GameEntity* entity = game.CreateEntity();
  entity->AddOwner(Uid(1));
  EXPECT_THAT(Members(first), ElementsAre(entity));
  entity->ReplaceOwner(Uid(2));
  EXPECT_THAT(Members(first), IsEmpty());
  EXPECT_THAT(Members(second), ElementsAre(entity));

  // A reset empties the sets and starts creationIndex over at 0, yet the sets taken before it must
  // still notice new entities.
  contexts.Reset();
  EXPECT_THAT(Members(second), IsEmpty());
  GameEntity* next = game.CreateEntity();
  EXPECT_EQ(next->creationIndex(), 0);
  next->AddOwner(Uid(1));
  EXPECT_THAT(Members(first), ElementsAre(next));
}

TEST(Contexts, SeveralIndicesWatchOneEntity) {
  Contexts contexts;
  ContainerItemEntity* item = contexts.containerItem().CreateEntity();
  item->AddUid(Uid(1));
  item->AddOwner(Uid(2));
  item->AddInContainer(Uid(3));
  EXPECT_EQ(GetEntityWithUid(contexts.containerItem(), Uid(1)), item);
  EXPECT_THAT(Members(GetEntitiesWithOwner(contexts.containerItem(), Uid(2))), ElementsAre(item));
  EXPECT_THAT(Members(GetEntitiesWithInContainer(contexts.containerItem(), Uid(3))), ElementsAre(item));
}

TEST(UidInitializeSystem, KeepsRestoredIdentifiersFromBeingIssuedAgain) {
  FreshProcess process;
  Contexts contexts;
  contexts.game().CreateEntity()->AddUid(Uid(0));
  // An entity without an identifier must not disturb the scan.
  contexts.game().CreateEntity();
  contexts.skill().CreateEntity()->AddUid(Uid(1));
  contexts.containerItem().CreateEntity()->AddUid(Uid(3));
  // This has to run before the first Next(). The identifiers 0, 1 and 3 are taken across three
  // contexts, so the generator fills the gap with 2, skips 3 and goes on with 4.
  UidInitializeSystem(contexts.attribute(), contexts.container(), contexts.containerItem(), contexts.game(),
                      contexts.skill())
      .Initialize();
  EXPECT_EQ(UidGenerator::Next(), Uid(2));
  EXPECT_EQ(UidGenerator::Next(), Uid(4));
}

TEST(DestroyedCleaner, DestroysWhatIsFlagged) {
  Contexts contexts;
  inject::Container container;
  // The cleanup is reached through the container as an ICleanupSystem, so this covers the binding
  // as well as the cleaner.
  BindDestroyedCleanup(container, contexts.game().GetGroup(GameMatcher::Destroyed()));
  GameEntity* kept = contexts.game().CreateEntity();
  contexts.game().CreateEntity()->isDestroyed(true);
  contexts.game().CreateEntity()->isDestroyed(true);
  for (auto* system : container.ResolveAll<ecs::ICleanupSystem>()) system->Cleanup();
  EXPECT_THAT(Members(contexts.game().entities()), ElementsAre(kept));
}

TEST(DestroyedCleaner, LeavesAloneWhatTookThePlaceOfAnEntityThatWentMeanwhile) {
  // Changes the world in the middle of a cleanup: when first is destroyed, it destroys second,
  // which is flagged too, and creates an entity without the flag. That new entity must survive the
  // rest of the cleanup.
  struct Replacing final : ecs::EntityObserver {
    // Must stay the first member, because the initializers of first and second create their
    // entities in it.
    GameContext game;
    GameEntity* first = game.CreateEntity();
    GameEntity* second = game.CreateEntity();
    void OnEntityDestroyed(ecs::Entity*) override {
      second->Destroy();
      second = game.CreateEntity();
    }
  } world;
  world.first->isDestroyed(true);
  world.second->isDestroyed(true);
  // Only first is watched, so destroying second inside the callback does not call the observer
  // again.
  world.first->Subscribe(world);
  DestroyedCleaner(world.game.GetGroup(GameMatcher::Destroyed())).Cleanup();
  EXPECT_THAT(Members(world.game.entities()), ElementsAre(world.second));
}

}  // namespace
