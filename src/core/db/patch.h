#pragma once

#include "types/enums.h"

namespace Core::Utils::SettingsPatch {

// A table of which only those fields count that another table of the same class is to take over.
struct IPatch {
  virtual ~IPatch() = default;
};

struct IPatcher {
  virtual ~IPatcher() = default;
  // Whatever stands in for a table leaves patches alone.
  virtual void ApplyPatch(const IPatch& /*patch*/) {}
};

}  // namespace Core::Utils::SettingsPatch

namespace Db {

// The remote values that tables know; their keys are the names.
ENUM(RemoteConfigParameter, (InventorySettings, 0), (ShowAdSettings, 1), (ObjectSpawn, 2), (Objects, 3),
     (Maps, 4), (Camera, 5), (DefaultItems, 6), (DefaultStructures, 7), (DropContainers, 8), (Environment, 9),
     (Game, 10), (Iaps, 11), (InitialPlayerParameters, 12), (Oasises, 13), (Receipts, 14), (HarvestTools, 15),
     (Noise, 16), (Ai, 17), (Chests, 18), (TileLootSpawn, 19), (DailyQuests, 20), (UiPatches, 21),
     (ServiceTypes, 22), (Balloon, 23))

struct IRemoteConfigParameterGetter {
  virtual ~IRemoteConfigParameterGetter() = default;
  // Where the table's patch is to be found.
  virtual RemoteConfigParameter GetRemoteConfigParameter() const = 0;
};

}  // namespace Db
