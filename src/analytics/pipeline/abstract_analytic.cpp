#include "analytics/pipeline/abstract_analytic.h"

#include <algorithm>

#include "core/signals/signal_types.h"

namespace Libs::Analytics {

std::vector<const types::RecordType*> SignalTypesGetter::GetSignalTypes(const inject::SignalBus& signalBus) {
  const auto analytic = Game::Signals::SignalTypesWith<ISignalAnalytic>();
  std::vector<const types::RecordType*> declared;
  for (const auto& [type, id] : signalBus.Declarations()) {
    if (id != inject::Id()) continue;
    const auto found = std::ranges::find(analytic, type, &types::RecordType::token);
    if (found != analytic.end() && !std::ranges::count(declared, *found)) declared.push_back(*found);
  }
  return declared;
}

AbstractAnalytic& AbstractAnalytic::AddHandler(std::unique_ptr<IAnalyticHandler> handler) {
  analyticHandlers_.push_back(std::move(handler));
  return *this;
}

AbstractAnalytic& AbstractAnalytic::AddCustom(SignalType signal) {
  if (std::ranges::count(customSignalTypesWithId_, signal.type, &SignalType::type))
    throw types::DuplicateKeyError("[AbstractAnalytic] " + signal.type.Name() + " has an id already");
  customSignalTypesWithId_.push_back(std::move(signal));
  return *this;
}

void AbstractAnalytic::Init() {
  using Proxifier::SignalProxyAfter, Proxifier::SignalProxyBefore;
  disposables_.Add(signalBus_.Subscribe<SignalProxyBefore>([this](const SignalProxyBefore& signal) {
    for (const auto& handler : analyticHandlers_) handler->HandleSignalProxyBefore(*signal.MethodMessage);
  }));
  disposables_.Add(signalBus_.Subscribe<SignalProxyAfter>([this](const SignalProxyAfter& signal) {
    for (const auto& handler : analyticHandlers_) handler->HandleSignalProxyAfter(*signal.ReturnMessage);
  }));
  for (const types::RecordType* record : SignalTypesGetter::GetSignalTypes(signalBus_))
    Hear({record->token(), record});
  for (const SignalType& signal : customSignalTypesWithId_) Hear(signal);
  for (const auto& handler : analyticHandlers_) handler->HandleAnalyticables(analyticables_);
}

void AbstractAnalytic::Hear(const SignalType& signal) {
  const auto dispatch = [this, type = signal.type, record = signal.record](const void* data) {
    for (const auto& handler : analyticHandlers_) handler->HandleSignal({type, record, data});
  };
  disposables_.Add(signalBus_.Subscribe(signal.type, dispatch, signal.id));
}

}  // namespace Libs::Analytics
