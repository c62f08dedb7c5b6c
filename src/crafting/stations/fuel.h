#pragma once

// The game itself does not use this.

#include "core/db/items/objects.h"
#include "core/systems/game_system_bases.h"
#include "core/systems/request_system.h"
#include "inject/service.h"

class ContainerItemContext;

namespace Game::Models::Container {
struct IContainerFuelService;
}
namespace inject {
class SignalBus;
}

// The rules of fuel slots: Game entities that hold what their station burns. No station has any, so none of
// these systems has a place in the order.
namespace Ecs::Action::Systems::Fuel {

class CompleteUnlockFuelSlotSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(CompleteUnlockFuelSlotSystem(ActionContext& action, GameContext& game,
                                      inject::SignalBus& signalBus));

 private:
  void CarryOut(ActionEntity& request) override;

  const GameContext& game_;
  inject::SignalBus& signalBus_;
};

// Offers a whole stack to a slot. The stack loses as many items as the slot says it took.
class AddItemFromContainerToFuelSlotSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(AddItemFromContainerToFuelSlotSystem(ActionContext& action, ContainerItemContext& items));

 private:
  void CarryOut(ActionEntity& request) override;

  ActionContext& action_;
  const ContainerItemContext& items_;
};

// Only announces the items that the slot would accept; it takes none.
class AddItemToFuelSlotSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(AddItemToFuelSlotSystem(ActionContext& action, GameContext& game,
                                 ::Db::Objects::IObjectsSettingBase& objects, inject::SignalBus& signalBus));

 private:
  void CarryOut(ActionEntity& request) override;

  const GameContext& game_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
  inject::SignalBus& signalBus_;
};

// Only tells the player when the container holds nothing that burns.
class AddFuelItemsFromContainerToConsumerSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(AddFuelItemsFromContainerToConsumerSystem(ActionContext& action,
                                                   ::Game::Models::Container::IContainerFuelService& fuel,
                                                   inject::SignalBus& signalBus));

 private:
  void CarryOut(ActionEntity& request) override;

  const ::Game::Models::Container::IContainerFuelService& fuel_;
  inject::SignalBus& signalBus_;
};

// Keeps a consumer's fuel between 0 and its MaxFuel.
class ChangeFuelSystem final : public AGameChangeParameterSystem<float> {
 public:
  INJECT(ChangeFuelSystem(ActionContext& action, GameContext& game));

 private:
  bool Filter(ActionEntity* request) override;
  Uid GetTarget(ActionEntity* request) override;
  float GetDelta(ActionEntity* request) override;
  float Add(const float& base, const float& added) override { return base + added; }
  void UpdateParameter(GameEntity* consumer, const float& total) override;
};

// Adds fuel to a slot that holds items.
class GenerateItemsInFuelSlot final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(GenerateItemsInFuelSlot(ActionContext& action, GameContext& game));

 private:
  void CarryOut(ActionEntity& request) override;

  const GameContext& game_;
};

}  // namespace Ecs::Action::Systems::Fuel

namespace Ecs::Game::Systems::Fuel {

// A slot counts the items that its fuel amounts to, a begun one as whole, and is empty when that is none.
class RecalculateCountByFuelSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(RecalculateCountByFuelSystem(GameContext& game, ::Db::Objects::IObjectsSettingBase& objects));

 private:
  bool Filter(GameEntity* entity) override;
  void OnAdded(GameEntity& slot) override;

  const ::Db::Objects::IObjectsSettingBase& objects_;
};

// Loot has the fuel of all its items.
class RecalculateFuelInContainerItemByCountSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(RecalculateFuelInContainerItemByCountSystem(GameContext& game,
                                                     ::Db::Objects::IObjectsSettingBase& objects));

 private:
  bool Filter(GameEntity* entity) override;
  void OnAdded(GameEntity& loot) override;

  const ::Db::Objects::IObjectsSettingBase& objects_;
};

namespace Utils {

// Sorts what gives the most fuel first.
struct FuelComparer {
  // A NullReferenceError for a missing one.
  bool operator()(const ::Db::Objects::Vo::ObjectSettingVo* x,
                  const ::Db::Objects::Vo::ObjectSettingVo* y) const;
};

}  // namespace Utils
}  // namespace Ecs::Game::Systems::Fuel
