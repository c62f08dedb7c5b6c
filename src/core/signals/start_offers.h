/*
 * Records of start offers being shown, bought or completed. Each is marked ISignalAnalytic and
 * named in the list in signal_types.cpp, which is how SignalTypesWith comes upon them.
 */
#pragma once

#include "core/signals/attributes.h"
#include "types/record.h"

// The offers that greet the player.
namespace Game::Signals::StartOffers {

struct SignalStartOfferDisplayed {
  int Number = 0;

  RECORD(SignalStartOfferDisplayed, (Number))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalStartIapOfferPurchased {
  int Number = 0;

  RECORD(SignalStartIapOfferPurchased, (Number))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalStartSpecialOfferPurchased {
  // No field to describe, yet the record is still needed to carry the mark.
  RECORD(SignalStartSpecialOfferPurchased)
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalStartVideoOfferCompleted {
  int Number = 0;

  RECORD(SignalStartVideoOfferCompleted, (Number))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

// Fired as a shared object.
struct SignalStartVideoOfferDisplayed {
  int Number = 0;

  RECORD(SignalStartVideoOfferDisplayed, (Number))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

}  // namespace Game::Signals::StartOffers
