#pragma once

#include <atomic>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "types/log.h"

// Writes to the terminal at once. What cannot be written is lost; std::ferror tells at the end.
void Say(std::string_view text);

// Writes the log to the terminal, from whichever thread it comes. Of the lines of information that one class
// writes in a row within a frame it shows the first few, and counts the rest. So it does with an error that
// comes again and again.
class TerminalLog {
 public:
  TerminalLog();
  ~TerminalLog();

  // Stands before the lines from now on.
  void SetTime(double seconds);
  // Tells what it has only counted so far; before others write to the terminal.
  void Flush();
  bool HasErrors() const { return hasErrors_; }

 private:
  void Write(const types::LogEntry& entry);
  void EndRow();
  // Tells how often the errors came that were last heard before that time, and forgets them.
  void EndRepeats(double before);

  struct Repeat {
    std::string text;
    double lastSeconds;
    int count = 0;
  };

  std::mutex mutex_;
  double seconds_ = 0;
  // "[ClassName]", and how many lines in a row began so.
  std::string rowTag_;
  int rowLines_ = 0;
  std::vector<Repeat> repeats_;
  std::atomic<bool> hasErrors_ = false;
  types::Log::Listening listening_;
};
