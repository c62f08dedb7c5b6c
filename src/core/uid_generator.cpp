/*
 * Issues identifiers by counting upward and skipping those in use.
 */
#include "core/uid_generator.h"

#include <limits>

std::int32_t UidGenerator::NextUid() {
  // Wrapping here keeps the increment from overflowing.
  if (current_ == std::numeric_limits<std::int32_t>::max()) current_ = 0;
  return current_++;
}

Uid UidGenerator::Next() {
  while (true) {
    const Uid candidate(NextUid());
    // With 0 and 1 reserved, a fresh counter yields 2.
    if (used_.insert(candidate).second) return candidate;
  }
}

void UidGenerator::Reserve(Uid uid) { used_.insert(uid); }

void UidGenerator::Remove(Uid uid) { used_.erase(uid); }
