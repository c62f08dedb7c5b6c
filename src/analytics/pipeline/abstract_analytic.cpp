/*
 * Subscribes a back end's handlers to the analytic signals and proxied calls of its bus. Handlers
 * and custom signals are added first; Init then subscribes, and a signal goes to the handlers in
 * turn. The subscriptions lie in two groups, so that a newer back end of the same class can end
 * those to the project's signals while the older one keeps its scene's.
 */
#include "analytics/pipeline/abstract_analytic.h"

#include <algorithm>
#include <map>
#include <typeindex>

#include "engine/device/device.h"
#include "inject/context.h"

namespace Libs::Analytics {
namespace {

// For each class of back ends, the subscriptions of the one that hears the project's signals.
struct ProjectListeners : std::map<std::type_index, std::weak_ptr<rx::SubscriptionGroup>> {};

}  // namespace

std::vector<const types::RecordType*> SignalTypesGetter::GetSignalTypes(const inject::SignalBus& signalBus) {
  return signalBus.DeclaredWith<ISignalAnalytic>();
}

AbstractAnalytic& AbstractAnalytic::AddHandler(std::unique_ptr<IAnalyticHandler> handler) {
  analyticHandlers_.push_back(std::move(handler));
  return *this;
}

AbstractAnalytic& AbstractAnalytic::AddCustom(SignalType signal) {
  // Checked before the list changes, so a refused signal leaves it as it was.
  if (std::ranges::count(customSignalTypesWithId_, signal.type, &SignalType::type))
    throw types::DuplicateKeyError("[AbstractAnalytic] " + signal.type.Name() + " has an id already");
  customSignalTypesWithId_.push_back(std::move(signal));
  return *this;
}

void AbstractAnalytic::Init() {
  using Proxifier::SignalProxyAfter, Proxifier::SignalProxyBefore;
  // Keyed by the derived class, so back ends of different classes do not displace each other.
  auto& listener = engine::Device::Current().Part<ProjectListeners>()[typeid(*this)];
  // The slot holds a weak pointer: if the earlier back end is gone, lock gives null and nothing is
  // disposed.
  if (const auto earlier = std::exchange(listener, toProject_).lock()) earlier->Dispose();

  GroupOf(types::TypeOf<SignalProxyBefore>())
      .Add(signalBus_.Subscribe<SignalProxyBefore>([this](const SignalProxyBefore& signal) {
        for (const auto& handler : analyticHandlers_) handler->HandleSignalProxyBefore(*signal.MethodMessage);
      }));
  GroupOf(types::TypeOf<SignalProxyAfter>())
      .Add(signalBus_.Subscribe<SignalProxyAfter>([this](const SignalProxyAfter& signal) {
        for (const auto& handler : analyticHandlers_) handler->HandleSignalProxyAfter(*signal.ReturnMessage);
      }));
  for (const types::RecordType* record : SignalTypesGetter::GetSignalTypes(signalBus_))
    Hear({record->token(), record});
  for (const SignalType& signal : customSignalTypesWithId_) Hear(signal);
  for (const auto& handler : analyticHandlers_) handler->HandleAnalyticables(analyticables_);
}

void AbstractAnalytic::Dispose() {
  toScene_.Dispose();
  // A newer back end may have disposed this group already.
  toProject_->Dispose();
}

void AbstractAnalytic::Hear(const SignalType& signal) {
  // Type and record are copied, since signal may be a temporary from Init's loop, long gone when
  // the signal fires.
  const auto dispatch = [this, type = signal.type, record = signal.record](const void* data) {
    for (const auto& handler : analyticHandlers_) handler->HandleSignal({type, record, data});
  };
  GroupOf(signal.type, signal.id).Add(signalBus_.Subscribe(signal.type, dispatch, signal.id));
}

rx::SubscriptionGroup& AbstractAnalytic::GroupOf(types::TypeToken signal, const inject::Id& id) {
  const auto countIn = [&](const inject::SignalBus& bus) {
    return std::ranges::count_if(bus.Declarations(), [&](const inject::SignalDeclaration& declared) {
      return declared.type == signal && declared.id == id;
    });
  };
  // The scene sees the project's declarations too, so any further one is its own.
  const inject::ProjectContext* const project = inject::ProjectContext::Find();
  // A signal that only the project declares, once, counts 1 on both sides and goes to the
  // project's group. A declaration of the scene's own makes it 2 against 1, or 1 against 0, and
  // the scene's group is taken, as it is when there is no project.
  return project && countIn(signalBus_) == countIn(project->container()->signals()) ? *toProject_ : toScene_;
}

}  // namespace Libs::Analytics
