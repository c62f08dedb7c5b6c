#pragma once

#include <string>
#include <vector>

#include "types/log.h"

// What is logged while it exists.
struct CapturedLog {
  CapturedLog() = default;
  CapturedLog(const CapturedLog&) = delete;

  std::vector<std::string> lines;
  // Those of them that are more than information.
  std::vector<std::string> troubles;

 private:
  types::Log::Listening listening_ = types::Log::Listen([this](const types::LogEntry& entry) {
    lines.push_back(entry.message);
    if (entry.kind != types::LogKind::Log) troubles.push_back(entry.message);
  });
};
