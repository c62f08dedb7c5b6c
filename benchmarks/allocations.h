#pragma once

#include <cstddef>

// How often memory was allocated while the work ran.
std::size_t AllocationsSoFar();

template <class Work>
double CountAllocations(Work work) {
  const std::size_t before = AllocationsSoFar();
  work();
  return static_cast<double>(AllocationsSoFar() - before);
}
