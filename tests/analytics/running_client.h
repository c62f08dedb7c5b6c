#pragma once

#include <gmock/gmock.h>

#include <optional>

#include "analytics/client/client.h"
#include "captured_log.h"
#include "engine/canvas/pointer.h"
#include "engine/objects/scene_object.h"
#include "temporary_folder.h"
#include "web/network.h"

// The analytics client alone on a phone whose files stay from one run to the next, with a fake network.
class RunningClient : public testing::Test {
 protected:
  using Client = Plugins::MvAnalytics::Impl::MvAnalytics;
  using Reply = web::FakeTransport::Reply;

  static constexpr std::string_view Server = "https://service.invalid/api";
  static inline const Reply Offline{.error = "No route"};

  // Ends the last run, if there is one.
  void SwitchOn() {
    device_.emplace(engine::DeviceSettings{.persistentData = folder_.path(), .deviceId = phoneId_});
    network_ = &device_->Part<web::Network>().Use<web::FakeTransport>();
    network_->reply = [this](const web::Request& request) { return reply_(request); };
  }
  void Start() {
    const auto object = engine::SceneObject::Create("Client");
    object->SetActive(false);
    client_ = &object->Add<Client>();
    client_->Auth = auth_;
    client_->Config = config_;
    object->SetActive(true);
  }
  // Until the begin is answered, which is then forgotten.
  void Run() {
    SwitchOn();
    Start();
    device_->Step();
    Sent();
  }
  // The network can still be asked afterwards.
  void Quit() {
    device_->Quit();
    device_->Step();
  }
  void Touch() {
    auto& pointers = device_->Part<engine::Pointers>();
    pointers.Press({});
    pointers.Release();
    device_->Step();
  }
  void Always(const Reply& reply) {
    reply_ = [reply](const web::Request&) { return reply; };
  }

  // The requests since the last of these three calls.
  std::vector<web::Request> Sent() { return std::exchange(network_->requests, {}); }
  // Below the server's address.
  std::vector<std::string> SentPaths() {
    std::vector<std::string> paths;
    for (const web::Request& request : Sent())
      paths.push_back(request.url.substr(request.url.starts_with(Server) ? Server.size() : 0));
    return paths;
  }
  std::vector<std::string> SentBodies() {
    std::vector<std::string> bodies;
    for (const web::Request& request : Sent()) bodies.push_back(request.body);
    return bodies;
  }

  std::string phoneId_ = "phone";
  Plugins::MvAnalytics::MvAuthModel auth_{std::string(Server), ""};
  Plugins::MvAnalytics::MvConfigModel config_;
  std::function<Reply(const web::Request&)> reply_ = [](const web::Request&) { return Reply{}; };
  CapturedLog log_;
  TemporaryFolder folder_;
  std::optional<engine::Device> device_;
  web::FakeTransport* network_ = nullptr;
  Client* client_ = nullptr;
};
