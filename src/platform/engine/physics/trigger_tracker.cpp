/*
 * Turns changes in what colliders overlap into enter, stay and exit calls. Bodies that may have
 * changed are stirred; a step compares what each overlaps now with the list it was told, gathers
 * the pairs that began or ended, and only then tells exits, enters and stays, in that order. A
 * pair stands in the lists of both its colliders, which Enter and Exit update just before telling.
 * Handlers on the collider's object and subscribers to its streams are both reached through Tell.
 */
#include "engine/physics/trigger_tracker.h"

#include <algorithm>
#include <utility>

#include "engine/objects/scene_object.h"
#include "engine/physics/physics_world.h"
#include "types/log.h"

namespace engine {
namespace {

// The lists go from body to body; with this much room from the start they seldom have to grow.
constexpr std::size_t UsualOverlaps = 8;

TriggerState& StateOf(const Collider& collider) { return PhysicsBody::Of(collider).triggers; }

TriggerStreams& StreamsOf(Collider& collider) {
  std::unique_ptr<TriggerStreams>& streams = StateOf(collider).streams;
  if (!streams) {
    streams = std::make_unique<TriggerStreams>();
    collider.OnPoseChanged();  // so that what overlaps already is watched from the next step on
  }
  return *streams;
}

bool IsEnabled(const Collider& collider) { return PhysicsBody::Of(collider).world != nullptr; }

}  // namespace

rx::Stream<Handle<Collider>> TriggerEnters(Collider& collider) { return StreamsOf(collider).enters; }
rx::Stream<Handle<Collider>> TriggerStays(Collider& collider) { return StreamsOf(collider).stays; }
rx::Stream<Handle<Collider>> TriggerExits(Collider& collider) { return StreamsOf(collider).exits; }

std::span<const Handle<Collider>> TriggerOverlaps(const Collider& collider) {
  return StateOf(collider).overlaps;
}

void TriggerTracker::Stir(PhysicsBody& body) {
  // The flag keeps a body in the list once, however often it changes before the step.
  if (!std::exchange(body.triggers.stirred, true)) stirred_.emplace_back(&body.collider);
}

void TriggerTracker::Step(PhysicsWorld& world) {
  world.CatchUp(0);
  for (const Handle<Collider>& collider : stirred_) Compare(PhysicsBody::Of(*collider), world);
  // Emptied before anybody is told, so that a body stirred by a listener stays noted for the next
  // step.
  stirred_.clear();

  // What the listeners change from here on is a matter of the next step.
  for (const auto& [one, other] : exits_) {
    Exit(*one, other);
    Exit(*other, one);
  }
  exits_.clear();
  for (const auto& [one, other] : enters_) {
    Enter(*one, other);
    Enter(*other, one);
  }
  enters_.clear();
  TellStays();
}

void TriggerTracker::Clear() {
  for (const Handle<Collider>& collider : stirred_) StateOf(*collider).overlaps.clear();
  stirred_.clear();
  watched_.clear();
}

// Notes what the body has entered and left. A pair of two stirred bodies is left to the later one.
void TriggerTracker::Compare(PhysicsBody& body, PhysicsWorld& world) {
  TriggerState& state = body.triggers;
  // Cleared before the pairs are looked at. If A and B are both stirred, A's turn skips the pair
  // because B still is, and B's turn notes it, so it is told once.
  state.stirred = false;
  world.FindTriggerOverlaps(body, found_);
  // Marks find the difference without searching. Told A and B, found B and C: B and C are marked,
  // A is unmarked and so exits, B loses its mark, and C, still marked, enters. Every mark is false
  // again afterwards, as the next comparison needs.
  for (PhysicsBody* other : found_) other->triggers.marked = true;
  for (const Handle<Collider>& other : state.overlaps) {
    TriggerState& otherState = StateOf(*other);
    const bool remains = std::exchange(otherState.marked, false);
    if (!remains && !otherState.stirred) exits_.push_back({&body.collider, other});
  }
  for (PhysicsBody* other : found_) {
    const bool isNew = std::exchange(other->triggers.marked, false);
    if (isNew && !other->triggers.stirred) enters_.push_back({&body.collider, &other->collider});
  }
  // Streams may have been asked for after these overlaps were entered, when Enter had no reason to
  // watch.
  if (state.streams && !state.overlaps.empty()) Watch(body.collider);
}

void TriggerTracker::Enter(Collider& collider, const Handle<Collider>& other) {
  TriggerState& state = StateOf(collider);
  // Takes over the memory of a list emptied earlier.
  if (state.overlaps.empty() && !spareLists_.empty()) {
    state.overlaps = std::move(spareLists_.back());
    spareLists_.pop_back();
  }
  state.overlaps.reserve(UsualOverlaps);
  state.overlaps.push_back(other);
  // Stirred again so that the next step compares it, although it was disabled after its own turn.
  if (!IsEnabled(collider)) Stir(PhysicsBody::Of(collider));  // by an earlier listener of this step
  if (!state.watched && (state.streams || collider.object().Get<TriggerHandler>())) Watch(collider);
  // Told after the list has grown, so a listener that reads the overlaps finds the new one there.
  Tell(collider, other, &TriggerHandler::OnTriggerEnter, &TriggerStreams::enters);
}

void TriggerTracker::Exit(Collider& collider, const Handle<Collider>& other) {
  std::vector<Handle<Collider>>& overlaps = StateOf(collider).overlaps;
  // The other must be in the list, as erasing the end iterator is undefined. Pairs are entered on
  // both sides, which keeps this true.
  overlaps.erase(std::ranges::find(overlaps, other));
  if (overlaps.empty()) spareLists_.push_back(std::exchange(overlaps, {}));
  Tell(collider, other, &TriggerHandler::OnTriggerExit, &TriggerStreams::exits);
}

// A cast that fails is dear, and a crowd has hundreds of stays in each step.
TriggerHandler* TriggerTracker::AsHandler(Component& component) {
  // Whether the cast succeeds depends on the component's actual class alone, so one failure
  // answers for all objects of that class.
  if (deafClasses_.contains(&typeid(component))) return nullptr;
  auto* const handler = dynamic_cast<TriggerHandler*>(&component);
  if (!handler) deafClasses_.insert(&typeid(component));
  return handler;
}

void TriggerTracker::Tell(Collider& collider, const Handle<Collider>& other,
                          void (TriggerHandler::*callback)(const Handle<Collider>&),
                          rx::Subject<Handle<Collider>> TriggerStreams::*stream) {
  const SceneObject& object = collider.object();
  // An exception from one listener is logged under the object's name, and the others still hear.
  const auto guarded = [&](const auto& call) {
    try {
      call();
    } catch (...) {
      types::Log::CurrentException(object.name());
    }
  };
  // By position: a handler may add components.
  for (std::size_t i = 0, count = object.components().size(); i < count; ++i) {
    Component* component = object.components()[i];
    auto* handler = component->IsDestroyed() ? nullptr : AsHandler(*component);
    if (handler) guarded([&] { (handler->*callback)(other); });
  }
  // Looked up after the handlers, so streams that one of them has just asked for get this event
  // too.
  if (TriggerStreams* streams = StateOf(collider).streams.get())
    guarded([&] { (streams->*stream).Next(other); });
}

void TriggerTracker::Watch(Collider& collider) {
  if (!std::exchange(StateOf(collider).watched, true)) watched_.emplace_back(&collider);
}

void TriggerTracker::TellStays() {
  // Whoever has no overlaps left is dropped and its flag cleared in the same pass, so that a later
  // Enter can watch it again.
  std::erase_if(watched_, [](const Handle<Collider>& collider) {
    TriggerState& state = StateOf(*collider);
    state.watched = !state.overlaps.empty();
    return !state.watched;
  });
  for (const Handle<Collider>& collider : watched_) {
    for (const Handle<Collider>& other : StateOf(*collider).overlaps) {
      // Checked for each pair, as an earlier listener may have disabled either collider while the
      // pair is still listed until its exit.
      if (IsEnabled(*collider) && IsEnabled(*other))
        Tell(*collider, other, &TriggerHandler::OnTriggerStay, &TriggerStreams::stays);
    }
  }
}

}  // namespace engine
