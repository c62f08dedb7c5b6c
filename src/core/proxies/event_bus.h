#pragma once

// The game itself does not use this: it makes an EventBus, but nobody publishes or listens.

#include <span>
#include <string>
#include <vector>

#include "core/proxies/notifier.h"
#include "rx/subscription.h"
#include "types/record.h"

// Carries results and arguments of proxied service calls to objects that listen for them, without either side
// knowing the other. Both say by attributes what they publish or hear, under names of events.
namespace Proxifier {

ENUM(PublisherValuePlace, (ReturnValue, 0), (Parameter, 1))

// On an operation of a proxied interface.
struct PublisherAttribute {
  std::string Event;
  PublisherValuePlace ValuePlace = PublisherValuePlace::ReturnValue;
  // Of the argument, from 0.
  int Index = 0;
};

// On a described field or operation of a listener.
//
// A field takes every value that fits its type. One that refers to a text, slider or toggle shows the value
// there. An operation needs exactly one parameter.
struct ListenerAttribute {
  std::string Event;
};

// The described parts of a listener, with the objects that they belong to.
struct ListenerParts {
  std::span<const types::Field> slots;
  void* record = nullptr;
  std::span<const types::Operation> methods;
  void* target = nullptr;
};

struct IEventListener {
  virtual ~IEventListener() = default;
  virtual ListenerParts Parts() = 0;
};

// class CraftPanel final : public AEventListener<CraftPanel> { … } has a RECORD, OPERATIONS or both.
template <class T>
class AEventListener : public Implements<IEventListener> {
 public:
  ListenerParts Parts() override {
    ListenerParts parts;
    T* const listener = static_cast<T*>(this);
    if constexpr (requires { typename T::DescribedAs; }) {
      parts.slots = types::RecordTypeOf<typename T::DescribedAs>().fields();
      parts.record = static_cast<typename T::DescribedAs*>(listener);
    }
    if constexpr (requires { typename T::DescribedClass; }) {
      parts.methods = T::DescribeOperations();
      parts.target = static_cast<typename T::DescribedClass*>(listener);
    }
    return parts;
  }
};

class EventBus final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(EventBus(std::vector<IEventListener*> listeners, inject::SignalBus& signalBus));

  void Initialize() override;
  void Dispose() override;

 private:
  void Process(const IReturnMessage& message) const;

  std::vector<IEventListener*> listeners_;
  inject::SignalBus& signalBus_;
  rx::Subscription subscription_;
};

}  // namespace Proxifier
