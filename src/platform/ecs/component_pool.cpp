#include "ecs/component_pool.h"

#include <algorithm>

namespace ecs {

ComponentPool::~ComponentPool() {
  for (void* block : blocks_) type_->deleteMany(block);
}

void ComponentPool::Grow() {
  // Instances lie side by side, so that a walk over many entities reads little memory.
  const std::size_t count = std::clamp<std::size_t>(made_, 4, 256);
  auto* first = static_cast<std::byte*>(type_->makeMany(count));
  blocks_.push_back(first);
  made_ += count;
  spare_ = std::make_unique<void*[]>(made_);
  // The first is taken first.
  for (std::size_t at = count; at-- > 0;) spare_[count_++] = first + at * type_->size;
}

void ComponentPool::Recycle(void* component) {
  if (type_->shared) return;
  type_->recycle(component);
  spare_[count_++] = component;
}

}  // namespace ecs
