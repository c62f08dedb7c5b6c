#pragma once

#include <vector>

#include "types/record.h"

namespace Game::Signals {

// All signals that carry a mark such as ISignalGameLog, whether or not a container declares them.
const std::vector<const types::RecordType*>& MarkedSignalTypes();

// Adds marked signals that another folder defines; again is harmless.
void RegisterMarkedSignal(const types::RecordType& signal);
template <class... Signals>
void RegisterMarkedSignals() {
  (RegisterMarkedSignal(types::RecordTypeOf<Signals>()), ...);
}

template <class Mark>
std::vector<const types::RecordType*> SignalTypesWith() {
  std::vector<const types::RecordType*> found = MarkedSignalTypes();
  std::erase_if(found, [](const types::RecordType* type) { return !type->attributes().Find<Mark>(); });
  return found;
}

}  // namespace Game::Signals
