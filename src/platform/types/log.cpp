/*
 * Turns a logging call into one LogEntry and hands it to the registered listeners. The public
 * functions choose the kind and end in Write, which adds a stack trace for errors, asserts and
 * exceptions. The list of listeners is shared by all threads behind a mutex, and an entry stays in
 * it until the handle from Listen is released.
 */
#include "types/log.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <mutex>
#include <thread>
#include <vector>

namespace types {
namespace {

using SharedListener = std::shared_ptr<Log::Listener>;

struct Listeners {
  std::mutex mutex;
  std::vector<SharedListener> all;
};

// Handles share ownership of the list, so one that is released late, during program exit, still
// finds the mutex and the list alive.
const std::shared_ptr<Listeners>& CurrentListeners() {
  static const auto listeners = std::make_shared<Listeners>();
  return listeners;
}

// The places in the program that lead here, innermost first, one a line: "game+0x1a2b3c", as addr2line takes
// them.
std::string StackTrace() {
  // Leaves out StackTrace and Write; inlining either changes how many frames that is.
  constexpr int ownFrames = 2;
  std::array<void*, 64> frames;
  const int count = ::backtrace(frames.data(), static_cast<int>(frames.size()));
  std::string trace;
  for (int index = ownFrames; index < count; ++index) {
    Dl_info module{};
    if (::dladdr(frames[index], &module) == 0 || !module.dli_fname) continue;
    const std::string_view file = module.dli_fname;
    // Relative to where the module was loaded, so the number is the same in every run.
    const auto offset = static_cast<const char*>(frames[index]) - static_cast<const char*>(module.dli_fbase);
    trace += fmt::format("{}+{:#x}\n", file.substr(file.rfind('/') + 1), offset);
  }
  return trace;
}

void Write(LogKind kind, std::string message, std::string context) {
  const bool isError = kind == LogKind::Error || kind == LogKind::Assert || kind == LogKind::Exception;
  const LogEntry entry{kind, std::move(message), isError ? StackTrace() : std::string(), std::move(context)};
  std::vector<SharedListener> listeners;
  {
    // Listeners run after the lock is released, so they may log or end their listening without a
    // deadlock. One removed meanwhile can still get this entry.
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
    // Throws the handled exception again to learn its type; with none being handled, this ends the
    // program.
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
  // A shared_ptr made with a deleter runs it even for a null pointer.
  return Listening(nullptr, [listeners, shared](void*) {
    std::lock_guard guard(listeners->mutex);
    std::erase(listeners->all, shared);
  });
}

Log::Listening Log::ListenToThisThread(Listener listener) {
  return Listen([listener = std::move(listener), thread = std::this_thread::get_id()](const LogEntry& entry) {
    if (std::this_thread::get_id() == thread) listener(entry);
  });
}

}  // namespace types
