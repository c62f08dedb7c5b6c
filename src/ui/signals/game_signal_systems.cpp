// What the rules tell the screens about the course of the game and the player.

#include <cmath>
#include <string>

#include "actions/generated/action_context.h"
#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/signals/construction.h"
#include "core/signals/game.h"
#include "core/signals/location.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/item_in_hands_component.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/uid_component.h"
#include "quests/generated/tutorial_context.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "types/log.h"
#include "types/numbers.h"
#include "types/text.h"
#include "ui/generated/signal_damage_component.h"
#include "ui/generated/signal_enter_location_component.h"
#include "ui/generated/signal_game_start_component.h"
#include "ui/generated/signal_in_water_component.h"
#include "ui/generated/signal_place_object_component.h"
#include "ui/hud/damage.h"
#include "ui/hud/game_hud_window.h"
#include "ui/menu/game_ended.h"
#include "ui/project/dialog_windows.h"
#include "ui/signals/registration.h"
#include "ui/signals/signal_system.h"
#include "ui/status/vitals.h"
#include "ui/ui_initializable.h"
#include "windows/windows_controller.h"

namespace Ecs::Signal::Systems {
namespace {

namespace Signals = ::Game::Signals;
using inject::SignalBus;
using MvUtils::Interfaces::IUiInitializable;

// --- the course of the game

class SignalGameStartSystem final : public ASignalSystem {
 public:
  INJECT(SignalGameStartSystem(SignalContext& signal, SignalBus& signalBus, TutorialContext& tutorial,
                               ActionContext& action, std::vector<IUiInitializable*> screens,
                               ::Core::Models::MatchMode::IMatchModeService& matchMode))
      : ASignalSystem(signal, SignalMatcher::SignalGameStart(), signalBus),
        tutorial_(tutorial),
        action_(action),
        screens_(std::move(screens)),
        matchMode_(matchMode) {}

 private:
  // The tutorial and subscription requests go out on every start, the one for the module only on
  // the first. SignalStart is fired last, so that its listeners meet screens that have been
  // through InitializeUi().
  void CarryOut(SignalEntity& request) override {
    tutorial_.CreateEntity()->isInitTutorial(true);
    action_.CreateEntity()->isAddSubscriptionRewards(true);
    action_.CreateEntity()->isAddOneTimeSubscriptionBonuses(true);
    // CoinsViewController, for one, calls RequirePlayer in InitializeUi() to link its view, so the
    // player's attributes have to exist before this request is handled.
    for (IUiInitializable* screen : screens_) screen->InitializeUi();
    if (request.signalGameStart().FirstStart) action_.CreateEntity()->isSpawnFirstOasisModuleWithNote(true);
    Fire(Signals::SignalStart{matchMode_.CurrentMode()});
  }

  TutorialContext& tutorial_;
  ActionContext& action_;
  std::vector<IUiInitializable*> screens_;
  ::Core::Models::MatchMode::IMatchModeService& matchMode_;
};

class SignalNewGameSystem final : public ASignalSystem {
 public:
  INJECT(SignalNewGameSystem(SignalContext& signal, SignalBus& signalBus))
      : ASignalSystem(signal, SignalMatcher::SignalNewGame(), signalBus) {}

 private:
  void CarryOut(SignalEntity& /*request*/) override { Fire(Signals::SignalNew{}); }
};

class SignalReviveSystem final : public ASignalSystem {
 public:
  INJECT(SignalReviveSystem(SignalContext& signal, SignalBus& signalBus,
                            SimpleUi::IWindowsController& windows, GameContext& game))
      : ASignalSystem(signal, SignalMatcher::SignalRevive(), signalBus), windows_(windows), game_(game) {}

 private:
  // The order builds the screen from the bottom up: everything old goes, the HUD opens, the signal
  // is fired, and a new death is looked for last, so that its window opens after the HUD.
  void CarryOut(SignalEntity& /*request*/) override {
    // A window that has opened since the revival closed them all would lie under the HUD for good.
    windows_.Reset();
    // What he was asked before his death would lie over it, too.
    SimpleUi::CloseWindow<ConfirmationWindow>(signalBus_, SimpleUi::EWindowLayer::Project);
    // Opened directly and not through Open(), which does nothing while the player is dead. If he
    // has died again, the HUD and the window after it must open all the same.
    SimpleUi::OpenWindow<::Game::Ui::GameHudWindow>(signalBus_, SimpleUi::EWindowLayer::Local);
    Fire(Signals::SignalRevive{});
    // He has died again in this very frame.
    if (game_.isPlayerDead())
      SimpleUi::OpenWindow<::Game::Ui::GameEndedWindow>(signalBus_, SimpleUi::EWindowLayer::Local);
  }

  SimpleUi::IWindowsController& windows_;
  const GameContext& game_;
};

class SignalEnterLocationSystem final : public ASignalSystem {
 public:
  INJECT(SignalEnterLocationSystem(SignalContext& signal, SignalBus& signalBus))
      : ASignalSystem(signal, SignalMatcher::SignalEnterLocation(), signalBus) {}

