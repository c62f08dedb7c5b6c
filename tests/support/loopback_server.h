#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "temporary_folder.h"
#include "web/certificate.h"

// Real requests that stay on this machine. A test program that uses this links loopback_server.

// A certificate with its private key.
struct ServerIdentity {
  struct Keys;

  web::Certificate certificate;
  std::shared_ptr<const Keys> keys;
};

// Issues certificates. Nobody trusts it but who is given its file. Names are "IP:address" or "DNS:host".
class TestAuthority {
 public:
  static constexpr const char* LoopbackName = "IP:127.0.0.1";

  TestAuthority();

  std::filesystem::path file() const { return folder_.path() / "authority.pem"; }
  ServerIdentity Issue(const std::string& name = LoopbackName) const;
  static ServerIdentity SelfSigned(const std::string& name = LoopbackName);

 private:
  TemporaryFolder folder_;
  ServerIdentity own_;
};

// Answers requests on a thread of its own, one after the other, and keeps them. With an identity it speaks
// https.
class LoopbackServer {
 public:
  struct Request {
    std::string method;
    std::string path;
    // The first line and the headers.
    std::string head;
    std::string body;
  };
  struct Reply {
    int status = 200;
    std::string body = {};
    // Each line with its "\r\n".
    std::string headers = {};
    // Says nothing, until the client gives up.
    bool isSilent = false;
  };
  // Called on the server's thread.
  using Handler = std::function<Reply(const Request&)>;

  LoopbackServer() : LoopbackServer(Reply{}) {}
  explicit LoopbackServer(const Reply& always, const std::optional<ServerIdentity>& identity = {});
  template <std::invocable<const Request&> Function>
  explicit LoopbackServer(Function handler, const std::optional<ServerIdentity>& identity = {}) {
    Start(std::move(handler), identity);
  }

  // Without a slash at its end.
  std::string url() const;
  // Those that have arrived whole.
  std::vector<Request> requests() const;

 private:
  struct State;

  void Start(Handler handler, const std::optional<ServerIdentity>& identity);

  std::shared_ptr<State> state_;
};

// Steps the current device, with a short sleep after each frame. False when ten real seconds pass first.
bool StepInRealTimeUntil(const std::function<bool()>& condition);
