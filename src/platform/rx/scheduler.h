#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "rx/callback.h"

namespace rx {

// Sums of frame deltas miss round numbers by a little; nothing that is due must wait another frame for that.
inline constexpr double TimeRounding = 1e-4;

// The points of a frame at which frame callbacks run.
enum class FramePass { Update, FrameEnd };

// Runs things later on the main thread. Whatever is begun here never runs inside the call that begins it. An
// exception that leaves a callback is logged, and the next one runs.
//
// Timers count game seconds: they stand still while the time scale is 0. Those due in the same frame run by
// due time, then in the order in which they were started. Seconds that are not a number count as 0.
class Scheduler {
 public:
  using Action = std::function<void()>;

  Scheduler();
  ~Scheduler();
  Scheduler(const Scheduler&) = delete;
  Scheduler& operator=(const Scheduler&) = delete;

  // Once, when so many seconds have passed; after 0 seconds in the next frame.
  Subscription After(double seconds, Action action);
  // Again and again, first one period from now. At most one tick a frame: after a long frame the ticks that
  // are due come in the following frames.
  Subscription Every(double seconds, Action action);

  // In every frame, first in the next pass to begin.
  Subscription EveryFrame(Action action);
  // Once, in the n-th frame after this one.
  Subscription AfterFrames(int frames, Action action, FramePass pass = FramePass::Update);
  Subscription NextFrame(Action action) { return AfterFrames(1, std::move(action)); }
  // Once, when this frame ends.
  Subscription AtFrameEnd(Action action) { return AfterFrames(0, std::move(action), FramePass::FrameEnd); }

  // From any thread. Posts run in posting order at the beginning of a frame; one made by a post runs a frame
  // later.
  void Post(Action action);

  // --- whoever runs the frames calls these, once per frame and in this order
  // Begins a frame in which so much game time passes, and runs what was posted.
  void BeginFrame(double seconds);
  // Timers, then frame callbacks.
  void Update();
  void EndFrame();

 private:
  struct Timer;
  struct FrameCallback;
  using FrameCallbacks = std::vector<std::shared_ptr<FrameCallback>>;

  Subscription Start(std::shared_ptr<Timer> timer);
  Subscription Start(std::shared_ptr<FrameCallback> callback, FramePass pass);
  void RunTimers();
  void RunFrameCallbacks(FrameCallbacks& callbacks);

  double time_ = 0;
  double delta_ = 0;
  std::int64_t frame_ = 0;
  std::int64_t timersStarted_ = 0;
  std::vector<std::shared_ptr<Timer>> timers_;  // a heap: the one due first stands in front
  std::vector<std::shared_ptr<Timer>> due_;
  FrameCallbacks updates_;
  FrameCallbacks frameEnds_;

  std::mutex postMutex_;
  std::vector<Action> posts_;
  std::vector<Action> runningPosts_;
};

}  // namespace rx
