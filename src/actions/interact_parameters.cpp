#include "actions/interact_parameters.h"

namespace Ecs::Utils::detail {

std::pmr::memory_resource& InteractParametersPool() {
  // Never destroyed: the contexts, which hold parameters, last as long as the process.
  static auto* const pool = new std::pmr::unsynchronized_pool_resource;
  return *pool;
}

}  // namespace Ecs::Utils::detail
