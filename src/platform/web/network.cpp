#include "web/network.h"

#include <algorithm>
#include <utility>

#include "types/log.h"

namespace web {

void FakeTransport::Begin(Request request, std::shared_ptr<Call> call) {
  requests.push_back(request);
  waiting_.push_back({frames, std::move(request), std::move(call)});
}

void FakeTransport::Step() {
  // By index: a reply may lead to another request.
  for (std::size_t i = 0, count = waiting_.size(); i < count; ++i) {
    if (--waiting_[i].frames > 0 || waiting_[i].call->IsDone()) continue;
    const Waiting due = waiting_[i];
    const Reply answer = reply ? reply(due.request) : Reply{};
    due.call->Receive(answer.body.data(), answer.body.size());
    if (answer.error.empty())
      due.call->Answer(answer.status);
    else
      due.call->Fail(answer.error);
  }
  std::erase_if(waiting_, [](const Waiting& waiting) { return waiting.call->IsDone(); });
}

struct Network::Awaited final : rx::Callback<const Call&> {
  Awaited(std::shared_ptr<web::Call> call, Completion completed)
      : Callback(std::move(completed)), call(std::move(call)) {}

  void OnEnd() override {
    call->Abort();
    Callback::OnEnd();
  }

  std::shared_ptr<web::Call> call;
};

Network::Network(engine::Device& device)
    : transport_(std::make_unique<FakeTransport>()),
      hook_(device.frame().On(engine::Moment::MainThreadWork, [this] { Step(); })) {}

void Network::Step() {
  transport_->Step();
  // By index: a completion may send the next request.
  for (std::size_t i = 0, count = awaited_.size(); i < count; ++i) {
    const std::shared_ptr<Awaited> awaited = awaited_[i];
    if (!awaited->call->IsDone()) continue;
    try {
      awaited->CallLast(*awaited->call);
    } catch (...) {
      types::Log::CurrentException();
    }
  }
  std::erase_if(awaited_, [](const auto& awaited) { return !awaited->IsLive(); });
}

void Network::WaitUntil(const std::function<bool()>& condition, double seconds) {
  constexpr double frameSeconds = 1.0 / 30;
  while (seconds > 0 && !condition()) {
    seconds -= transport_->Wait(std::min(seconds, frameSeconds));
    Step();
  }
}

std::shared_ptr<Call> Network::Send(Request request) {
  auto call = std::make_shared<Call>();
  transport_->Begin(std::move(request), call);
  return call;
}

rx::Subscription Network::Send(Request request, Completion completed) {
  auto awaited = std::make_shared<Awaited>(Send(std::move(request)), std::move(completed));
  awaited_.push_back(awaited);
  return rx::Subscription(std::move(awaited));
}

std::shared_ptr<Call> Send(Request request) {
  return engine::Device::Current().Part<Network>().Send(std::move(request));
}

rx::Subscription Send(Request request, Completion completed) {
  return engine::Device::Current().Part<Network>().Send(std::move(request), std::move(completed));
}

}  // namespace web
