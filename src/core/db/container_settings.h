#pragma once

#include "types/record.h"

namespace Db::Container {

// How many slots a container starts with, and how far and at what price it can grow.
struct ContainerSettings {
  int StartCapacity = 0;
  // Slots that expansions may add beyond the start.
  int MaxSlotsForAd = 0;
  int AddSlotsForCoinsPrice = 0;

  RECORD(ContainerSettings, (StartCapacity), (MaxSlotsForAd), (AddSlotsForCoinsPrice))
};

}  // namespace Db::Container
