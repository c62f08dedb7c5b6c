/*
 * Turns an offer of a paid step into a signal on a new entity, with a different signal for each
 * class. The caller's action is first wrapped so that it can be called even when empty, then
 * travels in the signal to whoever takes the payment.
 */
#include "monetization/execute_action_services.h"

#include <utility>

#include "ui/generated/signal_context.h"

namespace Ecs::Action::Services::ExecuteActionService::Impl {
namespace {

using ::Core::Utils::CompleteActionSourceType;

// The windows call what they are given without asking whether it is empty.
PaidAction Completion(PaidAction action) {
  // The wrapper owns the action, which therefore outlives the Execute call; an empty one becomes a
  // call that does nothing.
  return [action = std::move(action)](CompleteActionSourceType source) {
    if (action) action(source);
  };
}

}  // namespace

void ExecuteActionForAdsService::Execute(std::string message, int /*price*/, std::string adPlace,
                                         PaidAction executeAction, EIapSourceType) {
  // Neither the price nor the purchase source goes into this signal.
  signal_.CreateEntity()->AddSignalExecuteActionForAd(
      {std::move(message), std::move(adPlace), Completion(std::move(executeAction))});
}

void ExecuteActionForCoinsService::Execute(std::string message, int price, std::string /*adPlace*/,
                                           PaidAction executeAction, EIapSourceType iapSourceType) {
  // Whatever source the window reports, the action is told Coins.
  const auto paidWithCoins = [complete = Completion(std::move(executeAction))](CompleteActionSourceType) {
    complete(CompleteActionSourceType::Coins);
  };
  signal_.CreateEntity()->AddSignalExecuteActionForCoins(
      {std::move(message), price, paidWithCoins, iapSourceType});
}

void ExecuteActionForAdOrCoinsService::Execute(std::string message, int price, std::string adPlace,
                                               PaidAction executeAction, EIapSourceType iapSourceType) {
  // The reported source passes unchanged, as either an ad or coins may have paid.
  signal_.CreateEntity()->AddSignalExecuteActionForAdsOrCoins(
      {std::move(message), price, std::move(adPlace), Completion(std::move(executeAction)), iapSourceType});
}

void ExecuteActionForKeysService::Execute(std::string message, int keys, std::string adPlace,
                                          PaidAction executeAction, EIapSourceType iapSourceType) {
  // The key count travels where the coin offers put their price.
  signal_.CreateEntity()->AddSignalExecuteActionForAdOrKeys(
      {std::move(message), keys, std::move(adPlace), Completion(std::move(executeAction)), iapSourceType});
}

}  // namespace Ecs::Action::Services::ExecuteActionService::Impl
