/*
 * Lets callers offer a paid step through one interface while the class bound behind it decides the
 * form of payment. Each class keeps a reference to the signal context and no other state, so a
 * call leaves nothing behind in the service.
 */
#pragma once

#include "inject/service.h"
#include "monetization/execute_action_service.h"

// The references below need just this declaration, which spares includers the generated header.
class SignalContext;

// One class for each window in which a step can be paid. The game binds the first, unless another is given
// as its substitute.
namespace Ecs::Action::Services::ExecuteActionService::Impl {

using ::Game::Signals::Actions::PaidAction;
using ::Game::Signals::Iap::EIapSourceType;

// Ignores the price, so a value given here has no effect on the offer.
class ExecuteActionForAdsService final : public Implements<IExecuteActionService> {
 public:
  INJECT(ExecuteActionForAdsService(SignalContext& signal)) : signal_(signal) {}
  void Execute(std::string message, int price, std::string adPlace, PaidAction executeAction,
               EIapSourceType iapSourceType) override;

 private:
  // Not owned: the context must outlive the service.
  SignalContext& signal_;
};

// Ignores the ad place and reports coins as the payment.
class ExecuteActionForCoinsService final : public Implements<IExecuteActionService> {
 public:
  INJECT(ExecuteActionForCoinsService(SignalContext& signal)) : signal_(signal) {}
  void Execute(std::string message, int price, std::string adPlace, PaidAction executeAction,
               EIapSourceType iapSourceType) override;

 private:
  SignalContext& signal_;
};

class ExecuteActionForAdOrCoinsService final : public Implements<IExecuteActionService> {
 public:
  INJECT(ExecuteActionForAdOrCoinsService(SignalContext& signal)) : signal_(signal) {}
  void Execute(std::string message, int price, std::string adPlace, PaidAction executeAction,
               EIapSourceType iapSourceType) override;

 private:
  SignalContext& signal_;
};

// Implements the keys interface, so code that counts its price in keys can ask for it apart from
// the coin services.
class ExecuteActionForKeysService final : public Implements<IExecuteActionForKeysService> {
 public:
  INJECT(ExecuteActionForKeysService(SignalContext& signal)) : signal_(signal) {}
  void Execute(std::string message, int keys, std::string adPlace, PaidAction executeAction,
               EIapSourceType iapSourceType) override;

 private:
  SignalContext& signal_;
};

}  // namespace Ecs::Action::Services::ExecuteActionService::Impl
