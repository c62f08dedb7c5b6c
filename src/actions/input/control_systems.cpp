// What the stick and the buttons for jumping, sneaking and crafting do.

#include "actions/generated/input_context.h"
#include "actions/generated/input_matcher.h"
#include "actions/generated/open_craft_component.h"
#include "actions/input/registration.h"
#include "core/binding/system_registry.h"
#include "core/systems/request_system.h"
#include "core/values/vectors.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/station_component.h"
#include "game_model/generated/uid_component.h"
#include "ui/generated/signal_context.h"
#include "ui/move_controller.h"

namespace Ecs::Input::Systems {
namespace {

using ::Db::Stations::StationType;
using ::Game::Ui::Input::IMoveController;

// Nothing clears the velocity: the physics steps of the next frame move by it.
class PlayerInputSystem final : public Implements<ecs::IInitializeSystem, ecs::IExecuteSystem> {
 public:
  INJECT(PlayerInputSystem(InputContext& input, IMoveController& moveController))
      : input_(input), moveController_(moveController) {}

  void Initialize() override { input_.ReplaceMoveVelocity(types::Vector3::Zero); }

  void Execute() override {
    if (!input_.isBlockMove()) input_.ReplaceMoveVelocity(::Game::Utils::To3D(moveController_.Velocity()));
  }

 private:
  InputContext& input_;
  IMoveController& moveController_;
};

// A press that cannot start a jump is not kept for later.
class PlayerJumpSystem final : public ARequestSystem<InputEntity> {
 public:
  INJECT(PlayerJumpSystem(GameContext& game, InputContext& input))
      : ARequestSystem(input, InputMatcher::Jump()), game_(game) {}

 private:
  void CarryOut(InputEntity& press) override {
    // The next press needs an entity of its own, also when it comes before this one has gone.
    press.isJump(false);
    GameEntity* const player = game_.playerEntity();
    if (player && player->hasLink() && player->isCharacterGrounded() && !player->isPlayerDead()) {
      player->ReplaceJumpTime(0);
    }
  }

  GameContext& game_;
};

class SwitchStealthModeSystem final : public AAddedSystem<InputEntity> {
 public:
  INJECT(SwitchStealthModeSystem(GameContext& game, InputContext& input))
      : AAddedSystem(input, InputMatcher::StealthModePressed()), game_(game), input_(input) {}

 private:
  void OnAdded(InputEntity&) override {
    input_.isStealthModePressed(false);
    if (GameEntity* const player = game_.playerEntity()) player->isStealthMode(!player->isStealthMode());
  }

  GameContext& game_;
  InputContext& input_;
};

// Opens the station that the player always has with him.
class OpenCraftSystem final : public ARequestSystem<InputEntity> {
 public:
  INJECT(OpenCraftSystem(SignalContext& signal, InputContext& input, GameContext& game))
      : ARequestSystem(input, InputMatcher::OpenCraft()),
        signal_(signal),
        game_(game),
        stations_(game.GetGroup(GameMatcher::Station())) {}

 private:
  void CarryOut(InputEntity& request) override {
    const GameEntity* const player = game_.playerEntity();
    if (!player) return;
    for (const GameEntity* station : stations_) {
      if (!station->hasOwner() || station->owner().Uid != player->uid().Value) continue;
      if (station->station().Type != StationType::Regular) continue;
      signal_.CreateEntity()->AddSignalOpenStation(station->uid().Value, StationType::Regular,
                                                   request.openCraft().Action);
      return;
    }
  }

  SignalContext& signal_;
  GameContext& game_;
  ecs::Group<GameEntity>& stations_;
};

}  // namespace
}  // namespace Ecs::Input::Systems

void Modules::Actions::Input::RegisterControlSystems(SystemRegistry& registry) {
  using namespace Ecs::Input::Systems;
  registry.Add<PlayerInputSystem, PlayerJumpSystem, SwitchStealthModeSystem, OpenCraftSystem>();
}
