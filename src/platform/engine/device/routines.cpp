/*
 * Runs coroutines piecemeal at three moments of the frame. Each started routine has a RoutineRun,
 * which tracks the chain of routines awaiting one another and resumes the innermost. Begin runs a
 * routine at once up to its first wait; Resume later continues those whose wait is due at that
 * moment. Stopping only marks a run, and marked or ended runs leave the list when no loop is going
 * over it.
 */
#include "engine/device/routines.h"

#include <algorithm>

#include "engine/device/clock.h"
#include "engine/objects/scene_object.h"
#include "types/function_name.h"
#include "types/log.h"
#include "types/numbers.h"

namespace engine {
namespace detail {

// A started routine with those that it waits for.
struct RoutineRun {
  const Clock& clock;
  // Kept until the routine is gone, which may still refer to it.
  Handle<Component> owner;
  // Tells a routine started without an owner from one whose owner is gone; only the latter is
  // over.
  bool hasOwner;
  Routine outermost;
  // The one to resume next; null when all have ended.
  Routine::Frame innermost;
  RoutineWait wait = {};
  std::int64_t startFrame = 0;
  double startTime = 0;
  // Set by RoutineWait to end the loop in Advance until a later moment.
  bool waits = false;
  bool isStopped = false;
  std::exception_ptr latestError = nullptr;
  std::vector<RoutinePlace> trailOfError = {};

  bool IsOver() const { return isStopped || !innermost || (hasOwner && !owner); }

  bool IsDue() const {
    // Waits for the other moments end at their next turn, whatever the time.
    if (wait.moment != Moment::Routines) return true;
    // Takes at least one new frame, even for 0 seconds. A wait of 1 second begun at 2.0 is due
    // from about 2.999999 on, unless its condition still holds.
    return clock.frameCount() > startFrame && clock.time() + Clock::Rounding >= startTime + wait.seconds &&
           !(wait.holds && wait.holds(wait.awaiter));
  }

  std::vector<RoutinePlace> Trail() const {
    std::vector<RoutinePlace> trail;
    // Goes from the innermost outwards, so the result is reversed to put the outermost first.
    for (Routine::Frame frame = innermost; frame; frame = frame.promise().caller) {
      trail.push_back({types::FunctionNameOf(frame.promise().function).name, frame.promise().line});
    }
    std::ranges::reverse(trail);
    return trail;
  }

