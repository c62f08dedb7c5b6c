/*
 * Turns log messages into text and writes them to the standard output or the engine's log. Both
 * handlers get their text from the formatter they were built with; neither layout here shows the
 * message's colour.
 */
#include "analytics/logging/simple_logger/handlers.h"

#include <fmt/format.h>

#include "types/log.h"
#include "types/text.h"

namespace SimpleLogger {

std::string LogMessage::ToString() const {
  return types::Format("{0:dd.MM.yyyy HH:mm}: {1} [line: {2} {3} -> {4}()]: {5}", DateTime, Level, LineNumber,
                       CallingClass, CallingMethod, Text);
}

std::string ShortLoggerFormatter::ApplyFormat(const LogMessage& message) const {
  return types::Format("{0}, [{1}]: {2}", message.Level, message.CallingClass, message.Text);
}

// The text goes in as an argument, so braces in it are not read as format fields.
void ConsoleLoggerHandler::Publish(const LogMessage& message) { fmt::print("{}\n", Format(message)); }

void EngineConsoleHandler::Publish(const LogMessage& message) {
  switch (message.Level) {
    case Level::None:
      return;
    case Level::Info:
    case Level::Fine:
    case Level::Debug:
      return types::Log::Info(Format(message));
    case Level::Warning:
      return types::Log::Warning(Format(message));
    case Level::Error:
    case Level::Severe:
      return types::Log::Error(Format(message));
  }
  const std::string level = types::TextOf(message.Level);
  // Reached only with a number outside the enum, such as 7, since each named level returns above.
  throw types::ArgumentOutOfRangeError("Level", level, "Unhandled Level." + level);
}

}  // namespace SimpleLogger
