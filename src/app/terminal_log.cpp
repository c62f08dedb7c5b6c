#include "terminal_log.h"

#include <fmt/format.h>

#include <cstdio>

namespace {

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

}  // namespace

TerminalLog::TerminalLog()
    : listening_(types::Log::Listen([this](const types::LogEntry& entry) {
        if (entry.kind != types::LogKind::Log && entry.kind != types::LogKind::Warning) hasErrors_ = true;
        const std::string about = entry.context.empty() ? "" : fmt::format("  ({})", entry.context);
        fmt::print("{:8.2f}  {}{}{}\n", seconds_.load(), MarkOf(entry.kind), entry.message, about);
        std::fflush(stdout);
      })) {}
