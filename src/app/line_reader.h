#pragma once

#include <optional>
#include <string>

// Takes lines from the standard input without ever waiting for one.
class LineReader {
 public:
  // Nothing while no whole line has come.
  std::optional<std::string> Next();
  // There will be no more.
  bool HasEnded() const { return hasEnded_ && pending_.empty(); }

 private:
  std::string pending_;
  bool hasEnded_ = false;
};
