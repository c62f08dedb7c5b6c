#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/device/device.h"
#include "rx/callback.h"
#include "web/request.h"

namespace web {

// Carries requests. Main thread only, and never blocks it.
class Transport {
 public:
  virtual ~Transport() = default;
  virtual void Begin(Request request, std::shared_ptr<Call> call) = 0;
  // At the beginning of every frame.
  virtual void Step() = 0;
  // The one call that blocks: until a step may have something to do, at most so long. Gives the seconds that
  // have passed. Where no real time counts, they pass at once.
  virtual double Wait(double seconds) { return seconds; }
};

// Answers by itself, a set number of frames after it was asked, and keeps what it was asked.
class FakeTransport final : public Transport {
 public:
  struct Reply {
    int status = 200;
    std::string body = {};
    // The network's failure, or empty.
    std::string error = {};
  };

  // At least 1; a very large number for a server that never answers.
  int frames = 1;
  // Makes the answers; without it they are empty and fine.
  std::function<Reply(const Request&)> reply;
  std::vector<Request> requests;

  void Begin(Request request, std::shared_ptr<Call> call) override;
  void Step() override;

 private:
  struct Waiting {
    int frames;
    Request request;
    std::shared_ptr<Call> call;
  };
  std::vector<Waiting> waiting_;
};

// Gets a request that is done.
using Completion = std::function<void(const Call&)>;

// The network that a device is on: a fake one without servers until somebody puts another in its place.
class Network {
 public:
  explicit Network(engine::Device& device);

  template <class T, class... A>
  T& Use(A&&... arguments) {
    auto transport = std::make_unique<T>(std::forward<A>(arguments)...);
    T& used = *transport;
    transport_ = std::move(transport);
    hasServers_ = true;
    return used;
  }
  // Otherwise every request is answered, and reaches nobody.
  bool HasServers() const { return hasServers_; }

  std::shared_ptr<Call> Send(Request request);
  rx::Subscription Send(Request request, Completion completed);

  // For the end of the app, when no frames come any more: carries requests and tells of their ends until the
  // condition holds or so many seconds have passed. Not to be called by a completion.
  void WaitUntil(const std::function<bool()>& condition, double seconds);

 private:
  struct Awaited;

  void Step();

  std::unique_ptr<Transport> transport_;
  bool hasServers_ = false;
  std::vector<std::shared_ptr<Awaited>> awaited_;
  engine::Hook hook_;
};

// Starts a request on the current device's network and returns at once.
std::shared_ptr<Call> Send(Request request);
// The same for whoever wants to be told of its end, at the beginning of a later frame. Ending the
// subscription before that aborts the request, and nobody is told.
rx::Subscription Send(Request request, Completion completed);

}  // namespace web
