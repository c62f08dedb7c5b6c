// The checks of entities and of the HUD. Those for cells stand with their steps, in cells.cpp.

#include "scenarios/harness/gameplay_assert.h"

#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/index_component.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_item_context.h"
#include "runner/checks.h"
#include "scenarios/harness/ui_test.h"
#include "survival/generated/health_component.h"
#include "survival/generated/hunger_component.h"
#include "survival/generated/thirst_component.h"
#include "types/numbers.h"
#include "ui/log/log_views.h"

namespace Tests::Playable::Gameplay {
namespace {

using engine::Routine;
using Plugins::UITest::UiTest;
namespace Assert = runner::Assert;

// Returns the builder unfinished, so that callers can still add a count or a timeout. As it stands
// it sets no count, so it also holds when no entity is the player.
auto PlayerMatch(std::string conditionName, std::function<bool(GameEntity*)> check) {
  return UiTest::AssertEntityMatch<GameEntity>(std::move(conditionName))
      .SetEntityFilter([](GameEntity* entity) { return entity->isPlayer(); })
      .SetEntityMatch(std::move(check));
}

// Compares one float component of the player with the expected value, within the tolerance of
// Approximately. The getter comes as a member pointer, which lets health, hunger and thirst share
// this code.
template <class Component>
auto PlayerValueMatch(std::string conditionName, Component& (GameEntity::*component)() const,
                      float expected) {
  // Captures by value, because the check is kept in the case and runs long after this function has
  // returned.
  const auto isExpected = [=](GameEntity* player) {
    return types::Approximately(expected, (player->*component)().Value);
  };
  // The count turns a missing player into a refusal; the entity check alone would hold for an
  // empty list.
  return PlayerMatch(std::move(conditionName), isExpected).SetCount(1);
}

// A component's number is its position in the context's list of component types: a type found at
// position 5 is asked for as HasComponent(5). A type that the context does not list counts as
// absent and is no error, so EntityDoesNotHaveComponent passes for it.
bool Has(const ecs::Entity& entity, types::TypeToken component) {
  const auto kinds = entity.context().info().componentTypes;
  const auto found = std::ranges::find(kinds, component, &ecs::ComponentType::type);
  return found != kinds.end() && entity.HasComponent(static_cast<int>(found - kinds.begin()));
}

}  // namespace

Routine GameplayAssert::PlayerExists(std::string conditionName) {
  auto match = PlayerMatch(conditionName, [](GameEntity* player) { return !player->isDestroyed(); });
  co_await match.SetCount(1).Build();
}

// Filters by the death mark instead of going through PlayerMatch, so the count is of entities
// marked dead, whether or not they still answer to isPlayer.
Routine GameplayAssert::PlayerDead(std::string conditionName) {
  auto match = UiTest::AssertEntityMatch<GameEntity>(conditionName);
  match.SetEntityFilter([](GameEntity* entity) { return entity->isPlayerDead(); });
  co_await match.SetCount(1).Build();
}

Routine GameplayAssert::AssertPlayerHealth(float health) {
  const auto match = PlayerValueMatch("PlayerHealth", &GameEntity::health, health);
  co_await match.Build();
}

Routine GameplayAssert::AssertPlayerHunger(float hunger) {
  const auto match = PlayerValueMatch("PlayerHunger", &GameEntity::hunger, hunger);
  co_await match.Build();
}

Routine GameplayAssert::AssertPlayerThirst(float thirst) {
  const auto match = PlayerValueMatch("PlayerThirst", &GameEntity::thirst, thirst);
  co_await match.Build();
}

// Sets no count on purpose of the empty case: once no entity is the player, the check has nobody
// to refuse. The context must still hold some entity, or EntityMatch keeps waiting until the
// timeout.
Routine GameplayAssert::PlayerDestroyed(float timeout) {
  auto match = PlayerMatch("PlayerDead", [](GameEntity* player) { return player->isDestroyed(); });
  co_await match.SetTimeout(timeout).Build();
}

Routine GameplayAssert::AssertGameLog() {
  using Game::Ui::DisplayLogView;
  co_await UiTest::AssertUiViewActive<DisplayLogView>();
  // Asked once, after the wait: a view that is active but not yet showing fails here and is not
  // waited for.
  Assert::IsTrue(Plugins::UITest::Find<DisplayLogView>().IsShow(), "The game log is shown");
}

void GameplayAssert::EntityHasComponent(const ecs::Entity& entity, types::TypeToken component) {
  if (!Has(entity, component))
    throw runner::Failure("[GameplayAssert] Entity doesn't have " + component.Name(), entity.ToString());
}

void GameplayAssert::EntityDoesNotHaveComponent(const ecs::Entity& entity, types::TypeToken component) {
  if (Has(entity, component))
    throw runner::Failure("[GameplayAssert] Entity has " + component.Name(), entity.ToString());
}

// The caller's location is handed to each check, so that a failure points at the case and not at
// this function.
void Utils::EcsAssertions::AssertInventoryHasItem(int index, Db::EObjectType type, int count,
                                                  std::source_location here) {
  const Contexts& contexts = Contexts::sharedInstance();
  const ContainerItemEntity* found = nullptr;
  for (const ContainerItemEntity* item :
       GetEntitiesWithInContainer(contexts.containerItem(), GetInventoryUid(contexts.container()))) {
    // The first stack with the index wins; a second one with the same index goes unnoticed.
    if (!found && item->index().Value == index) found = item;
  }
  // Has to come first, since the next two checks dereference the stack.
  Assert::IsNotNull(found, "The stack at that index", here);
  Assert::AreEqual(type, found->objectType().Value, "The kind of the stack", here);
  Assert::AreEqual(count, found->count().Value, "The size of the stack", here);
}

}  // namespace Tests::Playable::Gameplay
