#include "line_reader.h"

#include <poll.h>
#include <unistd.h>

std::optional<std::string> LineReader::Next() {
  pollfd input{STDIN_FILENO, POLLIN, 0};
  if (!hasEnded_ && pending_.find('\n') == pending_.npos && poll(&input, 1, 0) > 0) {
    char bytes[4096];
    const ssize_t count = read(STDIN_FILENO, bytes, sizeof bytes);
    hasEnded_ = count <= 0;
    // The last line needs no line feed.
    pending_ += hasEnded_ ? std::string("\n") : std::string(bytes, count);
  }
  const std::size_t end = pending_.find('\n');
  if (end == pending_.npos) return std::nullopt;
  std::string line = pending_.substr(0, end);
  pending_.erase(0, end + 1);
  return line;
}
