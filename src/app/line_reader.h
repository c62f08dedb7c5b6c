#pragma once

#include <termios.h>

#include <optional>
#include <string>

#include "line_editor.h"

// Takes lines from the standard input without ever waiting for one. On a terminal they can be edited.
class LineReader {
 public:
  LineReader() = default;
  ~LineReader();
  LineReader(const LineReader&) = delete;
  LineReader& operator=(const LineReader&) = delete;

  // Takes what has been typed since; to be called often, as the terminal shows it only then.
  void Listen();
  // Nothing while no whole line has come.
  std::optional<std::string> Next();
  // There will be no more.
  bool HasEnded() const { return hasEnded_ && pending_.empty(); }

 private:
  bool TakeOverTerminal();
  void Edit(std::string_view typed);

  std::string pending_;
  bool hasEnded_ = false;
  LineEditor editor_;
  // How the terminal was before.
  std::optional<termios> terminal_;
};
