#pragma once

#include <cstdint>

#include "core/db/items/container_settings.h"
#include "types/numbers.h"

namespace Db::Container {

// How far a container can be expanded.
inline int MaxCapacity(const ContainerSettings& settings) {
  return types::Saturate(std::int64_t{settings.StartCapacity} + settings.MaxSlotsForAd);
}

}  // namespace Db::Container
