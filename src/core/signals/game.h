/*
 * Announces the turns that a game takes, from its start through pauses, deaths and level-ups to
 * purchases. The signals with RECORD_ATTRIBUTES become analytics events, several under a name of
 * their own; the others only reach their listeners. Many carry no data, as the firing itself is
 * the message.
 */
#pragma once

#include <cstdint>
#include <string>

#include "core/models/match_mode.h"
#include "core/signals/attributes.h"
#include "core/uid.h"
#include "core/values/enemies.h"
#include "core/values/objects.h"
#include "core/values/virtual_balance_source.h"
#include "types/record.h"

// How the game and the player fare.
namespace Game::Signals {

// The game runs, be it a new or a restored one.
struct SignalStart {
  ::Core::Models::MatchMode::EMatchMode Mode{};

  RECORD(SignalStart, (Mode))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"game_started"})
};

// The empty RECORD gives the attributes something to hang on; the event has a name but no
// parameters.
struct SignalNew {
  RECORD(SignalNew)
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"game_new"})
};

// Fired for both directions, so going on with the game makes an event as well.
struct SignalPause {
  bool IsPaused = false;

  RECORD(SignalPause, (IsPaused))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalGameStored {};

struct SignalMainMenuOpen {};

struct SignalPlayAgain {};

// Cannot be made without a time, nor changed through its interface afterwards.
class SignalRoundTimerUpdate {
 public:
  explicit SignalRoundTimerUpdate(int timeLeftS) : timeLeftS_(timeLeftS) {}
  int TimeLeftS() const { return timeLeftS_; }

 private:
  int timeLeftS_;
};

struct SignalPlayerDead {
  RECORD(SignalPlayerDead)
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"game.player.death"})
};

struct SignalRevive {
  RECORD(SignalRevive)
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalPlayerLevelUp {
  int Level = 0;

  RECORD(SignalPlayerLevelUp, (Level))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"game.player.levelup"})
};

// An event is made only for the hit that kills: three hits with the last one deadly give one
// "kill_enemy". The condition finds its field by the text "EnemyKilled", so the two must be
// renamed together. AppMetrica does not get that flag as a parameter, and no back end gets the
// damage.
struct SignalDealDamageEnemy {
  Uid EnemyUid;
  ::Db::EObjectType WeaponType{};
  ::Db::Ai::EEnemyType EnemyType{};
  bool EnemyKilled = false;
  float Damage = 0;

  RECORD(SignalDealDamageEnemy, (EnemyUid), (WeaponType), (EnemyType),
         (EnemyKilled, IgnoreAttribute{AppMetrica}), (Damage, IgnoreAttribute{}, GameLogAttribute{0}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, SendIfAttribute{"EnemyKilled"}, OverrideAttribute{"kill_enemy"})
};

struct SignalSeekerAppear {
  RECORD(SignalSeekerAppear)
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalChangeVirtualCurrencyBalance {
  std::string Currency;
  // The change, not the new balance; it is signed, so it can go either way.
  std::int64_t Delta = 0;
  ::Ecs::Utils::VirtualBalanceSource Source;

  RECORD(SignalChangeVirtualCurrencyBalance, (Currency), (Delta), (Source))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

// The player's first purchase of all.
struct SignalFirstPurchase {
  int Level = 0;
  std::string ProductId;
  double Price = 0;
  int DayOfPlay = 0;
  int AdOffers = 0;

  RECORD(SignalFirstPurchase, (Level), (ProductId), (Price), (DayOfPlay), (AdOffers))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"game.firstpurchase"})
};

}  // namespace Game::Signals
