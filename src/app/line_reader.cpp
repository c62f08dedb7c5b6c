#include "line_reader.h"

#include <poll.h>
#include <unistd.h>

#include "terminal_log.h"

namespace {

// In the background it would be stopped for changing the terminal.
bool HoldsTerminal() { return tcgetpgrp(STDIN_FILENO) == getpgrp(); }

}  // namespace

LineReader::~LineReader() {
  if (terminal_ && HoldsTerminal()) tcsetattr(STDIN_FILENO, TCSANOW, &*terminal_);
}

void LineReader::Listen() {
  const bool isEdited = TakeOverTerminal();
  pollfd input{STDIN_FILENO, POLLIN, 0};
  if (hasEnded_ || poll(&input, 1, 0) <= 0) return;
  char bytes[4096];
  const ssize_t count = read(STDIN_FILENO, bytes, sizeof bytes);
  hasEnded_ = count <= 0;
  if (hasEnded_)
    pending_ += "\n";  // the last line needs no line feed
  else if (isEdited)
    Edit({bytes, static_cast<std::size_t>(count)});
  else
    pending_.append(bytes, count);
}

std::optional<std::string> LineReader::Next() {
  const std::size_t end = pending_.find('\n');
  if (end == pending_.npos) return std::nullopt;
  std::string line = pending_.substr(0, end);
  pending_.erase(0, end + 1);
  return line;
}

// Whether what is typed comes key by key. When the program is stopped, a shell such as bash sets its terminal
// back.
bool LineReader::TakeOverTerminal() {
  termios modes;
  if (!isatty(STDOUT_FILENO) || tcgetattr(STDIN_FILENO, &modes) != 0) return false;
  if (!(modes.c_lflag & ICANON)) return terminal_.has_value();
  if (!HoldsTerminal()) return false;
  terminal_ = modes;
  modes.c_lflag &= ~static_cast<tcflag_t>(ICANON | ECHO);
  return tcsetattr(STDIN_FILENO, TCSANOW, &modes) == 0;
}

void LineReader::Edit(std::string_view typed) {
  constexpr char EndOfInput = '\x04';  // Ctrl+D
  std::string shown;
  for (const char byte : typed) {
    if (byte == EndOfInput && editor_.IsEmpty())
      hasEnded_ = true;
    else
      shown += editor_.Press(byte, pending_);
  }
  Say(shown);
}
