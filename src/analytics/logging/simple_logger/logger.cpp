/*
 * Leads the logging calls into Write, which checks the switches, stamps the message with time and
 * place, and publishes it between the modules' BeforeLog and AfterLog. The overloads hand the
 * caller on, because a default argument taken here would name this file instead of the code that
 * logs.
 */
#include "analytics/logging/simple_logger/logger.h"

#include "engine/device/device.h"
#include "types/function_name.h"
#include "types/text.h"

namespace SimpleLogger {
namespace {

constexpr const char* NoMessage = "There is no message";

}  // namespace

void DebugLogger::Log(Caller caller) const { Log(NoMessage, caller); }
void DebugLogger::Log(const std::exception& exception, Caller caller) const { Log(exception.what(), caller); }
void DebugLogger::Log(std::string text, Caller caller) const {
  Logger::Log(DebugLevel, std::move(text), false, caller);
}

void Logger::DefaultInitialization() {
  // A second call adds a second handler, and each line is then printed twice.
  publisher_.AddHandler(std::make_shared<ConsoleLoggerHandler>());
  Log(Level::Info, "Default initialization");
}

void Logger::Log(Caller caller) { Write(DefaultLevel, NoMessage, false, caller); }

void Logger::Log(std::string text, bool force, Caller caller) {
  Write(DefaultLevel, std::move(text), force, caller);
}

void Logger::Log(Level level, std::string text, bool force, Caller caller) {
  Write(level, std::move(text), force, caller);
}

void Logger::Log(const std::exception& exception, Caller caller) {
  Write(Level::Error, exception.what(), false, caller);
  // Runs even where Write returned early, so modules hear of exceptions while the log is off.
  for (const auto& module : modules_.Installed()) module->ExceptionLog(exception);
}

// Exceptions carry no trace of their own; the place that logs one stands in for it.
std::string Logger::Describe(const std::exception& exception, Caller caller) {
  return types::Format("Log exception -> Message: {0}\nStackTrace: {1}", std::string(exception.what()),
                       std::string(caller.function_name()));
}

void Logger::Write(Level level, std::string text, bool force, Caller caller, types::TypeToken type) {
  // DefaultLevel starts as Debug, so DebugOff also silences calls that give no level.
  if (!isTurned_ || (level == Level::Debug && !isTurnedDebug_)) return;
  // The clock belongs to the device; before there is one, the message keeps a default time.
  const types::DateTime now =
      engine::Device::Exists() ? engine::Device::Current().clock().Now() : types::DateTime{};
  for (const auto& module : modules_.Installed()) module->BeforeLog();

  const types::FunctionName method = types::FunctionNameOf(caller.function_name());
  LogMessage message{.DateTime = now,
                     .Level = level,
                     .Text = std::move(text),
                     .CallingClass = type ? type.Name() : method.owner,
                     .CallingMethod = method.name,
                     .LineNumber = static_cast<int>(caller.line())};
  // An Error passes the filter even if its class is not listed. Publish may set the message's
  // colour, which AfterLog then sees.
  publisher_.Publish(message, force || level == Level::Error);
  for (const auto& module : modules_.Installed()) module->AfterLog(message);
}

}  // namespace SimpleLogger
