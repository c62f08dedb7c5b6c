// Waters are boxes. Whoever can swim is in water while his feet are inside one.

#include "actions/generated/input_context.h"
#include "core/binding/system_registry.h"
#include "core/db/player/player.h"
#include "core/systems/component_replaced_system.h"
#include "core/systems/game_system_bases.h"
#include "core/systems/interval_execute_system.h"
#include "ecs/entity_lists.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/in_water_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/water_component.h"
#include "survival/deed_reports.h"
#include "survival/generated/player_action_context.h"
#include "types/numbers.h"
#include "ui/generated/signal_context.h"
#include "ui/swim_controller.h"
#include "world/player/player_step_system.h"
#include "world/player/registration.h"

namespace Ecs::Game::Systems::Player {
namespace {

using Components::Serializables::Flags::InWaterComponent;
using ::Db::Player::ISwimmingSettingsBase;
using ::Game::Models::GameMode;
using types::Vector3;

// Holds the group rather than a list of boxes, so each question is put to the waters that exist at
// that moment.
class Waters {
 public:
  explicit Waters(GameContext& game)
      : waters_(game.GetGroup(GameMatcher::AllOf(GameMatcher::Water()).NoneOf(GameMatcher::Destroyed()))) {}

  // Below the top of the last water that he is in; nothing when he is in none.
  std::optional<float> DepthOf(const GameEntity& swimmer) const {
    const Vector3& position = swimmer.position().Value;
    std::optional<float> depth;
    for (const GameEntity* water : waters_) {
      const types::Bounds& box = water->water().WaterBounds;
      // With the top at 10 and the position at 8.5 the depth is 1.5. Callers have to test whether
      // there is a value and not whether it is above 0, since a depth of 0 still means in water.
      if (box.Contains(position)) depth = box.Max().y - position.y;
    }
    return depth;
  }

 private:
  ecs::Group<GameEntity>& waters_;
};

// The counterpart of WetSwimmers: the two differ only in InWater, so adding or removing that
// component moves a swimmer from one group to the other.
ecs::Group<GameEntity>& DrySwimmers(GameContext& game) {
  return game.GetGroup(GameMatcher::AllOf(GameMatcher::CanSwim(), GameMatcher::Position())
                           .NoneOf(GameMatcher::Destroyed(), GameMatcher::InWater()));
}

ecs::Group<GameEntity>& WetSwimmers(GameContext& game) {
  return game.GetGroup(
      GameMatcher::AllOf(GameMatcher::CanSwim(), GameMatcher::Position(), GameMatcher::InWater())
          .NoneOf(GameMatcher::Destroyed()));
}

class EnterWaterDetectSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(EnterWaterDetectSystem(GameContext& game)) : swimmers_(DrySwimmers(game)), waters_(game) {}

  void Execute() override {
    // AddInWater takes the swimmer out of this very group, so the loop runs over a copy.
    for (GameEntity* swimmer : ecs::Copy(swimmers_)) {
      // The depth just found is not stored. The 0 marks a fresh entry, which
      // HandlePlayerSwimmingSystem recognises, and SubmergenceSystem fills in the real depth at
      // its next interval.
      if (waters_.DepthOf(*swimmer)) swimmer->AddInWater(0);
    }
  }

 private:
  ecs::Group<GameEntity>& swimmers_;
  Waters waters_;
};

class LeaveWaterDetectSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(LeaveWaterDetectSystem(GameContext& game)) : swimmers_(WetSwimmers(game)), waters_(game) {}

  void Execute() override {
    for (GameEntity* swimmer : ecs::Copy(swimmers_)) {
      // Removal does more than clear a depth: it sets off PlayerDisableSwimmingSystem and hands
      // the physics step back to the land system.
      if (!waters_.DepthOf(*swimmer)) swimmer->RemoveInWater();
    }
  }

 private:
  ecs::Group<GameEntity>& swimmers_;
  Waters waters_;
};

class SubmergenceSystem final : public IntervalExecuteSystem {
 public:
  INJECT(SubmergenceSystem(GameContext& game, MvUtils::TimeProvider::ITimeProvider& time))
      : IntervalExecuteSystem(time, IntervalSeconds), swimmers_(WetSwimmers(game)), waters_(game) {}

 private:
  static constexpr float IntervalSeconds = 0.1f;

  void UpdateInterval() override {
    // No copy is needed here, because replacing the depth leaves InWater in place and the group
    // unchanged.
    for (GameEntity* swimmer : swimmers_) {
      // A swimmer who is already outside keeps his last depth until LeaveWaterDetectSystem removes
      // the component. Between intervals the stored depth can be about a tenth of a second old.
      if (const auto depth = waters_.DepthOf(*swimmer)) swimmer->ReplaceInWater(*depth);
    }
  }

