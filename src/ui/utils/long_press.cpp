/*
 * Turns a held finger into an event: pressing starts a timer, and lifting the finger or hiding the
 * object clears it before it fires.
 */
#include "ui/utils/long_press.h"

#include "engine/device/device.h"
#include "rx/scheduler.h"

namespace Core::Utils::Ui {

void ObservablePointerStayTrigger::OnPointerDown(const engine::PointerEvent& event) {
  // The event is copied into the callback, because the reference is gone when the timer fires.
  timer_.Set(engine::Device::Current().scheduler().After(delaySec_, [this, event] { events_.Next(event); }));
}

rx::Stream<engine::PointerEvent> UiExtensions::OnPointerStayAsObservable(const engine::Component* component,
                                                                         float delaySec) {
  if (!component || component->IsDestroyed()) {
    return rx::Stream<engine::PointerEvent>([](const auto& /*next*/, const auto& completed) {
      if (completed) completed();
      return rx::Subscription();
    });
  }
  // Listeners on one object share this trigger.
  auto& trigger = component->object().GetOrAdd<ObservablePointerStayTrigger>();
  trigger.delaySec(delaySec);
  return trigger.Events();
}

}  // namespace Core::Utils::Ui
