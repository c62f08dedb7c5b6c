#pragma once

#include "core/systems/mode_only.h"
#include "inject/service.h"
#include "monetization/start_offers_service.h"
#include "ui/signals/signal_system.h"

namespace Ecs::Signal::Systems {

// It has no place in the order of the systems, so the game shows no start offers.
class SignalDisplayOffersSystem final : public RegularModeOnly<ASignalSystem> {
 public:
  INJECT(SignalDisplayOffersSystem(SignalContext& signal, inject::SignalBus& signalBus,
                                   ::Game::Services::StartOffers::IStartOffersService& offers))
      : Extends(signal, SignalMatcher::SignalDisplayOffers(), signalBus), offers_(offers) {}

 private:
  void CarryOut(SignalEntity&) override { offers_.Display(); }

  ::Game::Services::StartOffers::IStartOffersService& offers_;
};

}  // namespace Ecs::Signal::Systems
