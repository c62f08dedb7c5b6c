#pragma once

#include <atomic>

#include "types/log.h"

// Writes the log to the terminal, from whichever thread it comes.
class TerminalLog {
 public:
  TerminalLog();

  // Stands before the lines from now on.
  void SetTime(double seconds) { seconds_ = seconds; }
  bool HasErrors() const { return hasErrors_; }

 private:
  std::atomic<double> seconds_ = 0;
  std::atomic<bool> hasErrors_ = false;
  types::Log::Listening listening_;
};
