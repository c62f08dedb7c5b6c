#pragma once

#include "core/models/match_mode.h"
#include "inject/container.h"

namespace Ecs::Utils {

// Marks of the systems that run on one platform alone. Such a mark overrules that of a mode.
struct IApplePhonePlayerOnly {
  virtual ~IApplePhonePlayerOnly() = default;
};
struct IAndroidPlayerOnly {
  virtual ~IAndroidPlayerOnly() = default;
};

struct SystemInstallHelper {
  // Binds the system by itself and its interfaces, unless it is marked for another mode or platform.
  template <class T>
  static void Install(inject::Container& container) {
    Install(container, inject::ClassOf<T>());
  }
  static void Install(inject::Container& container, const inject::Class& system);
};

}  // namespace Ecs::Utils
