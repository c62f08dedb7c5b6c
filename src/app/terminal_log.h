#pragma once

#include <atomic>

#include "types/log.h"

// Writes the log to the terminal, each line behind the seconds since the start that `now` holds.
[[nodiscard]] types::Log::Listening WriteLogToTerminal(const std::atomic<double>& now);
