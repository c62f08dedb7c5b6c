#pragma once

// The game itself does not use this.

#include <exception>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "analytics/logging/simple_logger/handlers.h"
#include "types/type_token.h"

namespace SimpleLogger {

struct ILoggerHandlerManager {
  virtual ~ILoggerHandlerManager() = default;
  // A null handler is ignored.
  virtual ILoggerHandlerManager& AddHandler(std::shared_ptr<ILoggerHandler> handler) = 0;
  // Whether it was there.
  virtual bool RemoveHandler(const std::shared_ptr<ILoggerHandler>& handler) = 0;
};

// Lists the classes whose messages are published. Adding one shuts out all that are not listed.
struct IConfigurator {
  virtual ~IConfigurator() = default;
  // A class that is listed keeps its colour; a token of no type is ignored.
  virtual IConfigurator& AddClass(types::TypeToken type, const std::string& color) = 0;
  // Whether it was listed.
  virtual bool RemoveClass(types::TypeToken type) = 0;

  template <class T>
  IConfigurator& AddClass(const std::string& color) {
    return AddClass(types::TypeOf<T>(), color);
  }
  // A listed class is heard at every level.
  template <class T>
  IConfigurator& AddClass(Level, const std::string& color) {
    return AddClass<T>(color);
  }
  template <class T>
  bool RemoveClass() {
    return RemoveClass(types::TypeOf<T>());
  }
};

class LogPublisher final : public ILoggerHandlerManager, public IConfigurator {
 public:
  bool AllowedAll = true;
  // Whether messages get the colour of their class.
  bool AllowedColor = false;

  ILoggerHandlerManager& AddHandler(std::shared_ptr<ILoggerHandler> handler) override;
  bool RemoveHandler(const std::shared_ptr<ILoggerHandler>& handler) override;
  using IConfigurator::AddClass;
  using IConfigurator::RemoveClass;
  IConfigurator& AddClass(types::TypeToken type, const std::string& color) override;
  bool RemoveClass(types::TypeToken type) override;

  // To the handlers in the order of their adding. Forced: whatever class it comes from.
  void Publish(LogMessage& message, bool force);
  // Publishing keeps no message, so this stays empty.
  const std::vector<LogMessage>& Messages() const { return messages_; }

 private:
  // Names and colours.
  std::map<std::string, std::string> allowedClasses_;
  std::vector<std::shared_ptr<ILoggerHandler>> loggerHandlers_;
  std::vector<LogMessage> messages_;
};

// Sees every message that is logged, published or not.
class LoggerModule {
 public:
  virtual ~LoggerModule() = default;
  virtual std::string Name() const = 0;
  virtual void BeforeLog() {}
  virtual void AfterLog(const LogMessage&) {}
  virtual void ExceptionLog(const std::exception&) {}
  virtual void Initialize() {}
};

class ModuleManager {
 public:
  // In place of one of the same name.
  void Install(std::shared_ptr<LoggerModule> module);
  void Uninstall(const std::string& name);
  void Uninstall(const LoggerModule& module) { Uninstall(module.Name()); }

  // In the order of their installing; a copy, so that they may change the list while it is walked.
  std::vector<std::shared_ptr<LoggerModule>> Installed() const { return modules_; }

 private:
  std::vector<std::shared_ptr<LoggerModule>> modules_;
};

}  // namespace SimpleLogger
