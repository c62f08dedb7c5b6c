/*
 * Checks in which order the game's event systems run and what that order means for a listener.
 * Changes to entities are gathered as they happen and told when the systems execute, so the order
 * heard is that of the systems and not that of the changes. Screens rely on this when one
 * selection replaces another.
 */
#include <gmock/gmock.h>

#include "core/contexts.h"
#include "ecs/reactive_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_event_systems.h"
#include "game_model/generated/game_selected_item_listener.h"
#include "game_model/generated/game_selected_item_removed_listener.h"

namespace {

using testing::ElementsAre;

// Derives from the systems class only to reach its protected list; no object of this type is made.
class Inside : public ecs::Systems {
 public:
  static std::vector<std::string> ExecuteOrder(ecs::Systems& systems) {
    // Protected access is granted only through the derived class's own name, hence the member
    // pointer, which can then be applied to a plain Systems object. The reference cast throws if a
    // system does not work on game entities.
    std::vector<std::string> names;
    (systems.*(&Inside::execute_)).ForEach([&](ecs::IExecuteSystem& system) {
      names.push_back(dynamic_cast<ecs::AReactiveSystemWithPool<GameEntity>&>(system).ToString());
    });
    return names;
  }
};

TEST(GameEvents, ArriveByTheirPriorities) {
  // The first three have none and go by name, a component's coming before its going.
  const std::vector<std::string> expected = {
      "ReactiveSystem(OnGroundEventSystem)",
      "ReactiveSystem(OnGroundRemovedEventSystem)",
      "ReactiveSystem(VelocityEventSystem)",
      "ReactiveSystem(ItemInHandsEventSystem)",
      "ReactiveSystem(LocalPositionEventSystem)",
      "ReactiveSystem(BakeNavMeshEventSystem)",
      "ReactiveSystem(PlaceEventSystem)",
      "ReactiveSystem(GameSelectedItemRemovedEventSystem)",
      "ReactiveSystem(GameSelectedItemEventSystem)",
      "ReactiveSystem(ParentTransformEventSystem)",
  };
  Contexts contexts;
  GameEventSystems events(contexts);
  std::vector<std::string> order = Inside::ExecuteOrder(events);
  // Other systems are dropped and the rest keep their order, so a new event does not disturb the
  // check, while a missing, doubled or misplaced name does.
  std::erase_if(order, [&](const std::string& name) { return !std::ranges::count(expected, name); });
  EXPECT_EQ(order, expected);
}

TEST(GameEvents, AnObjectLosesTheSelectionBeforeAnotherGainsIt) {
  struct Slot final : IGameSelectedItemListener, IGameSelectedItemRemovedListener {
    std::vector<std::pair<GameEntity*, bool>> heard;
    void OnSelectedItem(GameEntity* entity) override { heard.emplace_back(entity, true); }
    void OnSelectedItemRemoved(GameEntity* entity) override { heard.emplace_back(entity, false); }
  } slot;

  Contexts contexts;
  GameEntity* before = contexts.game().CreateEntity();
  GameEntity* after = contexts.game().CreateEntity();
  // Selected before the event systems exist, so this change is not gathered and is not heard
  // later.
  before->isSelectedItem(true);
  GameEventSystems events(contexts);
  for (GameEntity* entity : {before, after}) {
    entity->AddGameSelectedItemListener(&slot);
    entity->AddGameSelectedItemRemovedListener(&slot);
  }
  // The gain is made first on purpose: the listener must hear the loss first all the same.
  after->isSelectedItem(true);
  before->isSelectedItem(false);
  events.Execute();
  // Both entities carry the same listener, yet each change is heard once, since a selection is
  // told only to listeners on the entity concerned.
  EXPECT_THAT(slot.heard, ElementsAre(std::pair(before, false), std::pair(after, true)));
}

}  // namespace
