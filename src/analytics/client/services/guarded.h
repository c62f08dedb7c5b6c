#pragma once

#include "types/log.h"

namespace Plugins::MvAnalytics {

// Runs the body of a call that must raise nothing. Such calls come from within the game's own signals, where
// an error would end the frame's systems.
template <class Work>
void Guarded(Work&& work) {
  try {
    work();
  } catch (...) {
    types::Log::CurrentException("MvAnalytics");
  }
}

}  // namespace Plugins::MvAnalytics
