/*
 * Queues what fingers do and, at the input moment of a frame, turns it into events for scene
 * objects. Add checks a touch against the fingers that are down and queues it; Deliver takes the
 * queue and hands its touches to Press, Move or Release. A press picks the front-most graphic, and
 * the finger keeps that object until its release, so drags go there even after the finger has left
 * it. Raycasters enter and leave the shared list as they are enabled and disabled.
 */
#include "engine/canvas/pointer.h"

#include <algorithm>
#include <vector>

#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "engine/device/device.h"

namespace engine {

namespace {

struct Touch {
  enum class Kind { Press, Move, Release } kind;
  int finger;
  types::Vector2 position;
};

struct Finger {
  PointerEvent event;
  // What the touch struck first of all.
  Handle<SceneObject> struck;
  // Set once a handler has taken a begin or a drag; the release then ends a drag and clicks
  // nothing.
  bool drags = false;
};

// To the nearest object from there upwards that handles the event.
template <class Handler>
bool SendUp(SceneObject* from, void (Handler::*handle)(const PointerEvent&), const PointerEvent& event) {
  SceneObject* handler = FindHandler<Handler>(from);
  return handler && Send(*handler, handle, event);
}

}  // namespace

struct Pointers::State {
  // Those for the next frame, and those of this one; the two lists take turns.
  std::vector<Touch> touches;
  std::vector<Touch> delivering;
  // The fingers that are down, once all touches are through.
  std::vector<int> down;
  std::vector<Finger> fingers;
  bool anyTouch = false;
  std::vector<GraphicRaycaster*> raycasters;
  Hook hook;

  void Add(Touch::Kind kind, int finger, const types::Vector2& position) {
    const auto found = std::ranges::find(down, finger);
    // A press needs a finger that is not down, a move or release one that is. The list down
    // changes at once, ahead of fingers, so a press and its release may be queued within the same
    // frame.
    if ((kind == Touch::Kind::Press) != (found == down.end())) {
      throw types::InvalidOperationError(
          "Finger " + std::to_string(finger) +
          (found == down.end() ? " is not on the screen" : " is on the screen already"));
    }
    if (kind == Touch::Kind::Press) down.push_back(finger);
    if (kind == Touch::Kind::Release) down.erase(found);
    touches.push_back({kind, finger, position});
  }

  void Deliver() {
    // Worked out before delivery, because a finger that presses and lifts within this batch is
    // gone from the list afterwards.
    anyTouch = !touches.empty() || !fingers.empty();
    delivering.clear();
    // Touches that a handler queues during the loop land in the other list and wait for the next
    // delivery, leaving this iteration undisturbed.
    delivering.swap(touches);
    for (const Touch& touch : delivering) {
      if (touch.kind == Touch::Kind::Press) {
        Press(touch);
        continue;
      }
      // Relies on Add, which lets a move or release in only after a press.
      const auto finger =
          std::ranges::find(fingers, touch.finger, [](const Finger& f) { return f.event.finger; });
      if (touch.kind == Touch::Kind::Move) {
        Move(*finger, touch.position);
      } else {
        const Finger released = *finger;
        fingers.erase(finger);
        Release(released);
      }
    }
  }

  void Press(const Touch& touch) {
    const PointerEvent event{touch.position, touch.position, {0, 0}, touch.finger};
    SceneObject* struck = FrontMost(touch.position);
    // Noted even when nothing was struck, since later moves and the release look the finger up.
    fingers.push_back({event, struck});
    SendUp(struck, &PointerDownHandler::OnPointerDown, event);
  }

  void Move(Finger& finger, const types::Vector2& position) {
    finger.event.delta = position - finger.event.position;
    finger.event.position = position;
    // Each move offers the begin again until a handler takes it. An object that handles only
    // OnDrag starts a drag too. With neither, the finger may wander and still click.
    if (!finger.drags)
      finger.drags = SendUp(finger.struck.Get(), &BeginDragHandler::OnBeginDrag, finger.event);
    if (SendUp(finger.struck.Get(), &DragHandler::OnDrag, finger.event)) finger.drags = true;
  }

  void Release(Finger finger) {
    finger.event.delta = {0, 0};
    SceneObject* struck = finger.struck.Get();
    // Looked up before OnPointerUp, whose handler may hide or move what lies under the finger. A
    // release brings no position, so the last known one counts.
    SceneObject* under = FrontMost(finger.event.position);
    SendUp(struck, &PointerUpHandler::OnPointerUp, finger.event);
    // The drop comes before the end of the drag. A click needs press and release to lead to the
    // same click handler, not the same graphic: pressing a button's label and releasing on its
    // image clicks.
    if (finger.drags) {
      SendUp(under, &DropHandler::OnDrop, finger.event);
      SendUp(struck, &EndDragHandler::OnEndDrag, finger.event);
    } else if (SceneObject* clicked = FindHandler<PointerClickHandler>(struck);
               clicked && clicked == FindHandler<PointerClickHandler>(under)) {
      Send(*clicked, &PointerClickHandler::OnPointerClick, finger.event);
    }
  }

  SceneObject* FrontMost(const types::Vector2& position) {
    // Sorted at each search because orders may change at any time. Stable, so canvases of equal
    // order keep their places in the list.
    std::ranges::stable_sort(raycasters, std::greater<>(), [](const GraphicRaycaster* raycaster) {
      const Canvas* canvas = raycaster->object().Get<Canvas>();
      return canvas ? canvas->sortingOrder() : 0;
    });
    std::vector<Graphic*> hits;
    for (const GraphicRaycaster* raycaster : raycasters) {
      if (raycaster->IsDestroyed()) continue;
      try {
        raycaster->Raycast(position, hits);
      } catch (...) {
        types::Log::CurrentException(raycaster->object().name());
      }
      // The first raycaster with a hit decides; canvases further back are not asked.
      if (!hits.empty()) return &hits.front()->object();
    }
    return nullptr;
  }
};

Pointers::Pointers(Device& device) : state_(std::make_unique<State>()) {
  state_->hook = device.frame().On(Moment::Input, [this] { state_->Deliver(); });
}

// Defined here because the unique_ptr needs the complete State to delete it.
Pointers::~Pointers() = default;

void Pointers::Press(const types::Vector2& position, int finger) {
  state_->Add(Touch::Kind::Press, finger, position);
}

void Pointers::Move(const types::Vector2& position, int finger) {
  state_->Add(Touch::Kind::Move, finger, position);
}

void Pointers::Release(int finger) { state_->Add(Touch::Kind::Release, finger, {}); }

SceneObject* Pointers::Struck(const types::Vector2& position) { return state_->FrontMost(position); }

bool Pointers::AnyTouch() const { return state_->anyTouch; }

void GraphicRaycaster::OnEnabled() {
  auto& raycasters = Device::Current().Part<Pointers>().state_->raycasters;
  // Of canvases with the same order, the latest lies in front.
  raycasters.insert(raycasters.begin(), this);
}

void GraphicRaycaster::OnDisabled() {
  std::erase(Device::Current().Part<Pointers>().state_->raycasters, this);
}

}  // namespace engine
