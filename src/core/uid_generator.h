#pragma once

#include <cstdint>
#include <unordered_set>

#include "core/uid.h"

// Issues the identifiers of new entities. Values stay in use until the process ends, whatever becomes of the
// entities and their contexts.
class UidGenerator {
 public:
  // A value that is not in use; it is from now on.
  static Uid Next();
  // The counter's next candidate, in use or not: it turns back to 0 before the largest int.
  static std::int32_t NextUid();
  static void Reserve(Uid uid);
  static void Remove(Uid uid);

 private:
  friend class FreshProcess;  // tests begin with nothing issued

  static inline std::int32_t current_ = 0;
  static inline std::unordered_set<Uid> used_;
};
