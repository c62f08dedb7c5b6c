#pragma once

#include <functional>
#include <optional>

#include "types/date_time.h"

namespace MvUtils::FirstStartService {

// Remembers when the app was started on this device for the first time.
struct IFirstStartService {
  virtual ~IFirstStartService() = default;
  // Called once per start; runs the action, if any, on the very first one.
  virtual void SaveFirstStart(const std::function<void()>& firstStartAction) = 0;
  virtual std::optional<types::DateTime> GetFirstStartTimeUtc() = 0;
};

}  // namespace MvUtils::FirstStartService
