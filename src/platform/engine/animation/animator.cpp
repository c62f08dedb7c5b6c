#include "engine/animation/animator.h"

namespace engine {

float Animator::GetFloat(int parameter) const {
  const auto found = floats_.find(parameter);
  return found == floats_.end() ? 0 : found->second;
}

}  // namespace engine
