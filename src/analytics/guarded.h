#pragma once

#include "types/log.h"

namespace Plugins {

// Runs the body of a call that must raise nothing. Such calls come from within the game's own signals, where
// an error would cost the system that fires one the rest of its turn.
template <class Work>
void Guarded(Work&& work, const char* logContext = "MvAnalytics") {
  try {
    work();
  } catch (...) {
    types::Log::CurrentException(logContext);
  }
}

}  // namespace Plugins
