#pragma once

#include <cstddef>
#include <memory>
#include <vector>

#include "ecs/component_type.h"

namespace ecs {

// Makes the instances of one type of component in one context, and keeps those that wait to be used again.
class ComponentPool {
 public:
  explicit ComponentPool(const ComponentType& type) : type_(&type), isPlain_(!type.shared && !type.recycle) {}
  ComponentPool(ComponentPool&&) = default;
  ~ComponentPool();

  void* Take() {
    if (count_ == 0) Grow();
    return spare_[--count_];
  }

  void Return(void* component) {
    if (isPlain_)
      spare_[count_++] = component;
    else
      Recycle(component);
  }

 private:
  void Grow();
  void Recycle(void* component);

  // Has room for every instance that was made.
  std::unique_ptr<void*[]> spare_;
  std::size_t count_ = 0;
  const ComponentType* type_;
  bool isPlain_;
  std::vector<void*> blocks_;
  std::size_t made_ = 0;
};

}  // namespace ecs
