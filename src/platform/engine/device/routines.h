#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <memory>
#include <source_location>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/device/frame.h"
#include "engine/objects/component.h"

namespace engine {

class Clock;

namespace detail {
struct RoutineRun;
}

// Work that is spread over frames, written as a coroutine:
//
//   Routine Blink(Light& light) {
//     while (true) {
//       light.Toggle();
//       co_await Seconds(0.5);
//     }
//   }
//
// It may wait for NextFrame, Seconds, While, PhysicsStepEnd, FrameEnd, and for another routine, which then
// runs to its end. An exception rises through the waiting routines; one that leaves the outermost is logged.
// A routine keeps copies of its arguments but not a lambda's captures: hand over what it needs as arguments.
//
// g++ 12 destroys twice what a lambda or a plain struct holds that is made inside a co_await expression.
// Where it holds texts, lists or the like, give it a name in a line above.
class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Frame = std::coroutine_handle<promise_type>;

  explicit Routine(Frame frame) : frame_(frame) {}
  Routine(Routine&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(frame_, other.frame_);
    return *this;
  }
  ~Routine() {
    if (frame_) frame_.destroy();
  }

  // --- for co_await
  bool await_ready() const { return false; }
  void await_suspend(Frame caller, std::source_location at = std::source_location::current());
  void await_resume() const;

 private:
  friend class Routines;

  Frame frame_;
};

struct Routine::promise_type {
  struct End {
    bool await_ready() const noexcept { return false; }
    void await_suspend(Frame frame) const noexcept;
    void await_resume() const noexcept {}
  };

  detail::RoutineRun* run = nullptr;
  // The routine that waits for this one.
  Frame caller;
  std::exception_ptr error;
  // The signature of the routine's function, and the line of its latest wait.
  const char* function = "";
  unsigned line = 0;

  Routine get_return_object(std::source_location at = std::source_location::current()) {
    function = at.function_name();
    return Routine(Frame::from_promise(*this));
  }
  std::suspend_always initial_suspend() const { return {}; }
  End final_suspend() const noexcept { return {}; }
  void return_void() const {}
  void unhandled_exception();
};

// What a routine waits for.
struct RoutineWait {
  Moment moment = Moment::Routines;
  double seconds = 0;
  // Null, or whether to wait on.
  bool (*holds)(void* awaiter) = nullptr;
  void* awaiter = nullptr;

  bool await_ready() const { return false; }
  void await_suspend(Routine::Frame frame, std::source_location at = std::source_location::current()) const;
  void await_resume() const {}
};

inline RoutineWait NextFrame() { return {}; }
// Scaled game seconds; at least until the next frame.
inline RoutineWait Seconds(double seconds) { return {.seconds = seconds}; }
inline RoutineWait PhysicsStepEnd() { return {.moment = Moment::PhysicsStepEnd}; }
inline RoutineWait FrameEnd() { return {.moment = Moment::FrameEnd}; }

// Until the condition no longer holds. It is asked once a frame; one that does not hold now costs no frame.
template <class F>
class While {
  static_assert(std::is_trivially_destructible_v<F>, "capture references; see Routine");

 public:
  explicit While(F condition) : condition_(std::move(condition)) {}

  bool await_ready() { return !condition_(); }
  void await_suspend(Routine::Frame frame, std::source_location at = std::source_location::current()) {
    RoutineWait{.holds = &Holds, .awaiter = this}.await_suspend(frame, at);
  }
  void await_resume() const {
    if (error_) std::rethrow_exception(error_);
  }

 private:
  static bool Holds(void* awaiter) {
    auto& self = *static_cast<While*>(awaiter);
    try {
      return self.condition_();
    } catch (...) {
      self.error_ = std::current_exception();
      return false;
    }
  }

  F condition_;
  std::exception_ptr error_;
};

// Where a routine stands.
struct RoutinePlace {
  // Without namespaces and class.
  std::string function;
  // Of its latest wait; 0 before the first.
  unsigned line = 0;
};

// A routine that was started. Letting go of this changes nothing.
class RunningRoutine {
 public:
  RunningRoutine() = default;
  bool IsRunning() const;
  // For good, from anywhere, also from the routine itself.
  void Stop();
  // The routines that wait for each other, the outermost first: now, or when the latest exception left the
  // innermost of them. Empty once it has ended.
  std::vector<RoutinePlace> Trail() const;
  std::vector<RoutinePlace> TrailOfError() const;

 private:
  friend class Routines;
  explicit RunningRoutine(std::weak_ptr<detail::RoutineRun> run) : run_(std::move(run)) {}

  std::weak_ptr<detail::RoutineRun> run_;
};

class Routines {
 public:
  Routines(FrameLoop& frame, const Clock& clock);
  ~Routines();
  Routines(const Routines&) = delete;
  Routines& operator=(const Routines&) = delete;

  // The first stretch runs inside this call. The routine ends when its owner is destroyed.
  RunningRoutine Start(Component& owner, Routine routine);
  // One that belongs to nobody.
  RunningRoutine Start(Routine routine);
  // From anywhere, also from a routine.
  void StopAll();

 private:
  RunningRoutine Begin(std::shared_ptr<detail::RoutineRun> run);
  void Advance(detail::RoutineRun& run);
  void Resume(Moment moment);
  void DropEnded();

  const Clock& clock_;
  std::vector<std::shared_ptr<detail::RoutineRun>> runs_;
  // Those that are in their first stretch.
  std::vector<detail::RoutineRun*> beginning_;
  bool isResuming_ = false;
  std::vector<Hook> hooks_;
};

}  // namespace engine
