#pragma once

#include <functional>

namespace Utils {

// Work on a thread of its own, then a callback on the main thread. The work touches only what was handed to
// it, no entity and nothing of the engine. Neither runs within the call. Callbacks run in the order in which
// the main thread finds the work finished, one look a frame. Work that raises an exception is logged and has
// no callback. Leaving a scene cancels nothing: the services of the executor's container are disposed as
// usual, but stay in memory until the last callback has run.
//
// Without a result: ISeparateThreadExecutor<>.
template <class T = void>
struct ISeparateThreadExecutor {
  virtual ~ISeparateThreadExecutor() = default;
  virtual void Execute(std::function<T()> work, std::function<void(T)> mainThreadAction) = 0;
};

template <>
struct ISeparateThreadExecutor<void> {
  virtual ~ISeparateThreadExecutor() = default;
  virtual void Execute(std::function<void()> work, std::function<void()> mainThreadAction) = 0;
};

}  // namespace Utils
