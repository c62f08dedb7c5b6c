/*
 * Turns the list of sources into the single text that the purchase event carries.
 */
#include "core/signals/iap.h"

namespace Game::Signals::Iap {

SignalIapSuccessPurchase SignalIapSuccessPurchase::Build(::Purchase::Services::EProductName product,
                                                         const std::vector<EIapSourceType>& sourceTypes) {
  SignalIapSuccessPurchase signal{product, {}};
  for (EIapSourceType source : sourceTypes) {
    // Offers and CoinsHudButton give "Offers|CoinsHudButton"; an empty list leaves SourceTypes
    // without a value.
    signal.SourceTypes = (signal.SourceTypes ? *signal.SourceTypes + "|" : "") + types::EnumName(source);
  }
  return signal;
}

}  // namespace Game::Signals::Iap
