#pragma once

#include "engine/canvas/pointer.h"
#include "rx/subscription.h"

namespace Core::Utils::Ui {

// Tells of a finger that stays on its object, once for each press.
class ObservablePointerStayTrigger final : public engine::PointerTrigger,
                                           public engine::PointerDownHandler,
                                           public engine::PointerUpHandler {
 public:
  static constexpr bool OnePerObject = true;

  void delaySec(float seconds) { delaySec_ = seconds; }

  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent&) override { timer_.Clear(); }
  // A hidden object does not hear the finger leave.
  void OnDisabled() override { timer_.Clear(); }

 private:
  float delaySec_ = 0;
  rx::SerialSubscription timer_;
};

inline namespace UiExtensions {

// The presses on the component's object that last so many seconds; the latest call sets the time for all who
// listen there. Without a component the stream is empty.
rx::Stream<engine::PointerEvent> OnPointerStayAsObservable(const engine::Component* component,
                                                           float delaySec);

}  // namespace UiExtensions
}  // namespace Core::Utils::Ui
