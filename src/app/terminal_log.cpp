/*
 * Prints the log's entries with the game's time in front and keeps repetition short. Write prints,
 * counts or drops each entry, and SetTime and Flush tell what was counted. There are two separate
 * counts: one for a row of lines with the same tag, one for each error text. Both are guarded by
 * mutex_, which the callers of EndRow and EndRepeats must already hold.
 */
#include "terminal_log.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

// Of five lines in a row with the same tag, three are printed, then "… and 2 more".
constexpr int ShownInARow = 3;
// An error that comes again within this time is only counted.
constexpr double RepeatSeconds = 3;

// An analytics event is logged by each back end, by the client and once more for each parameter. The first of
// these lines says it all.
constexpr std::string_view Echoes[] = {"[EventMvServiceWrapper]", "[BalanceMvServiceWrapper]",
                                       "[App Metrica]", "Param, key: "};

// Drops plain information only: a warning or an error that begins the same way is still shown.
bool IsEcho(const types::LogEntry& entry) {
  return entry.kind == types::LogKind::Log && std::ranges::any_of(Echoes, [&](std::string_view start) {
           return entry.message.starts_with(start);
         });
}

// Information stands on one line.
std::string TextOf(const types::LogEntry& entry) {
  std::string text = entry.message;
  if (entry.kind == types::LogKind::Log) std::ranges::replace(text, '\n', ' ');
  return text;
}

const char* MarkOf(types::LogKind kind) {
  switch (kind) {
    case types::LogKind::Log:
      return "";
    case types::LogKind::Warning:
      return "Warning: ";
    case types::LogKind::Assert:
      return "Failed assertion: ";
    case types::LogKind::Error:
    case types::LogKind::Exception:
      return "Error: ";
  }
  return "";
}

// Empty for a line without one, and for all that is more than information.
std::string_view TagOf(const types::LogEntry& entry) {
  // The result points into the entry's message and must not outlive it. Without a closing bracket,
  // find gives npos, adding 1 wraps to 0, and the tag is empty.
  const std::string_view message = entry.message;
  if (entry.kind != types::LogKind::Log || !message.starts_with('[')) return {};
  return message.substr(0, message.find(']') + 1);
}

}  // namespace

void Say(std::string_view text) {
  std::fwrite(text.data(), 1, text.size(), stdout);
  std::fflush(stdout);
}

// listening_ is the last member of the class, so the others are ready before the first entry can
// come, and it is the first to be destroyed.
TerminalLog::TerminalLog()
    : listening_(types::Log::Listen([this](const types::LogEntry& entry) { Write(entry); })) {}

// Flush takes the mutex itself and so must come before the lock. Every time lies before INFINITY,
// so all counts still open are told.
TerminalLog::~TerminalLog() {
  Flush();
  const std::lock_guard lock(mutex_);
  EndRepeats(INFINITY);
}

// Rows and repeats are ended before the time changes, so their sums bear the time of the frame
// that is over.
void TerminalLog::SetTime(double seconds) {
  const std::lock_guard lock(mutex_);
  EndRow();
  EndRepeats(seconds - RepeatSeconds);
  seconds_ = seconds;
}

void TerminalLog::Flush() {
  const std::lock_guard lock(mutex_);
  EndRow();
}

void TerminalLog::Write(const types::LogEntry& entry) {
  const bool isError = entry.kind != types::LogKind::Log && entry.kind != types::LogKind::Warning;
  // Set before anything is dropped or merely counted, so no error is missed in the exit status.
  if (isError) hasErrors_ = true;
  if (IsEcho(entry)) return;

  const std::lock_guard lock(mutex_);
  const std::string_view tag = TagOf(entry);
  // An entry without a tag starts a new row each time, so warnings and errors are never cut short
  // as part of a row.
  if (tag.empty() || tag != rowTag_) EndRow();
  rowTag_ = tag;
  if (++rowLines_ > ShownInARow) return;

  const std::string about = entry.context.empty() ? "" : fmt::format("  ({})", entry.context);
  const std::string text = MarkOf(entry.kind) + TextOf(entry) + about;
  if (isError) {
    // Each return renews the time. An error at 10, 11 and 12 seconds is printed once, and its two
    // repeats are told at the first SetTime later than 15. The text includes the context, so the
    // same message from elsewhere counts separately.
    if (const auto repeat = std::ranges::find(repeats_, text, &Repeat::text); repeat != repeats_.end()) {
      repeat->lastSeconds = seconds_;
      ++repeat->count;
      return;
    }
    repeats_.push_back({text, seconds_});
  }
  Say(fmt::format("{:8.2f}  {}\n", seconds_, text));
}

void TerminalLog::EndRow() {
  if (rowLines_ > ShownInARow)
    Say(fmt::format("{:8.2f}  {} … and {} more\n", seconds_, rowTag_, rowLines_ - ShownInARow));
  rowLines_ = 0;
}

void TerminalLog::EndRepeats(double before) {
  std::erase_if(repeats_, [&](const Repeat& repeat) {
    if (repeat.lastSeconds >= before) return false;
    // The first occurrence was printed when it came, so an error without repeats is forgotten
    // silently.
    if (repeat.count > 0)
      Say(fmt::format("{:8.2f}  … and {} more of: {}\n", seconds_, repeat.count, repeat.text));
    return true;
  });
}
