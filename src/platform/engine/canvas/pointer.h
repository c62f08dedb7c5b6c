#pragma once

#include <memory>

#include "engine/objects/scene_object.h"
#include "rx/subject.h"
#include "types/log.h"
#include "types/maths.h"

namespace engine {

class Device;
class GraphicRaycaster;

// What a finger does, in pixels from the lower left corner of the screen.
struct PointerEvent {
  types::Vector2 position;
  types::Vector2 pressPosition;
  // The movement since the last event of this finger.
  types::Vector2 delta;
  int finger = 0;
};

// Components that want to hear of fingers derive from these as well.
struct PointerDownHandler {
  virtual void OnPointerDown(const PointerEvent& event) = 0;

 protected:
  ~PointerDownHandler() = default;
};

struct PointerUpHandler {
  virtual void OnPointerUp(const PointerEvent& event) = 0;

 protected:
  ~PointerUpHandler() = default;
};

struct PointerClickHandler {
  virtual void OnPointerClick(const PointerEvent& event) = 0;

 protected:
  ~PointerClickHandler() = default;
};

struct BeginDragHandler {
  virtual void OnBeginDrag(const PointerEvent& event) = 0;

 protected:
  ~BeginDragHandler() = default;
};

struct DragHandler {
  virtual void OnDrag(const PointerEvent& event) = 0;

 protected:
  ~DragHandler() = default;
};

struct EndDragHandler {
  virtual void OnEndDrag(const PointerEvent& event) = 0;

 protected:
  ~EndDragHandler() = default;
};

struct DropHandler {
  virtual void OnDrop(const PointerEvent& event) = 0;

 protected:
  ~DropHandler() = default;
};

// Null for a component that has no such handler, is disabled, or was taken off its object.
template <class Handler>
Handler* EnabledHandler(Component& component) {
  const bool isGone = component.IsDestroyed() && !component.object().IsDestroyed();
  return component.enabled() && !isGone ? dynamic_cast<Handler*>(&component) : nullptr;
}

// Lets every enabled component of this very object that has the handler handle the event; false when none has
// it. Send(object, &PointerClickHandler::OnPointerClick, event) clicks on the object, whatever covers it.
template <class Handler>
bool Send(SceneObject& object, void (Handler::*handle)(const PointerEvent&), const PointerEvent& event) {
  // Asked only once: the first handler may hide the object, as a button does that closes its window.
  if (!object.ActiveInHierarchy()) return false;
  bool handled = false;
  // By place, since a handler may add components; those hear the next event.
  for (std::size_t at = 0, end = object.components().size(); at < end; ++at) {
    Handler* const handler = EnabledHandler<Handler>(*object.components()[at]);
    if (!handler) continue;
    handled = true;
    try {
      (handler->*handle)(event);
    } catch (...) {
      types::Log::CurrentException(object.name());
    }
  }
  return handled;
}

// The nearest object from there upwards that has an enabled component with the handler, or null.
template <class Handler>
SceneObject* FindHandler(SceneObject* from) {
  for (SceneObject* object = from; object; object = object->parent()) {
    if (!object->ActiveInHierarchy()) continue;
    for (Component* component : object->components()) {
      if (EnabledHandler<Handler>(*component)) return object;
    }
  }
  return nullptr;
}

// The fingers on the screen. A touch strikes the front-most graphic that blocks touches, and each of its
// events goes to the nearest object from there upwards that handles that kind. One per device:
// device.Part<Pointers>().
class Pointers {
 public:
  explicit Pointers(Device& device);
  ~Pointers();

  // What the player does; it reaches the handlers in the next frame, in this order. A finger presses before
  // it moves or is released, or an InvalidOperationError is raised.
  void Press(const types::Vector2& position, int finger = 0);
  void Move(const types::Vector2& position, int finger = 0);
  void Release(int finger = 0);

  // What a touch there would strike, or null.
  SceneObject* Struck(const types::Vector2& position);
  // Whether a finger is on the screen in this frame, however briefly. Events made by code are no touches.
  bool AnyTouch() const;

 private:
  friend class GraphicRaycaster;
  struct State;
  std::unique_ptr<State> state_;
};

// Turns the events of one kind on its object into a stream, which ends with the object.
class PointerTrigger : public Component {
 public:
  const rx::Stream<PointerEvent>& Events() const { return events_; }
  void OnDestroyed() override { events_.Complete(); }

 protected:
  rx::Subject<PointerEvent> events_;
};

class PointerDownTrigger final : public PointerTrigger, public PointerDownHandler {
 public:
  void OnPointerDown(const PointerEvent& event) override { events_.Next(event); }
};

class PointerUpTrigger final : public PointerTrigger, public PointerUpHandler {
 public:
  void OnPointerUp(const PointerEvent& event) override { events_.Next(event); }
};

class PointerClickTrigger final : public PointerTrigger, public PointerClickHandler {
 public:
  void OnPointerClick(const PointerEvent& event) override { events_.Next(event); }
};

class BeginDragTrigger final : public PointerTrigger, public BeginDragHandler {
 public:
  void OnBeginDrag(const PointerEvent& event) override { events_.Next(event); }
};

class DragTrigger final : public PointerTrigger, public DragHandler {
 public:
  void OnDrag(const PointerEvent& event) override { events_.Next(event); }
};

class EndDragTrigger final : public PointerTrigger, public EndDragHandler {
 public:
  void OnEndDrag(const PointerEvent& event) override { events_.Next(event); }
};

class DropTrigger final : public PointerTrigger, public DropHandler {
 public:
  void OnDrop(const PointerEvent& event) override { events_.Next(event); }
};

// EventsOf<DragTrigger>(image): what fingers do to the component's object.
template <std::derived_from<PointerTrigger> Trigger>
const rx::Stream<PointerEvent>& EventsOf(const Component& component) {
  return component.object().GetOrAdd<Trigger>().Events();
}

}  // namespace engine
