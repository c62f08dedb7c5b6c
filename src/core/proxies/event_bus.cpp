/*
 * Turns each finished call of a proxied service into values for listeners. Process runs on every
 * SignalProxyAfter: for each publisher attribute of the operation it takes one value from the
 * message, then goes through the listeners and hands the value to the fields and operations that
 * name the same event. Give stores or shows it in a field, Call passes it to an operation. A value
 * that does not fit is logged or passed over, and the next listener still gets its turn.
 */
#include "core/proxies/event_bus.h"

#include <algorithm>

#include "core/values/type_casts.h"
#include "engine/canvas/widgets.h"
#include "inject/signal_bus.h"
#include "types/log.h"
#include "types/text.h"

namespace Proxifier {
namespace {

namespace Casts = Core::Utils::AdditionalTypeExtensions;

types::Value PublishedValue(const PublisherAttribute& publisher, const IReturnMessage& message) {
  switch (publisher.ValuePlace) {
    case PublisherValuePlace::ReturnValue:
      return message.ReturnValue();
    case PublisherValuePlace::Parameter: {
      const auto& args = message.Args();
      // A negative index becomes a huge one here and fails the same check. With Index 1 and one
      // argument, 1 < 1 is false: the log asks for 2 args, and the empty value makes Process skip
      // this publisher.
      const auto index = static_cast<std::size_t>(publisher.Index);
      if (index < args.size()) return args[index];
      types::Log::Error(
          types::Format("Publish attribute has param index =  {0} but method {1} args count = "
                        "{2}. Method should have at least {3} args",
                        publisher.Index, message.MethodInfo()->name, args.size(), publisher.Index + 1));
      return {};
    }
  }
  types::ThrowUnhandled(publisher.ValuePlace);
}

void ShowOn(engine::Slider& slider, const types::Value& value) {
  if (value.Is<int>())
    slider.value(static_cast<float>(value.Get<int>()));
  else if (value.Is<float>())
    slider.value(value.Get<float>());
  else
    types::Log::Error("Slider should subscribe on parameter of types int or float");
}

void ShowOn(engine::Toggle& toggle, const types::Value& value) {
  if (value.Is<bool>())
    toggle.isOn(value.Get<bool>());
  else
    types::Log::Error("Toggle should subscribe on parameter of type bool");
}

void Give(const types::Field& slot, void* record, const types::Value& value) {
  // Plain assignment goes first; what it refuses can still be shown by a field that refers to a
  // control. Other fields are passed over without a log.
  if (Casts::TryAssign(slot.Type(), slot.In(record), value)) return;
  const auto* reference = dynamic_cast<const engine::ObjectReferenceType*>(&slot.Type());
  if (!reference) return;
  // If this is null, all three casts fail and nothing is shown.
  engine::Object* const control = reference->Get(slot.In(record));
  if (auto* text = dynamic_cast<engine::Text*>(control))
    text->text(value.ToText());
  else if (auto* slider = dynamic_cast<engine::Slider*>(control))
    ShowOn(*slider, value);
  else if (auto* toggle = dynamic_cast<engine::Toggle*>(control))
    ShowOn(*toggle, value);
}

void Call(const types::Operation& method, void* target, const types::Value& value) {
  if (method.parameters.size() != 1) {
    types::Log::Error(std::string(method.name) +
                      " should contain only one parameter if you want to use it as listener");
  } else if (const auto argument = Casts::TryCast(*method.parameters.front(), value)) {
    method.call(target, {&*argument, 1});
  } else {
    types::Log::Error(std::string(method.name) + " has parameter not castable from " +
                      value.Type()->token().Name());
  }
}

// Two attributes with the same event on one field or operation still give it the value once.
bool Hears(const types::AttributeList& attributes, const std::string& event) {
  return std::ranges::any_of(attributes.All<ListenerAttribute>(),
                             [&](const ListenerAttribute* listener) { return listener->Event == event; });
}

}  // namespace

EventBus::EventBus(std::vector<IEventListener*> listeners, inject::SignalBus& signalBus)
    : listeners_(std::move(listeners)), signalBus_(signalBus) {}

void EventBus::Initialize() {
  // The callback keeps a bare this, so the subscription must not outlive the bus; Dispose ends it.
  subscription_ = signalBus_.Subscribe<SignalProxyAfter>(
      [this](const SignalProxyAfter& signal) { Process(*signal.ReturnMessage); });
}

void EventBus::Dispose() { subscription_.Dispose(); }

void EventBus::Process(const IReturnMessage& message) const {
  if (!message.MethodInfo()) return;
  for (const PublisherAttribute* publisher : message.MethodInfo()->attributes.All<PublisherAttribute>()) {
    const types::Value value = PublishedValue(*publisher, message);
    // Empty for an operation without result or an index out of range.
    if (value.IsEmpty()) continue;
    for (IEventListener* listener : listeners_) {
      const ListenerParts parts = listener->Parts();
      for (const types::Field& slot : parts.slots) {
        if (Hears(slot.attributes, publisher->Event)) Give(slot, parts.record, value);
      }
      for (const types::Operation& method : parts.methods) {
        if (Hears(method.attributes, publisher->Event)) Call(method, parts.target, value);
      }
    }
  }
}

}  // namespace Proxifier
