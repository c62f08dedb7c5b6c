#pragma once

// The game itself does not use this.

#include <optional>
#include <string>

#include "types/date_time.h"
#include "types/enums.h"

namespace SimpleLogger {

ENUM(Level, (None, 0), (Info, 1), (Warning, 2), (Error, 3), (Severe, 4), (Fine, 5), (Debug, 6))

struct LogMessage {
  // Local time.
  types::DateTime DateTime = {};
  SimpleLogger::Level Level = Level::None;
  std::string Text = {};
  std::string CallingClass = {};
  std::string CallingMethod = {};
  int LineNumber = 0;
  std::optional<std::string> Color = {};

  // In the default format.
  std::string ToString() const;
};

struct ILoggerFormatter {
  virtual ~ILoggerFormatter() = default;
  virtual std::string ApplyFormat(const LogMessage& message) const = 0;
};

// "14.11.2023 22:13: Info [line: 12 Camp -> Build()]: Done"
struct DefaultLoggerFormatter final : ILoggerFormatter {
  std::string ApplyFormat(const LogMessage& message) const override { return message.ToString(); }
};

// "Info, [Camp]: Done"
struct ShortLoggerFormatter final : ILoggerFormatter {
  std::string ApplyFormat(const LogMessage& message) const override;
};

}  // namespace SimpleLogger
