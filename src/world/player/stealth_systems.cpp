// A sneaking player is slower and harder to notice. Leaving the ground or entering water ends it.

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "core/binding/system_registry.h"
#include "core/db/player/player.h"
#include "core/find_entities.h"
#include "game_model/generated/basic_stealth_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "survival/buff_model.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_model_component.h"
#include "ui/stealth_mode_controller.h"
#include "world/player/registration.h"

namespace Ecs::Game::Systems::Player {
namespace {

using ::Db::Player::IPlayerParameters;

// Looks at the player anew in each frame in which the component came or went, on whatever entity.
class APlayerStateSystem : public ecs::AReactiveSystemWithPool<GameEntity> {
 protected:
  // Listens for both directions, so a subclass needs one trigger and reads from the player which
  // state holds now.
  APlayerStateSystem(GameContext& game, const ecs::Matcher<GameEntity>& component)
      : AReactiveSystemWithPool(game, component.AddedOrRemoved()), game_(game) {}

 private:
  virtual void Update(GameEntity& player) = 0;

  // Does not ask whether the entity is the player. A change on another entity also leads to an
  // Update, so each Update must bear being repeated when nothing about the player has changed.
  bool Filter(GameEntity* entity) final { return !entity->isDestroyed(); }
  void Execute(const std::vector<GameEntity*>&) final {
    // The collected entities are not looked at: there is one Update for the whole batch, and it
    // sees the state as it is now, not each change on the way. Without a player nothing happens.
    if (GameEntity* const player = game_.playerEntity()) Update(*player);
  }

  GameContext& game_;
};

class SetStealthUiSystem final : public APlayerStateSystem {
 public:
  INJECT(SetStealthUiSystem(GameContext& game, IStealthModeController& controller))
      : APlayerStateSystem(game, GameMatcher::StealthMode()), controller_(controller) {}

 private:
  // Reads the flag from the player instead of being told by whoever changed it, so a mode ended by
  // water or a jump reaches the controller by the same path as any other change.
  void Update(GameEntity& player) override { controller_.SetStealthMode(player.isStealthMode()); }

  IStealthModeController& controller_;
};

// When sneaking is possible again the button comes back, but not the mode.
class ADisableStealthSystem : public APlayerStateSystem {
 protected:
  ADisableStealthSystem(GameContext& game, const ecs::Matcher<GameEntity>& component,
                        IStealthModeController& controller)
      : APlayerStateSystem(game, component), controller_(controller) {}

 private:
  virtual bool CanSneak(const GameEntity& player) const = 0;

  void Update(GameEntity& player) final {
    const bool canSneak = CanSneak(player);
    controller_.SetStealthButtonState(canSneak);
    // Clearing the flag is enough. The systems that watch StealthMode then set the display, the
    // speed and the stealth value, so none of that is undone here.
    if (!canSneak) player.isStealthMode(false);
  }

  IStealthModeController& controller_;
};

struct DisableStealthOnSwimSystem final : ADisableStealthSystem {
  INJECT(DisableStealthOnSwimSystem(GameContext& game, IStealthModeController& controller))
      : ADisableStealthSystem(game, GameMatcher::InWater(), controller) {}

  // Only the presence of InWater counts, not its depth. It is added with a depth of 0 on entering,
  // and that must already forbid sneaking.
  bool CanSneak(const GameEntity& player) const override { return !player.hasInWater(); }
};

struct DisableStealthOnJumpSystem final : ADisableStealthSystem {
  INJECT(DisableStealthOnJumpSystem(GameContext& game, IStealthModeController& controller))
      : ADisableStealthSystem(game, GameMatcher::CharacterGrounded(), controller) {}

  // Goes by the CharacterGrounded flag, so whatever clears it ends the mode, jump or not. This is
  // a different flag from OnGround, which tells bare ground from building floors.
  bool CanSneak(const GameEntity& player) const override { return player.isCharacterGrounded(); }
};

class StealthSpeedSystem final : public APlayerStateSystem {
 public:
  INJECT(StealthSpeedSystem(GameContext& game, IPlayerParameters& parameters))
      : APlayerStateSystem(game, GameMatcher::StealthMode()), parameters_(parameters) {}

