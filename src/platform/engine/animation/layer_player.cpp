/*
 * Runs one layer of a state machine by spending each frame's seconds piece by piece. Advance looks
 * for the soonest transition whose conditions hold, plays up to it, takes it and goes on with what
 * is left. Playing moves the time first, then sends the events that are due, then updates the
 * behaviours. Since these calls can change parameters or interrupt the animator, the choice is
 * made anew on each pass and the loops check for interruption between calls.
 */
#include "engine/animation/layer_player.h"

#include <algorithm>
#include <utility>

#include "engine/animation/animator.h"
#include "engine/device/clock.h"
#include "engine/objects/messages.h"
#include "engine/objects/scene_object.h"
#include "types/log.h"

namespace engine {

LayerPlayer::LayerPlayer(Animator& animator, const AnimatorController::Layer& layer) : animator_(animator) {
  for (const AnimatorController::State& plan : layer.states) {
    // Kept in the layer's order, because transitions name their target by index.
    State& state = states_.emplace_back(State{&plan});
    for (const AnimatorController::Behaviour& behaviour : plan.behaviours)
      state.behaviours.push_back(behaviour.Copy());
  }
}

// The frame is cut at the moments of its transitions, so that a long one skips no state and no event.
bool LayerPlayer::Advance(double seconds) {
  wasReset_ = false;
  for (State& state : states_) state.wasEnteredThisFrame = false;
  // The first Advance and the one after a Reset find no current state, so the layer needs at least
  // one.
  if (!current_) Enter(states_.front());
  while (!IsInterrupted()) {
    const Transition* next = NextTransition(seconds);
    const AnimatorController::State& state = *current_->plan;
    if (next && next->after <= time_) {
      Take(*next);
    } else if (next) {
      seconds = std::max(seconds - SecondsUntil(next->after), 0.0);
      // Puts the time exactly on the transition's mark, so the next pass can take it if its
      // conditions still hold.
      PlayUntil(next->after);
    } else if (state.length == 0 && time_ < 1) {
      PlayUntil(1);
    } else if (state.length > 0 && seconds > 0) {
      // Half a second at speed 2 in a state of length 4 adds 0.25. Seconds drop to 0, yet the loop
      // runs once more, for transitions that the callbacks have just made possible.
      PlayUntil(time_ + std::exchange(seconds, 0) * state.speed / state.length);
    } else {
      return true;
    }
  }
  return false;
}

void LayerPlayer::Reset() {
  wasReset_ = true;
  Exit();
}

void LayerPlayer::CollectBehaviours(std::vector<StateBehaviour*>& found) const {
  for (const State& state : states_) {
    for (const auto& behaviour : state.behaviours) found.push_back(behaviour.get());
  }
}

bool LayerPlayer::IsInterrupted() const {
  return wasReset_ || animator_.IsDestroyed() || !animator_.IsActiveAndEnabled();
}

const LayerPlayer::Transition* LayerPlayer::NextTransition(double seconds) const {
  const Transition* next = nullptr;
  // The margin lets in a transition that falls on the end of the frame but for a rounding error.
  // Of two with equal waits, the first in the list wins.
  double soonest = seconds + Clock::Rounding;
  for (const Transition& transition : current_->plan->transitions) {
    const double wait = SecondsUntil(transition.after);
    // Transitions may lead in a circle that takes no time.
    if (wait >= soonest || states_[transition.to].wasEnteredThisFrame) continue;
    if (!std::ranges::all_of(transition.conditions, [&](const auto& condition) { return Holds(condition); }))
      continue;
    next = &transition;
    soonest = wait;
  }
  return next;
}

bool LayerPlayer::Holds(const AnimatorController::Condition& condition) const {
  using enum AnimatorController::Comparison;
  const double value = animator_.Get(condition.parameter);
  switch (condition.comparison) {
    case Equal:
      return value == condition.value;
    case NotEqual:
      return value != condition.value;
    case Less:
      return value < condition.value;
    case Greater:
      return value > condition.value;
  }
  return false;
}

double LayerPlayer::SecondsUntil(double normalizedTime) const {
  // With length 2, speed 1 and time 0.25, a mark at 0.75 is 1 second away; a mark already passed
  // is 0 away.
  return std::max(normalizedTime - time_, 0.0) * current_->plan->length / current_->plan->speed;
}

void LayerPlayer::PlayUntil(double normalizedTime) {
  // An event may call Reset, which clears current_; the reference stays good because states_ never
  // changes after construction.
  const State& state = *current_;
  time_ = normalizedTime;
  SendEvents();
  for (std::size_t i = 0; i < state.entered && !IsInterrupted(); ++i)
    Call(*state.behaviours[i], &StateBehaviour::OnStateUpdate, state);
}

void LayerPlayer::SendEvents() {
  const AnimatorController::State& state = *current_->plan;
  while (!state.events.empty() && !IsInterrupted()) {
    // With 3 events and 7 sent, the next is number 1 of lap 2, so one placed at 0.5 is due at time
    // 2.5.
    const std::uint64_t lap = eventsSent_ / state.events.size();
    const AnimatorController::Event& event = state.events[eventsSent_ % state.events.size()];
    if ((lap > 0 && !state.loops) || static_cast<double>(lap) + event.at > time_) return;
    ++eventsSent_;
    SendMessage(animator_.object(), event.method, event.argument);
  }
}

void LayerPlayer::Take(const Transition& transition) {
  // Triggers are used up before the callbacks run, so one that a callback sets again is kept for a
  // later transition.
  for (const AnimatorController::Condition& condition : transition.conditions) {
    if (condition.parameter.kind == ParameterKind::Trigger) animator_.Set(condition.parameter, 0);
  }
  Exit();
  if (!wasReset_) Enter(states_[transition.to]);
}

void LayerPlayer::Enter(State& state) {
  current_ = &state;
  time_ = 0;
  eventsSent_ = 0;
  state.wasEnteredThisFrame = true;
  // Counted before the call, so a behaviour that resets the animator while entering still hears
  // its exit. Being disabled does not stop this loop.
  while (state.entered < state.behaviours.size() && !wasReset_ && !animator_.IsDestroyed())
    Call(*state.behaviours[state.entered++], &StateBehaviour::OnStateEnter, state);
}

void LayerPlayer::Exit() {
  // The state and its count are cleared before any callback, so a Reset from within an exit finds
  // nothing to leave twice.
  State* state = std::exchange(current_, nullptr);
  if (!state) return;
  for (std::size_t i = 0, count = std::exchange(state->entered, 0); i < count && !animator_.IsDestroyed();
       ++i)
    Call(*state->behaviours[i], &StateBehaviour::OnStateExit, *state);
}

void LayerPlayer::Call(StateBehaviour& behaviour, Callback callback, const State& state) const {
  const AnimatorController::State& plan = *state.plan;
  try {
    (behaviour.*callback)(animator_, {plan.name, plan.length, plan.speed, static_cast<float>(time_)});
  } catch (...) {
    types::Log::CurrentException(animator_.object().name());
  }
}

}  // namespace engine
