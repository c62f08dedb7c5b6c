#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/component.h"
#include "engine/objects/component_names.h"
#include "types/log.h"

namespace web {
struct CertificateHandler;
}

namespace Plugins {

// The tags whose information lines a log sender keeps to itself. A line's tag is what it has in its first
// brackets, mostly its class: "[SplashManager] …". Self is the interface that the calls give back.
template <class Self>
struct IDenyList {
  virtual ~IDenyList() = default;
  virtual Self& AddCustomName(const std::string& tag) = 0;

  template <class T>
  Self& AddDeniedType() {
    return AddCustomName(types::TypeName<T>());
  }
  // All component classes that are registered in a namespace such as "Splash".
  Self& AddNamespace(std::string_view space) {
    for (const std::string& name : engine::ComponentNamesIn(space)) AddCustomName(name);
    return static_cast<Self&>(*this);
  }
};

// Posts errors, exceptions and tagged information lines of all threads to a log service, each once and
// without a look at the answer. After its first exception it is silent: what follows is mostly the same
// again.
class LogSender : public engine::Component {
 public:
  // Counts the session, and listens if it has somewhere to send to.
  void OnStart() final;
  void OnDestroyed() final;

 protected:
  struct Destination {
    // Empty: nowhere. It may hold a secret, and is never logged.
    std::string url = {};
    // Null for the standard check of the server.
    std::shared_ptr<const web::CertificateHandler> certificateHandler = {};
  };

  explicit LogSender(std::string sessionSaveKey) : sessionSaveKey_(std::move(sessionSaveKey)) {}

  void Deny(const std::string& tag);
  // Counts the starts of the app, from 1.
  int sessionNumber() const { return sessionNumber_; }

  virtual Destination FindDestination() const = 0;
  // On the main thread. Only information lines have a tag.
  virtual std::string BodyOf(const types::LogEntry& entry, const std::optional<std::string>& tag) = 0;

 private:
  void Listen();
  void Send(const types::LogEntry& entry);

  const std::string sessionSaveKey_;
  int sessionNumber_ = 0;
  std::vector<std::string> deniedTypes_;
  Destination destination_;
  // What other threads hold, weakly, in place of this object.
  std::shared_ptr<LogSender*> self_;
  types::Log::Listening listening_;
};

}  // namespace Plugins
