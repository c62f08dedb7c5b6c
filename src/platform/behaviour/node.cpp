/*
 * Runs the life cycle of tasks and composites: flags remember which hooks have run, and End and
 * Reset go down only into composites that have been ticked.
 */
#include "behaviour/node.h"

#include <utility>

namespace behaviour {

Status Task::Tick() {
  if (!std::exchange(isInitialized_, true)) OnInit();
  if (!std::exchange(hasStarted_, true)) OnStart();
  isRunning_ = true;
  const Status status = OnUpdate();
  if (status != Status::Continue) End();
  return status;
}

void Task::End() {
  // The flag falls before OnExit runs, so a finished task that is ended again does not exit twice.
  if (std::exchange(isRunning_, false)) OnExit();
}

void Task::Reset() {
  hasStarted_ = false;
  End();
}

void Composite::AddChild(std::unique_ptr<Node> child) { children_.push_back(std::move(child)); }

Status Composite::Tick() {
  wasTicked_ = true;
  return OnUpdate();
}

void Composite::End() {
  if (!wasTicked_) return;
  for (const auto& child : children_) child->End();
}

void Composite::Reset() {
  if (!wasTicked_) return;
  for (const auto& child : children_) child->Reset();
  wasTicked_ = false;
  childIndex_ = 0;
  OnReset();
}

}  // namespace behaviour
