/*
 * Forwards ticks to the root and counts each reset as a pass.
 */
#include "behaviour/tree.h"

namespace behaviour {

Status Tree::Tick() {
  const Status status = root_->Tick();
  if (status != Status::Continue) Reset();
  return status;
}

void Tree::Reset() {
  root_->Reset();
  ++passCount_;
}

}  // namespace behaviour
