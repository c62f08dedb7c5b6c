/*
 * Wraps the message of a proxied call in a signal and fires it on the bus; the shared pointer lets
 * subscribers keep the message.
 */
#include "core/proxies/notifier.h"

#include "inject/signal_bus.h"

namespace Proxifier {

ProxySignalNotifier::ProxySignalNotifier(inject::SignalBus& signalBus) : signalBus_(signalBus) {}

void ProxySignalNotifier::Before(const std::shared_ptr<const IMethodMessage>& message) {
  signalBus_.Fire(SignalProxyBefore{message});
}

void ProxySignalNotifier::After(const std::shared_ptr<const IReturnMessage>& message) {
  signalBus_.Fire(SignalProxyAfter{message});
}

}  // namespace Proxifier
