#include "inject/signal_bus.h"

#include <algorithm>

#include "rx/subject.h"
#include "types/errors.h"
#include "types/log.h"

namespace inject {

struct SignalBus::Channel {
  Id id;
  bool needsSubscriber;
  std::shared_ptr<Types> unheard;
  rx::Subject<const void*> subject;

  void Fire(types::TypeToken type, const void* signal) {
    if (needsSubscriber && !subject.HasObservers() && unheard->insert(type).second) {
      types::Log::Info("Nobody is subscribed to " + type.Name() + ", which was fired");
    }
    subject.Next(signal);
  }
};

SignalBus::SignalBus(SignalBus* above)
    : above_(above), unheard_(above ? above->unheard_ : std::make_shared<Types>()) {
  if (above_) above_->below_.push_back(this);
}

SignalBus::~SignalBus() {
  if (above_) std::erase(above_->below_, this);
}

void SignalBus::Declare(types::TypeToken type, const types::RecordType* record,
                        const SignalOptions& options) {
  if (FindHere(type, options.id)) {
    throw types::InvalidOperationError(type.Name() + " is declared twice in one container");
  }
  auto channel = std::make_shared<Channel>();
  channel->id = options.id;
  channel->needsSubscriber = options.needsSubscriber;
  channel->unheard = unheard_;
  channels_[type].push_back(std::move(channel));
  declarations_.push_back({type, options.id, record});
}

std::vector<SignalDeclaration> SignalBus::Declarations() const {
  std::vector<SignalDeclaration> all;
  for (const SignalBus* bus = this; bus; bus = bus->above_) {
    all.insert(all.end(), bus->declarations_.begin(), bus->declarations_.end());
  }
  return all;
}

void SignalBus::Fire(types::TypeToken type, const void* signal, const Id& id) {
  if (const auto channel = FindHereOrAbove(type, id)) return channel->Fire(type, signal);
  std::vector<std::shared_ptr<Channel>> below;
  FindBelow(type, id, below);
  if (below.empty() && !HasEnded()) {
    throw types::InvalidOperationError(type.Name() + " was fired, but no container declares it");
  }
  for (const auto& channel : below) channel->Fire(type, signal);
}

rx::Subscription SignalBus::Subscribe(types::TypeToken type, std::function<void(const void*)> handler,
                                      const Id& id) {
  if (const auto channel = FindHere(type, id)) return channel->subject.Subscribe(std::move(handler));
  if (const auto channel = FindHereOrAbove(type, id)) {
    const rx::Subscription subscription = channel->subject.Subscribe(std::move(handler));
    subscriptionsAbove_.Add(subscription);
    return subscription;
  }
  if (!HasEnded()) {
    types::Log::Warning("Somebody subscribed to " + type.Name() + ", but no container declares it");
  }
  return {};
}

void SignalBus::End() {
  ended_ = true;
  declarations_.clear();
  subscriptionsAbove_.Dispose();
  for (const auto& [type, channels] : std::exchange(channels_, {})) {
    for (const auto& channel : channels) channel->subject.Complete();
  }
}

bool SignalBus::IsDeclared(types::TypeToken type, const Id& id) const {
  if (FindHereOrAbove(type, id)) return true;
  std::vector<std::shared_ptr<Channel>> below;
  FindBelow(type, id, below);
  return !below.empty();
}

bool SignalBus::HasEnded() const { return ended_ || (above_ && above_->HasEnded()); }

std::shared_ptr<SignalBus::Channel> SignalBus::FindHere(types::TypeToken type, const Id& id) const {
  const auto found = channels_.find(type);
  if (found == channels_.end()) return nullptr;
  for (const auto& channel : found->second) {
    if (channel->id == id) return channel;
  }
  return nullptr;
}

std::shared_ptr<SignalBus::Channel> SignalBus::FindHereOrAbove(types::TypeToken type, const Id& id) const {
  for (const SignalBus* bus = this; bus; bus = bus->above_) {
    if (auto channel = bus->FindHere(type, id)) return channel;
  }
  return nullptr;
}

void SignalBus::FindBelow(types::TypeToken type, const Id& id,
                          std::vector<std::shared_ptr<Channel>>& found) const {
  for (const SignalBus* bus : below_) {
    if (auto channel = bus->FindHere(type, id)) found.push_back(std::move(channel));
    bus->FindBelow(type, id, found);
  }
}

}  // namespace inject
