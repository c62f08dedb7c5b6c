/*
 * Sends log entries to the address that a derived class names. OnStart counts the session, asks
 * for the destination and listens only when that is an https address. The listener sifts entries
 * and posts them to the scheduler, where Send drops plain ones that are untagged or denied and
 * sends the rest. OnDestroyed ends the listening and voids what is still posted.
 */
#include "analytics/logging/log_sender.h"

#include <algorithm>
#include <atomic>
#include <climits>

#include "engine/device/prefs.h"
#include "rx/scheduler.h"
#include "web/address.h"
#include "web/network.h"

namespace Plugins {
namespace {

using types::LogKind;

// "[Shop] bought" gives "Shop". Only the first of each bracket counts, so "a] [b]" gives nothing.
std::optional<std::string> TagOf(const std::string& message) {
  const std::size_t opening = message.find('[');
  const std::size_t closing = message.find(']');
  if (closing == std::string::npos || closing < opening) return {};
  return message.substr(opening + 1, closing - opening - 1);
}

}  // namespace

void LogSender::OnStart() {
  engine::Prefs& prefs = engine::Device::Current().prefs();
  // Capped before adding, so a stored INT_MAX stays as it is instead of overflowing.
  sessionNumber_ = std::min(prefs.GetInt(sessionSaveKey_), INT_MAX - 1) + 1;
  prefs.SetInt(sessionSaveKey_, sessionNumber_);
  prefs.Save();

  destination_ = FindDestination();
  if (destination_.url.empty()) return;
  // Otherwise no key of the server would be checked, and a token would travel in the clear.
  if (web::IsHttps(destination_.url)) return Listen();
  types::Log::Warning("[" + Class().type.Name() + "] Nothing is sent: the address is not an https one");
}

void LogSender::OnDestroyed() {
  listening_.reset();
  self_.reset();
}

void LogSender::Deny(const std::string& tag) {
  if (std::ranges::count(deniedTypes_, tag) == 0) deniedTypes_.push_back(tag);
}

void LogSender::Listen() {
  // Posted entries hold only a weak pointer to this, and find nothing once OnDestroyed has reset
  // it.
  self_ = std::make_shared<LogSender*>(this);
  listening_ = types::Log::Listen(
      [&scheduler = engine::Device::Current().scheduler(), self = std::weak_ptr(self_),
       hasException = std::make_shared<std::atomic<bool>>()](const types::LogEntry& entry) {
        if (entry.kind == LogKind::Warning || entry.kind == LogKind::Assert) return;
        // The first exception passes and shuts the door behind it: later entries of any kind are
        // dropped.
        if (entry.kind == LogKind::Exception ? hasException->exchange(true) : hasException->load()) return;
        scheduler.Post([self, entry] {
          if (const auto sender = self.lock()) (*sender)->Send(entry);
        });
      });
}

void LogSender::Send(const types::LogEntry& entry) {
  std::optional<std::string> tag;
  if (entry.kind == LogKind::Log) {
    tag = TagOf(entry.message);
    if (!tag || std::ranges::count(deniedTypes_, *tag) > 0) return;
  }
  web::Send({.method = web::Method::Post,
             .url = destination_.url,
             .contentType = "application/x-www-form-urlencoded",
             .body = BodyOf(entry, tag),
             .certificateHandler = destination_.certificateHandler,
             .followsRedirects = false});
}

}  // namespace Plugins