 private:
  void Update(GameEntity& player) override {
    // Sets one of two whole values rather than scaling the present one, so repeated updates do not
    // add up. Any other value that was written to Speed is lost here.
    player.ReplaceSpeed(player.isStealthMode() ? parameters_.StealthSpeed() : parameters_.Speed());
  }

  IPlayerParameters& parameters_;
};

// Turns a change of load, mode or basic stealth into a request for a new sum. Buffs also enter
// that sum but are not watched here, so a change of buffs needs a request of its own.
class CreateRecalculateStealthSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  INJECT(CreateRecalculateStealthSystem(GameContext& game, ActionContext& action))
      : AReactiveSystemWithPool(game, GameMatcher::Overloaded().AddedOrRemoved(),
                                GameMatcher::StealthMode().AddedOrRemoved(),
                                GameMatcher::BasicStealth().AddedOrRemoved()),
        action_(action) {}

 private:
  // Unlike the state systems above, this one drops changes on entities other than the player.
  bool Filter(GameEntity* entity) override { return entity->isPlayer() && !entity->isDestroyed(); }
  void Execute(const std::vector<GameEntity*>&) override { Action::RecalculateStealth(action_); }

  ActionContext& action_;
};

// Once a frame, however often it is asked for. Stealth has no bounds.
class RecalculateStealthSystem final : public ecs::AReactiveSystemWithPool<ActionEntity> {
 public:
  INJECT(RecalculateStealthSystem(ActionContext& action, GameContext& game, BuffContext& buffs,
                                  IPlayerParameters& parameters))
      : AReactiveSystemWithPool(action, ActionMatcher::RecalculateStealth().Added()),
        game_(game),
        buffs_(buffs),
        parameters_(parameters) {}

 private:
  bool Filter(ActionEntity* request) override {
    // A request can lose its flag or be marked destroyed between being collected and being
    // handled, so both are asked again.
    return request->isRecalculateStealth() && !request->isDestroyed();
  }

  void Execute(const std::vector<ActionEntity*>& requests) override {
    // Marked before the player is looked up, so requests are used up even when there is no player.
    for (ActionEntity* request : requests) request->isDestroyed(true);
    if (GameEntity* const player = game_.playerEntity()) RecalculateStealth(*player);
  }

  // Starts from the basic value each time instead of correcting the last result, so repeated
  // requests cannot make it drift. Basic 10, bonus 5, penalty 8 and buffs of -2 give 10 + 5 - 8 -
  // 2 = 5. The player must have BasicStealth and Uid when a request is handled.
  void RecalculateStealth(GameEntity& player) const {
    float stealth = player.basicStealth().Value;
    if (player.isStealthMode()) stealth += parameters_.StealthModeBonus();
    if (player.isOverloaded()) stealth -= parameters_.OverloadedStealthPenalty();
    player.ReplaceStealth(stealth + GetBuffsDelta(player.uid().Value));
  }

  float GetBuffsDelta(Uid owner) const {
    using ::Game::Models::Buffs::StealthBuffModel;
    float delta = 0;
    for (const BuffEntity* buff : GetEntitiesWithOwner(buffs_, owner)) {
      // A buff that has ended stays with its owner until the frame is over.
      if (buff->isDestroyed() || !buff->hasBuffModel()) continue;
      // The cast picks the stealth buffs out of all that he owns; for any other model it gives
      // null, and nothing is added. Deltas are signed, so 3 and -1 make 2, and no buffs make 0.
      if (const auto* model = dynamic_cast<const StealthBuffModel*>(buff->buffModel().Value.get())) {
        delta += model->ChangeDelta;
      }
    }
    return delta;
  }

  GameContext& game_;
  BuffContext& buffs_;
  IPlayerParameters& parameters_;
};

}  // namespace
}  // namespace Ecs::Game::Systems::Player

void Modules::World::Player::RegisterStealthSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems::Player;
  registry.Add<SetStealthUiSystem, DisableStealthOnSwimSystem, DisableStealthOnJumpSystem, StealthSpeedSystem,
               CreateRecalculateStealthSystem, RecalculateStealthSystem>();
}
