/*
 * Keeps the logger's handlers, its list of classes and its modules. A message reaches the handlers
 * if it is forced, if all classes are allowed or if its class is listed.
 */
#include "analytics/logging/simple_logger/log_publisher.h"

#include <algorithm>

namespace SimpleLogger {

ILoggerHandlerManager& LogPublisher::AddHandler(std::shared_ptr<ILoggerHandler> handler) {
  if (handler) loggerHandlers_.push_back(std::move(handler));
  return *this;
}

bool LogPublisher::RemoveHandler(const std::shared_ptr<ILoggerHandler>& handler) {
  // Compares pointers and takes the first match, so a handler added twice must be removed twice.
  const auto found = std::ranges::find(loggerHandlers_, handler);
  if (found == loggerHandlers_.end()) return false;
  loggerHandlers_.erase(found);
  return true;
}

IConfigurator& LogPublisher::AddClass(types::TypeToken type, const std::string& color) {
  // Only a new name closes the filter. RemoveClass does not open it again: with the list emptied,
  // only forced messages pass until AllowedAll is set.
  if (type && allowedClasses_.emplace(type.Name(), color).second) AllowedAll = false;
  return *this;
}

bool LogPublisher::RemoveClass(types::TypeToken type) { return allowedClasses_.erase(type.Name()) > 0; }

void LogPublisher::Publish(LogMessage& message, bool force) {
  const auto allowed = allowedClasses_.find(message.CallingClass);
  const bool isListed = allowed != allowedClasses_.end();
  if (!force && !AllowedAll && !isListed) return;
  if (AllowedColor && isListed) message.Color = allowed->second;
  // A copy, so that a handler may add or remove handlers while the message goes round.
  for (const auto& handler : std::vector(loggerHandlers_)) handler->Publish(message);
}

void ModuleManager::Install(std::shared_ptr<LoggerModule> module) {
  // The old module goes before Initialize runs; if that throws, neither is installed.
  Uninstall(*module);
  module->Initialize();
  modules_.push_back(std::move(module));
}

void ModuleManager::Uninstall(const std::string& name) {
  std::erase_if(modules_, [&](const auto& module) { return module->Name() == name; });
}

}  // namespace SimpleLogger