  ecs::Group<GameEntity>& swimmers_;
  Waters waters_;
};

// The mode of play and the HUD, for a player in water and out of it.
struct SwimmingMode {
  // Anything with CanSwim can get InWater, but only the player may switch the mode of play and the
  // HUD.
  static bool AppliesTo(const GameEntity& entity) {
    return entity.isPlayer() && entity.isCanSwim() && !entity.isDestroyed();
  }

  void Set(bool swims) const {
    game.ReplaceGameMode(swims ? GameMode::Swimming : GameMode::Game);
    controller.SetSwimmingMode(swims);
    // Each call makes a new signal entity, so receivers must bear hearing the same value twice
    // running.
    signal.CreateEntity()->AddSignalInWater(swims);
  }

  GameContext& game;
  SignalContext& signal;
  ISwimController& controller;
};

// Acts on entering, and once more at the first depth that is measured, since that starts from 0 as well.
class HandlePlayerSwimmingSystem final
    : public AGameComponentReplacedReactiveSystem<InWaterComponent, float> {
 public:
  INJECT(HandlePlayerSwimmingSystem(GameContext& game, SignalContext& signal, ISwimController& controller))
      : AGameComponentReplacedReactiveSystem(this, game, 1), mode_{game, signal, controller} {}

 private:
  static constexpr float NoDepth = 0.00001f;

  // A missing component counts as 0, the same as a fresh entry, so coming from dry land passes the
  // test for no depth.
  float GetValue(const InWaterComponent* inWater) const override {
    return inWater ? inWater->Submergence : 0;
  }

  void OnReplaced(GameEntity* entity, float last, float) override {
    // Entering has a last depth of 0 and acts; 0 to 0.4 acts again; 0.4 to 0.6 does not. The test
    // for InWater matters on leaving: if the last depth was still 0, the removal would otherwise
    // switch swimming on.
    if (last < NoDepth && SwimmingMode::AppliesTo(*entity) && entity->hasInWater()) mode_.Set(true);
  }

  SwimmingMode mode_;
};

class PlayerDisableSwimmingSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  INJECT(PlayerDisableSwimmingSystem(GameContext& game, SignalContext& signal, ISwimController& controller))
      : AReactiveSystemWithPool(game, GameMatcher::InWater().Removed()), mode_{game, signal, controller} {}

 private:
  bool Filter(GameEntity* entity) override {
    // A player who is back in water by the time this runs is left out, so swimming is not switched
    // off under him.
    return SwimmingMode::AppliesTo(*entity) && !entity->hasInWater();
  }
  void Execute(const std::vector<GameEntity*>&) override { mode_.Set(false); }

  SwimmingMode mode_;
};

// Nothing falls or jumps in water.
class PlayerSwimFixedSystem final : public APlayerStepSystem {
 public:
  INJECT(PlayerSwimFixedSystem(GameContext& game, InputContext& input, PlayerActionContext& deeds,
                               IPlayerMoveService& moveService, ITimeProvider& time,
                               ISwimmingSettingsBase& settings, ISwimController& controller))
      : APlayerStepSystem(Element::Water, game, input, moveService, time),
        deeds_(deeds),
        settings_(settings),
        controller_(controller) {}

 private:
  void Step(GameEntity& player, const Vector3& input) override {
    const Vector3 way = Steer(player, settings_.SwimmingSpeed(), input);
    // The way holds no rise yet, so going straight up or down without a horizontal input reports
    // no swim.
    if (way != Vector3::Zero) PlayerAction::CreateSwim(deeds_);

    float rise = settings_.DivingSpeed() * time_.FixedDeltaTime() * controller_.VerticalSwimVelocity();
    // Rising slows over the last unit below the border, and ends there.
    if (rise > 0) rise *= types::Clamp01(player.inWater().Submergence - settings_.SubmergenceBorder());
    // The steered y is replaced, so looking up or down does not change his height; only the
    // controller does.
    Move(player, {way.x, rise, way.z});
  }

  PlayerActionContext& deeds_;
  ISwimmingSettingsBase& settings_;
  ISwimController& controller_;
};

}  // namespace
}  // namespace Ecs::Game::Systems::Player

void Modules::World::Player::RegisterSwimSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems::Player;
  registry.Add<EnterWaterDetectSystem, LeaveWaterDetectSystem, SubmergenceSystem, HandlePlayerSwimmingSystem,
               PlayerDisableSwimmingSystem, PlayerSwimFixedSystem>();
}
