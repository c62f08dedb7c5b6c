#include "web/network.h"

#include <utility>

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

Network::Network(engine::Device& device)
    : transport_(std::make_unique<FakeTransport>()),
      hook_(device.frame().On(engine::Moment::MainThreadWork, [this] { transport_->Step(); })) {}

std::shared_ptr<Call> Network::Send(Request request) {
  auto call = std::make_shared<Call>();
  transport_->Begin(std::move(request), call);
  return call;
}

std::shared_ptr<Call> Send(Request request) {
  return engine::Device::Current().Part<Network>().Send(std::move(request));
}

}  // namespace web
