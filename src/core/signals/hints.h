/*
 * Carries offers of help to the player and reports when one is accepted, and tells the game log of
 * a missing tool. Showing a hint makes no analytics event; accepting it does, with the hint's type
 * as the parameter "type".
 */
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/models/hint.h"
#include "core/signals/attributes.h"
#include "core/signals/iap.h"
#include "core/values/complete_action_source_type.h"
#include "core/values/objects.h"
#include "types/record.h"

namespace Game::Signals {

// The player lacks the tool for what they try to do.
struct SignalToolRequired {
  ::Db::EObjectType ToolType{};

  RECORD(SignalToolRequired, (ToolType, GameLogAttribute{0}))
  RECORD_ATTRIBUTES(ISignalGameLog{}, GameLogAttribute{::Db::GameLog::GameLogType::ToolRequired})
};

}  // namespace Game::Signals

namespace Game::Signals::Hint {

struct SignalDisplayHint {
  std::string Message;
  std::string ButtonText;
  ::Core::Models::Hint::EHintType Type{};
  // Nothing for help that is free.
  std::optional<::Core::Utils::CompleteActionSourceType> CompleteActionSourceType = {};
  int CoinPrice = 0;
  Iap::EIapSourceType IapSourceType{};
  // Empty unless it is set, and calling an empty std::function throws, so it must be tested before
  // the call.
  std::function<void()> ExecuteAction = {};
  ::Db::EObjectType ObjectType{};
};

struct SignalAcceptHint {
  ::Core::Models::Hint::EHintType HintType{};

  RECORD(SignalAcceptHint, (HintType, OverrideAttribute{"type"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, OverrideAttribute{"hint_accepted"})
};

}  // namespace Game::Signals::Hint
