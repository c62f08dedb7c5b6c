#include "types/log.h"

#include <algorithm>
#include <mutex>
#include <vector>

#include "types/type_token.h"

namespace types {
namespace {

using SharedListener = std::shared_ptr<Log::Listener>;

struct Listeners {
  std::mutex mutex;
  std::vector<SharedListener> all;
};

const std::shared_ptr<Listeners>& CurrentListeners() {
  static const auto listeners = std::make_shared<Listeners>();
  return listeners;
}

void Write(LogKind kind, std::string message, std::string context) {
  const LogEntry entry{kind, std::move(message), {}, std::move(context)};
  std::vector<SharedListener> listeners;
  {
    std::lock_guard lock(CurrentListeners()->mutex);
    listeners = CurrentListeners()->all;
  }
  for (const SharedListener& listener : listeners) (*listener)(entry);
}

}  // namespace

void Log::Info(std::string message, std::string context) {
  Write(LogKind::Log, std::move(message), std::move(context));
}
void Log::Warning(std::string message, std::string context) {
  Write(LogKind::Warning, std::move(message), std::move(context));
}
void Log::Error(std::string message, std::string context) {
  Write(LogKind::Error, std::move(message), std::move(context));
}
void Log::Assert(std::string message, std::string context) {
  Write(LogKind::Assert, std::move(message), std::move(context));
}

void Log::CurrentException(std::string context) {
  try {
    throw;
  } catch (const std::exception& error) {
    Exception(error, std::move(context));
  } catch (...) {
    Write(LogKind::Exception, "An exception of an unknown kind", std::move(context));
  }
}

void Log::Exception(const std::exception& error, std::string context) {
  Write(LogKind::Exception, error.what(), std::move(context));
}

Log::Listening Log::Listen(Listener listener) {
  auto shared = std::make_shared<Listener>(std::move(listener));
  const auto listeners = CurrentListeners();
  std::lock_guard lock(listeners->mutex);
  listeners->all.push_back(shared);
  return Listening(nullptr, [listeners, shared](void*) {
    std::lock_guard guard(listeners->mutex);
    std::erase(listeners->all, shared);
  });
}

}  // namespace types
