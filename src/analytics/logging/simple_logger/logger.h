#pragma once

// The game itself does not use this.

#include <exception>
#include <source_location>
#include <string>

#include "analytics/logging/simple_logger/log_publisher.h"

namespace SimpleLogger {

// The place in the code that logs; no caller gives it.
using Caller = std::source_location;

// Logs at the level Debug.
class DebugLogger {
 public:
  static constexpr Level DebugLevel = Level::Debug;

  void Log(Caller caller = Caller::current()) const;
  void Log(std::string text, Caller caller = Caller::current()) const;
  void Log(const std::exception& exception, Caller caller = Caller::current()) const;
};

// A log with levels, a filter by calling class and outputs of its own, beside the engine's. Main thread only.
//
//   Logger::LoggerHandlerManager().AddHandler(std::make_shared<EngineConsoleHandler>());
//   Logger::Log(Logger::Level::Warning, "The fire has gone out");
class Logger {
 public:
  using Level = SimpleLogger::Level;

  static inline Level DefaultLevel = Level::Debug;
  static constexpr DebugLogger Debug = {};

  // Adds the standard output as a handler.
  static void DefaultInitialization();

  static void Log(Caller caller = Caller::current());
  // Forced messages and errors pass the filter by class.
  static void Log(std::string text, bool force = false, Caller caller = Caller::current());
  static void Log(Level level, std::string text, bool force = false, Caller caller = Caller::current());
  // As an error; the modules hear of it, too.
  static void Log(const std::exception& exception, Caller caller = Caller::current());

  // In the name of the class T.
  template <class T>
  static void Log(Level level, std::string text, bool force = false, Caller caller = Caller::current()) {
    Write(level, std::move(text), force, caller, types::TypeOf<T>());
  }
  template <class T>
  static void Log(const std::exception& exception, Caller caller = Caller::current()) {
    Log<T>(Level::Error, Describe(exception, caller), false, caller);
  }

  static void On() { isTurned_ = true; }
  static void Off() { isTurned_ = false; }
  static void DebugOn() { isTurnedDebug_ = true; }
  static void DebugOff() { isTurnedDebug_ = false; }
  static void AllowedAllClasses(bool allowed) { publisher_.AllowedAll = allowed; }
  static void IsColored(bool colored) { publisher_.AllowedColor = colored; }

  static ILoggerHandlerManager& LoggerHandlerManager() { return publisher_; }
  static IConfigurator& Configurator() { return publisher_; }
  static const std::vector<LogMessage>& Messages() { return publisher_.Messages(); }
  static ModuleManager& Modules() { return modules_; }

 private:
  static void Write(Level level, std::string text, bool force, Caller caller, types::TypeToken type = {});
  static std::string Describe(const std::exception& exception, Caller caller);

  static inline bool isTurned_ = true;
  static inline bool isTurnedDebug_ = true;
  static inline LogPublisher publisher_;
  static inline ModuleManager modules_;
};

}  // namespace SimpleLogger
