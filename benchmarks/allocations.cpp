/*
 * Counts heap allocations by replacing the global new and sending Bullet's aligned allocations
 * through the same counter, so that two readings show what ran between them.
 */
#include "allocations.h"

#include <LinearMath/btAlignedAllocator.h>

#include <cstdlib>
#include <new>

namespace {

// Zero before any static constructor runs, so allocations at start-up count too.
std::size_t allocations = 0;

// The physics library goes past "new" unless it is told otherwise.
[[maybe_unused]] const bool physicsIsCounted = [] {
  btAlignedAllocSetCustom(
      [](std::size_t size) {
        ++allocations;
        return std::malloc(size);
      },
      std::free);
  return true;
}();

}  // namespace

std::size_t AllocationsSoFar() { return allocations; }

void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }
