#pragma once

#include <string>

#include "core/signals/actions.h"
#include "types/interfaces.h"

namespace Ecs::Action::Services::ExecuteActionService {

// Offers the player a step that he pays for with an ad, coins or keys.
struct IExecuteActionService {
  virtual ~IExecuteActionService() = default;
  // Asks the screens for the offer; they take the payment and then call the action, which may be empty, with
  // what paid. It is never called when the player leaves the offer. The source tags a purchase of coins that
  // the offer leads to.
  virtual void Execute(std::string message, int price, std::string adPlace,
                       ::Game::Signals::Actions::PaidAction executeAction,
                       ::Game::Signals::Iap::EIapSourceType iapSourceType) = 0;
};

// Its price counts keys.
struct IExecuteActionForKeysService : Implements<IExecuteActionService> {};

}  // namespace Ecs::Action::Services::ExecuteActionService
