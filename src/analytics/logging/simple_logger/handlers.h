#pragma once

// The game itself does not use this.

#include <memory>

#include "analytics/logging/simple_logger/log_message.h"

// Where messages go.
namespace SimpleLogger {

struct ILoggerHandler {
  virtual ~ILoggerHandler() = default;
  virtual void Publish(const LogMessage& message) = 0;
};

class FormattingHandler : public ILoggerHandler {
 public:
  explicit FormattingHandler(
      std::shared_ptr<const ILoggerFormatter> formatter = std::make_shared<DefaultLoggerFormatter>())
      : formatter_(std::move(formatter)) {}

 protected:
  std::string Format(const LogMessage& message) const { return formatter_->ApplyFormat(message); }

 private:
  std::shared_ptr<const ILoggerFormatter> formatter_;
};

// To the standard output.
class ConsoleLoggerHandler final : public FormattingHandler {
 public:
  using FormattingHandler::FormattingHandler;
  void Publish(const LogMessage& message) override;
};

// To a debugger's console, which the game has nowhere: the message is dropped.
class DebugConsoleLoggerHandler final : public FormattingHandler {
 public:
  using FormattingHandler::FormattingHandler;
  void Publish(const LogMessage&) override {}
};

// To the engine's log, as the kind of line that fits the level.
class EngineConsoleHandler final : public FormattingHandler {
 public:
  using FormattingHandler::FormattingHandler;
  void Publish(const LogMessage& message) override;
};

}  // namespace SimpleLogger
