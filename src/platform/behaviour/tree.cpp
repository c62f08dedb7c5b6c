#include "behaviour/tree.h"

namespace behaviour {

Status Tree::Tick() {
  const Status status = root_->Tick();
  if (status != Status::Continue) {
    root_->Reset();
    ++passCount_;
  }
  return status;
}

}  // namespace behaviour
