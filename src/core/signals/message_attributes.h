#pragma once

#include <utility>

#include "core/values/presentation.h"
#include "types/value.h"

// What signals say about the lines of the game log and the notifications that are made of them. The texts
// have numbered gaps; fields say which gap they fill.
namespace Game::Signals {

// On a signal: the game log listens to it.
struct ISignalGameLog {};

struct GameLogAttribute {
  // On a signal.
  GameLogAttribute(::Db::GameLog::GameLogType type) : Type(type) {}
  // On a field.
  GameLogAttribute(int argumentIndex) : ArgumentIndex(argumentIndex) {}

  ::Db::GameLog::GameLogType Type{};
  int ArgumentIndex = 0;
};

// On a field: no line unless it is true.
struct GameLogActivateAttribute {};

// On a field: no line when it has this value.
struct GameLogIgnoreIfEqualAttribute {
  types::Value Value;
};

// On a signal: the notifications listen to it.
struct ISignalGameNotification {};

struct GameNotificationAttribute {
  // On a signal.
  GameNotificationAttribute(::Db::GameNotification::EGameNotificationType type) : Type(type) {}
  // On a field.
  GameNotificationAttribute(int argumentIndex) : ArgumentIndex(argumentIndex) {}

  ::Db::GameNotification::EGameNotificationType Type{};
  int ArgumentIndex = 0;
};

}  // namespace Game::Signals
