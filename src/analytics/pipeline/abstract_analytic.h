#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "analytics/pipeline/handler.h"
#include "inject/container.h"
#include "inject/signal_bus.h"

namespace Libs::Analytics {

namespace SignalTypesGetter {
// The analytic signals that are declared without an id in the bus's container or above it, each once, in the
// order of their declarations.
std::vector<const types::RecordType*> GetSignalTypes(const inject::SignalBus& signalBus);
}  // namespace SignalTypesGetter

// A back end: hands the analytic signals, proxied calls and tagged views of one scene to each of its
// handlers, in the order in which those were added.
class AbstractAnalytic : public Implements<inject::IDisposable> {
 public:
  AbstractAnalytic(std::vector<IAnalyticable*> analyticables, inject::SignalBus& signalBus)
      : analyticables_(std::move(analyticables)), signalBus_(signalBus) {}

  AbstractAnalytic& AddHandler(std::unique_ptr<IAnalyticHandler> handler);
  template <class Handler, class... Needs>
  AbstractAnalytic& AddHandler(Needs&... needs) {
    return AddHandler(std::make_unique<Handler>(needs...));
  }

  // All handlers hear this signal too, where it is fired with that id. A DuplicateKeyError for a second id of
  // one signal.
  template <class Signal>
  AbstractAnalytic& AddCustomSignalTypeWithId(inject::Id id) {
    SignalType signal{types::TypeOf<Signal>(), nullptr, std::move(id)};
    if constexpr (types::DescribedRecord<Signal>) signal.record = &types::RecordTypeOf<Signal>();
    return AddCustom(std::move(signal));
  }

  // Once, after all that is added. While scenes change, the old one lives a few frames longer: from here on
  // its back end of the same class leaves the project's signals to this one, so that each counts once.
  void Init();
  void Dispose() override;

 private:
  struct SignalType {
    types::TypeToken type;
    const types::RecordType* record;
    inject::Id id = {};
  };

  AbstractAnalytic& AddCustom(SignalType signal);
  void Hear(const SignalType& signal);
  rx::SubscriptionGroup& GroupOf(types::TypeToken signal, const inject::Id& id = {});

  std::vector<IAnalyticable*> analyticables_;
  inject::SignalBus& signalBus_;
  std::vector<std::unique_ptr<IAnalyticHandler>> analyticHandlers_;
  std::vector<SignalType> customSignalTypesWithId_;
  rx::SubscriptionGroup toScene_;
  std::shared_ptr<rx::SubscriptionGroup> toProject_ = std::make_shared<rx::SubscriptionGroup>();
};

// Binds a back end with the class that gives it its handlers, early enough to hear what other services fire
// when they begin.
template <class BackEnd, class Initializer>
void InstallBackEnd(inject::Container& container) {
  container.BindSelfAndInterfaces<BackEnd>().Single().NonLazy();
  container.BindSelfAndInterfaces<Initializer>().InitializeOrder(-10).Single().NonLazy();
}

}  // namespace Libs::Analytics
