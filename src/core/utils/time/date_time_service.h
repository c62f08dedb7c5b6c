#pragma once

#include "types/date_time.h"

namespace MvUtils::DateTimeService {

// The wall clock. All that stamps or compares real dates asks it.
struct IDateTimeService {
  virtual ~IDateTimeService() = default;
  virtual types::DateTime UtcNow() = 0;
  // As a clock on the spot shows it, with its offset from UTC.
  virtual types::DateTime Now() = 0;
};

}  // namespace MvUtils::DateTimeService
