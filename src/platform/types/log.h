#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace types {

// The numbers are those that log listeners and remote log services use.
enum class LogKind { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

struct LogEntry {
  LogKind kind;
  std::string message;
  // Where an error was logged, for developers; empty for other lines.
  std::string stackTrace;
  // The name of the object that the line is about, or empty.
  std::string context;
};

// The program's log. Any thread may write; listeners are called in the order in which they were added, on the
// writing thread.
class Log {
 public:
  using Listener = std::function<void(const LogEntry&)>;
  // Ends the listening when it is destroyed.
  using Listening = std::shared_ptr<void>;

  static void Info(std::string message, std::string context = {});
  static void Warning(std::string message, std::string context = {});
  static void Error(std::string message, std::string context = {});
  static void Assert(std::string message, std::string context = {});
  // Logs the exception that is being handled, with its text. To be called inside a catch block.
  static void CurrentException(std::string context = {});
  static void Exception(const std::exception& error, std::string context = {});

  [[nodiscard]] static Listening Listen(Listener listener);
  // Hears only what the calling thread writes: for listeners that must stay on the main thread.
  [[nodiscard]] static Listening ListenToThisThread(Listener listener);
};

}  // namespace types
