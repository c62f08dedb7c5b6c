#pragma once

#include <concepts>
#include <functional>
#include <string>

#include "core/signals/iap.h"
#include "core/values/complete_action_source_type.h"

// Offers of a step that the player pays for with an ad, coins or keys.
namespace Game::Signals::Actions {

// Told what the player paid with.
using PaidAction = std::function<void(::Core::Utils::CompleteActionSourceType)>;

// What every offer can be asked for: its price, its question, and what to call once it is paid.
template <class T>
concept ISignalExecuteAction = requires(const T& offer) {
  { offer.GetValue() } -> std::same_as<int>;
  { offer.GetMessage() } -> std::same_as<const std::string&>;
  { offer.GetExecuteAction() } -> std::same_as<const PaidAction&>;
};

struct SignalActionForAd {
  std::string Message;
  std::string AdPlace;
  PaidAction ExecuteAction;

  int GetValue() const { return 0; }
  const std::string& GetMessage() const { return Message; }
  const PaidAction& GetExecuteAction() const { return ExecuteAction; }
};

struct SignalActionForCoins {
  std::string Message;
  int Coins = 0;
  PaidAction ExecuteAction;
  Iap::EIapSourceType IapSourceType = Iap::EIapSourceType::FrictionlessCraft;

  int GetValue() const { return Coins; }
  const std::string& GetMessage() const { return Message; }
  const PaidAction& GetExecuteAction() const { return ExecuteAction; }
};

struct SignalKeysCoinsOrAds {
  std::string Message;
  int Keys = 0;
  std::string AdPlace;
  PaidAction ExecuteAction;
  Iap::EIapSourceType IapSourceType = Iap::EIapSourceType::FrictionlessCraft;

  int GetValue() const { return Keys; }
  const std::string& GetMessage() const { return Message; }
  const PaidAction& GetExecuteAction() const { return ExecuteAction; }
};

struct SignalVideoAdOrCoins {
  std::string Message;
  int Coins = 0;
  std::string AdPlace;
  PaidAction ExecuteAction;
  Iap::EIapSourceType IapSourceType = Iap::EIapSourceType::FrictionlessCraft;

  int GetValue() const { return Coins; }
  const std::string& GetMessage() const { return Message; }
  const PaidAction& GetExecuteAction() const { return ExecuteAction; }
};

// The step with that question has come about by itself. Its offer closes, unless the player has left it.
struct SignalOfferIsOver {
  std::string Message;
};

}  // namespace Game::Signals::Actions
