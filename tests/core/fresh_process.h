#pragma once

#include <cstdint>

#include "core/uid.h"

// Identifiers live as long as the process. A test that counts on their values begins with this.
class FreshProcess {
 public:
  explicit FreshProcess(std::int32_t nextUid = 0) {
    UidGenerator::current_ = nextUid;
    UidGenerator::used_.clear();
  }
};