 private:
  void CarryOut(SignalEntity& request) override {
    const auto& entered = request.signalEnterLocation();
    // Filled by position, so uid, name and description must keep the order of the signal's fields.
    Fire(Signals::Location::SignalEnterLocation{entered.LocationUid, entered.LocationName,
                                                entered.LocationDescription});
  }
};

class SignalPlaceObjectSystem final : public ASignalSystem {
 public:
  INJECT(SignalPlaceObjectSystem(SignalContext& signal, SignalBus& signalBus))
      : ASignalSystem(signal, SignalMatcher::SignalPlaceObject(), signalBus) {}

 private:
  void CarryOut(SignalEntity& request) override {
    Fire(Signals::SignalPlaceObject{request.signalPlaceObject().ObjectType,
                                    request.signalPlaceObject().Place});
  }
};

// --- the player's body

class SignalInWaterSystem final : public ASignalSystem {
 public:
  INJECT(SignalInWaterSystem(SignalContext& signal, SignalBus& signalBus,
                             ::Game::Ui::InWaterViewController& controller))
      : ASignalSystem(signal, SignalMatcher::SignalInWater(), signalBus), controller_(controller) {}

 private:
  // Goes straight to the controller and puts nothing on the bus. One kind of request serves both
  // entering and leaving the water.
  void CarryOut(SignalEntity& request) override {
    if (request.signalInWater().HasEnter)
      controller_.Show();
    else
      controller_.Hide();
  }

  ::Game::Ui::InWaterViewController& controller_;
};

// Turns a blow into up to three results: a log line and a mark of its direction when the player is
// struck, and a signal when an enemy is.
class SignalDamageSystem final : public ASignalSystem {
 public:
  INJECT(SignalDamageSystem(SignalContext& signal, SignalBus& signalBus, GameContext& game,
                            AttributeContext& attributes, ::Game::Ui::DamageViewController& controller))
      : ASignalSystem(signal, SignalMatcher::SignalDamage(), signalBus),
        game_(game),
        attributes_(attributes),
        controller_(controller) {}

 private:
  void CarryOut(SignalEntity& request) override {
    // Without a player nothing is reported, not even a blow to an enemy: the later steps read his
    // state and direction through this pointer.
    const GameEntity* const player = game_.playerEntity();
    if (!player) return;

    const auto& hit = request.signalDamage();
    // Null when no entity with this uid is found. Since the player is known to exist by now, a
    // null target matches neither him nor the enemy check below.
    const GameEntity* const target = GetEntityWithUid(game_, hit.Target);
    // Also the blow that has killed him.
    if (target == player)
      LogBlow(hit.Damage, ::Game::Ui::BearingOfBlow(player->lookDirection().Value, hit.Direction));
    // A dead player gets no mark of the blow, and blows to enemies handled after his death fire no
    // signal either.
    if (player->isPlayerDead()) return;

    if (target == player) controller_.AddTakeDamage(player->lookDirection().Value, hit.Direction);
    if (target && target->hasEnemyType()) {
      // The weapon, the enemy's type and whether it is dead are read when the request is handled,
      // not taken from the request.
      Fire(Signals::SignalDealDamageEnemy{hit.Target, WeaponOf(hit.Attacker), target->enemyType().Value,
                                          target->isDead(), hit.Damage});
    }
  }

  // Writes nothing when the player has no attribute record or no health in it. The health is
  // rounded to a whole number, so 0.4 is logged as 0.
  void LogBlow(float damage, float bearing) const {
    const AttributeEntity* const record = attributes_.playerEntity();
    if (!record || !record->hasHealth()) return;
    types::Log::Info(
        types::Format("[SignalDamageSystem] A blow of {0} strikes you from {1}, your health is {2}", damage,
                      InWords(bearing), types::RoundToInt(record->health().Value)));
  }

  // Takes signed degrees, with the left side positive, and rounds before it compares, so that
  // nearly straight blows get words too. 0.3 becomes the front, -179.6 becomes behind, 45 becomes
  // 45° left and -30 becomes 30° right. Angles beyond 180 are not folded back.
  static std::string InWords(float bearing) {
    const int degrees = types::RoundToInt(std::abs(bearing));
    if (degrees == 0) return "the front";
    if (degrees == 180) return "behind";
    return types::Format("{0}° {1}", degrees, bearing > 0 ? "left" : "right");
  }

  // The blow may have been a weapon's last.
  ::Db::EObjectType WeaponOf(Uid attackerUid) const {
    // Gives None in three cases: the attacker is not found, he holds nothing, or the item he held
    // is not found. The enemy signal is fired in each of them, merely without a weapon.
    const GameEntity* const attacker = GetEntityWithUid(game_, attackerUid);
    if (!attacker || !attacker->hasItemInHands()) return ::Db::EObjectType::None;
    const GameEntity* const weapon = GetEntityWithUid(game_, attacker->itemInHands().ItemUid);
    return weapon ? weapon->objectType().Value : ::Db::EObjectType::None;
  }

  GameContext& game_;
  const AttributeContext& attributes_;
  ::Game::Ui::DamageViewController& controller_;
};

}  // namespace
}  // namespace Ecs::Signal::Systems

void Modules::Ui::Signals::RegisterGameSystems(SystemRegistry& registry) {
  using namespace ::Ecs::Signal::Systems;
  // These classes cannot be named outside this file, so this list is where each of them enters the
  // registry.
  registry.Add<SignalGameStartSystem, SignalNewGameSystem, SignalReviveSystem, SignalEnterLocationSystem,
               SignalPlaceObjectSystem, SignalInWaterSystem, SignalDamageSystem>();
}