  // Routines hand over to each other here instead of calling each other, so that long chains need no stack.
  void Advance() {
    waits = false;
    while (!waits && !IsOver()) innermost.resume();
  }
};

}  // namespace detail

// Only relinks the chain. Returning void suspends the caller and leads back to the loop in
// RoutineRun::Advance, which resumes the awaited routine next.
void Routine::await_suspend(Frame caller, std::source_location at) {
  caller.promise().line = at.line();
  detail::RoutineRun* run = caller.promise().run;
  frame_.promise().run = run;
  frame_.promise().caller = caller;
  run->innermost = frame_;
}

void Routine::await_resume() const {
  // Raises the awaited routine's error at the caller's co_await, where it can be caught.
  if (frame_.promise().error) std::rethrow_exception(frame_.promise().error);
}

// Keeps the error for the awaiting routine or, at the outermost, for the log. The trail must be
// taken here, before End moves innermost on to the caller.
void Routine::promise_type::unhandled_exception() {
  error = std::current_exception();
  // The same one rises through the waiting routines.
  if (std::exchange(run->latestError, error) != error) run->trailOfError = run->Trail();
}

void Routine::promise_type::End::await_suspend(Frame frame) const noexcept {
  // The outermost has no caller, so this becomes null and the run is over.
  frame.promise().run->innermost = frame.promise().caller;
}

void RoutineWait::await_suspend(Routine::Frame frame, std::source_location at) const {
  frame.promise().line = at.line();
  detail::RoutineRun& run = *frame.promise().run;
  run.wait = *this;
  // A NaN would make the comparison in IsDue false forever.
  run.wait.seconds = types::ZeroIfNaN(seconds);
  run.startFrame = run.clock.frameCount();
  run.startTime = run.clock.time();
  run.waits = true;
}

bool RunningRoutine::IsRunning() const {
  const auto run = run_.lock();
  return run && !run->IsOver();
}

void RunningRoutine::Stop() {
  // A routine that stops itself still runs on to its next suspension.
  if (const auto run = run_.lock()) run->isStopped = true;
}

std::vector<RoutinePlace> RunningRoutine::Trail() const {
  const auto run = run_.lock();
  return run ? run->Trail() : std::vector<RoutinePlace>();
}

std::vector<RoutinePlace> RunningRoutine::TrailOfError() const {
  const auto run = run_.lock();
  return run ? run->trailOfError : std::vector<RoutinePlace>();
}

Routines::Routines(FrameLoop& frame, const Clock& clock) : clock_(clock) {
  for (const Moment moment : {Moment::PhysicsStepEnd, Moment::Routines, Moment::FrameEnd}) {
    hooks_.push_back(frame.On(moment, [this, moment] { Resume(moment); }));
  }
}

// Repeats because the destructors of dropped routines may start new ones.
Routines::~Routines() {
  while (!runs_.empty()) StopAll();
}

RunningRoutine Routines::Start(Component& owner, Routine routine) {
  // Read before the move below, which leaves the routine without it.
  const Routine::Frame frame = routine.frame_;
  return Begin(std::make_shared<detail::RoutineRun>(clock_, &owner, true, std::move(routine), frame));
}

RunningRoutine Routines::Start(Routine routine) {
  const Routine::Frame frame = routine.frame_;
  return Begin(std::make_shared<detail::RoutineRun>(clock_, nullptr, false, std::move(routine), frame));
}

void Routines::StopAll() {
  for (const auto& run : runs_) run->isStopped = true;
  // These are in their first stretch and not yet in runs_.
  for (detail::RoutineRun* run : beginning_) run->isStopped = true;
  if (!isResuming_) DropEnded();
}

RunningRoutine Routines::Begin(std::shared_ptr<detail::RoutineRun> run) {
  run->innermost.promise().run = run.get();
  // Works as a stack, since a routine may start others before its first wait.
  beginning_.push_back(run.get());
  Advance(*run);
  beginning_.pop_back();
  if (!run->IsOver()) runs_.push_back(run);
  return RunningRoutine(run);
}

void Routines::Advance(detail::RoutineRun& run) {
  run.Advance();
  // Still set when the run waits or was stopped; only a finished chain can have an uncaught error.
  if (run.innermost) return;
  const std::exception_ptr error = run.outermost.frame_.promise().error;
  if (!error) return;
  try {
    // Thrown again only to make it the current exception for the log.
    std::rethrow_exception(error);
  } catch (...) {
    types::Log::CurrentException(run.hasOwner ? run.owner->object().name() : std::string());
  }
}

void Routines::Resume(Moment moment) {
  isResuming_ = true;
  // Those that are started meanwhile have had their turn.
  for (std::size_t i = 0, count = runs_.size(); i < count; ++i) {
    // Holds its own reference, because starting a routine may move the list's storage.
    const std::shared_ptr<detail::RoutineRun> run = runs_[i];
    if (!run->IsOver() && run->wait.moment == moment && run->IsDue()) Advance(*run);
  }
  isResuming_ = false;
  DropEnded();
}

// Must not run inside the loop in Resume, whose indices would shift.
void Routines::DropEnded() {
  // They go once the list is in order again: the destructors of their locals may start and stop routines.
  std::vector<std::shared_ptr<detail::RoutineRun>> ended;
  std::erase_if(runs_, [&](const auto& run) {
    if (run->IsOver()) ended.push_back(run);
    return run->IsOver();
  });
}

}  // namespace engine
