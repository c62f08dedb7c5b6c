#pragma once

#include <string>

#include "core/values/presentation.h"
#include "types/record.h"

// What the game tells the player in passing. Patterns have places for values: "You need a {0}".
namespace Db::GameLog {

struct GameLogVo {
  ::Db::GameLog::GameLogType GameLogType{};
  std::string Pattern;
  bool DisplayShadow = false;
  // The game itself does not read this.
  std::string LocalizationKey;

  RECORD(GameLogVo, (GameLogType, types::Required{}), (Pattern, types::Required{}), (DisplayShadow),
         (LocalizationKey))
};

struct IGameLogsBase {
  virtual ~IGameLogsBase() = default;
  // An ArgumentError for a type without a pattern.
  virtual const GameLogVo& GetPatternByLogType(GameLogType type) const = 0;
};

}  // namespace Db::GameLog

namespace Db::GameNotification {

struct GameNotificationVo {
  EGameNotificationType NotificationType{};
  std::string Pattern;
  // The game itself does not read this.
  std::string LocalizationKey;

  RECORD(GameNotificationVo, (NotificationType, types::Required{}), (Pattern, types::Required{}),
         (LocalizationKey))
};

struct IGameNotificationBase {
  virtual ~IGameNotificationBase() = default;
  // An ArgumentError for a type without a pattern.
  virtual const std::string& GetPatternByNotificationType(EGameNotificationType type) const = 0;
};

}  // namespace Db::GameNotification
